using NV.Actions.Audio;
using NV.Actions.Input;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;
using static NV.App.Tests.Audio.AudioFixture;

namespace NV.App.Tests.Audio;

public class AudioActionTests
{
    static TextAsset Cues => new() { Text = """{ "cues": [{ "Name": "cat", "Time": 0.2 }, { "Name": "dog", "Time": 0.5 }] }""" };

    /// <summary>Each plays a clip of a second and waits for it.</summary>
    static readonly Dictionary<string, Func<SceneObject, MachineAction[]>> _actions = new()
    {
        ["clip"] = _ => [new PlayAudioClip { AudioClip = Clip("a") }],
        ["clip in channel"] = _ => [new PlayAudioClipInChannel { AudioClip = Clip("a"), OnAudioComplete = "over" }],
        ["highlight"] = target => [new PlayAudioClipWithHighlight { AudioClip = Clip("a"), ObjectToHighlight = target }],
        ["sequence"] = _ => [new PlayAudioSequence { AudioClips = [Clip("a", 0.5f), Clip("b", 0.5f)] }],
        ["cues"] = _ => [new PlayAudioClipWithCuePoints { AudioClip = Clip("a"), CuePointJson = Cues }],
        ["language cues"] = _ => [new PlayLanguageSpecificAudioWithCuePoints { L2AudioClip = Clip("a"), CuePointJson = Cues }],
        ["language cue chain"] = _ => [new PlayLanguageSpecificAudioArrayWithCuePoints { L2AudioClips = [Clip("a")],
            L2CuePointJsons = [Cues] }],
        ["cue chain"] = _ => [new PlayAudioSequenceWithCuePoints { AudioClips = [Clip("a")], CuePointJsons = [Cues] }],
        ["interactive"] = target => [new SetupInteractiveAudio { GameObject = target, AudioClips = [Clip("a")], InteractionMode =
            InteractionStates.None }, new PlayInteractiveAudio { GameObject = target }],
        ["interactive cues"] = target => [new SetupInteractiveAudio { GameObject = target, AudioClips = [Clip("a")], CuePoints =
            [Cues], InteractionMode = InteractionStates.None }, new PlayInteractiveAudioWithCuePoints { GameObject = target }],
        ["associated"] = target => [new AssociateAudioWithGameObject { GameObject = target, AudioClip = Clip("a") },
            new PlayAssociatedAudio { GameObject = target }],
        ["audio player"] = target => [new SetAudioPlayerAudio { AudioPlayer = target, AudioClip = Clip("a") },
            new PlayAudioPlayerAudio { AudioPlayer = target, Wait = true }],
    };

    public static readonly TheoryData<string> Names = [.. _actions.Keys];

    [Theory, MemberData(nameof(Names))]
    public void A_state_waits_for_its_sound_and_no_longer(string name)
    {
        using var audio = new AudioFixture();
        Assert.InRange(Seconds(() => { }), 0.9, 1.2);
        Assert.InRange(Seconds(() => audio.Manager.StopAll()), 0.3, name == "audio player" ? 1.2 : 0.5);
        if (name != "audio player") Assert.InRange(Seconds(() => audio.Play("newer")), 0.3, 0.5);
        Assert.DoesNotContain(audio.Logged, line => line.Contains("Exception"));

        double Seconds(Action cut)
        {
            var target = new SceneObject("speaker") { new Clickable(), new AudioPlayer() };
            var machine = new StateMachine("Play") { States = [new("Say") { _actions[name](target), Flow.Then("Next") }, new("Next")] };
            audio.Scene.Add(target);
            audio.Scene.Add(new SceneObject("scene") { machine });
            machine.Begin();
            var start = Clock.Now;
            audio.Run.Play(0.3);
            Assert.Equal("Say", machine.ActiveStateName);
            cut();
            audio.Run.PlayUntil(() => machine.ActiveStateName == "Next", 3);
            var seconds = Clock.Now - start;
            audio.Manager.StopAll();
            audio.Run.Play(0.1);
            return seconds;
        }
    }

    [Fact]
    public void A_chain_gives_way_to_something_newer()
    {
        using var audio = new AudioFixture();
        var machine = new StateMachine("Play") { States = [new("Say") { new PlayAudioSequenceWithCuePoints
            { AudioClips = [Clip("a"), Clip("b")], CuePointJsons = [Cues, Cues] } }] };
        audio.Scene.Add(new SceneObject("scene") { machine });
        machine.Begin();
        audio.Run.Play(0.3);
        audio.Play("newer");
        audio.Run.Play(0.3);
        Assert.Equal("newer", audio.Playing);
        audio.Run.Play(1);
        Assert.Equal("", audio.Playing);
    }

    [Fact]
    public void A_prompt_whose_scene_is_gone_is_none()
    {
        using var audio = new AudioFixture();
        var clip = Clip("praise");
        audio.Manager.TimeoutAudio = [clip];
        Assert.True(audio.Manager.HasTimeoutAudio);
        clip.Destroy();
        audio.Manager.PlayTimeoutAudio();
        Assert.False(audio.Manager.HasTimeoutAudio);
        Assert.DoesNotContain("Audio manager - No audio source found!", audio.Logged);
    }
}
