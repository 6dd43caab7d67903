using NV.Actions.Audio;
using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;
using static NV.App.Tests.AudioFixture;

namespace NV.App.Tests;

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
        ["associated in channel"] = target => [new AssociateAudiosWithGameObjects { GameObjects = new([target]),
            AudioClips = new([Clip("a")]) },
            new PlayAssociatedAudioInChannel { GameObject = target }],
        ["sequence in channel"] = _ => [new PlayAudioSequenceInChannel { AudioClips = [Clip("a", 0.5f), new(null), Clip("b", 0.5f)] }],
        ["language with target"] = _ => [new PlayLanguageSpecificAudioWithTarget { L1AudioClips = [Clip("a", 0.5f), Clip("b", 0.5f)],
            L2AudioClips = [Clip("c", 0.5f), Clip("d", 0.5f)] }],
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
    public void Machines_hold_stop_and_ask_for_what_sounds()
    {
        using var audio = new AudioFixture();
        Var<bool> isPlaying = new(false);
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(new PlayMusicClip { AudioClip = Clip("song"), Volume = 0.5f }, new PauseMusic());
            Assert.Equal("", audio.Playing);
            Enter(new UnPauseMusic(), new PlayAudioClip { AudioClip = Clip("word") });
            Assert.Equal("song word", string.Join(' ', audio.Playing.Split(' ').Order()));
            Enter(new StopAudioInChannel(), new IsAudioPlayingInChannel { Channel = AudioChannel.LoopingSound, IsPlaying = isPlaying });
            Assert.Equal(("song", true), (audio.Playing, isPlaying.Value));
            Enter(new StopMusic(), new IsAudioPlayingInChannel { Channel = AudioChannel.LoopingSound, IsPlaying = isPlaying });
            Assert.Equal(("", false), (audio.Playing, isPlaying.Value));
        }
        foreach (var stop in (MachineAction[])[new StopMusic(), new StopAudioInChannel { Channel = AudioChannel.LoopingSound }])
        {
            var machine = new StateMachine("Song")
            {
                States = [new("Play") { new PlayAudioClipInChannel { AudioClip = Clip("song"), Channel = AudioChannel.LoopingSound,
                    OnAudioComplete = "over" } }, new("Over")], Always = [Flow.On("over", "Over")],
            };
            audio.Scene.Add(new SceneObject("song") { machine });
            audio.Run.Play(0.1);
            Enter(stop);
            Assert.Equal(stop is StopMusic ? "Play" : "Over", machine.ActiveStateName); // nobody hears of music that is stopped
        }
        // what has only just begun is waited for
        var wait = new WaitForAudioInChannel();
        Enter(new PlayAudioSequence { AudioClips = [Clip("a"), Clip("b")], WaitForCompletion = false }, wait);
        audio.Run.Play(1.5);
        Assert.False(wait.IsFinished);
        audio.Run.Play(1);
        Assert.True(wait.IsFinished);
        Enter(new PlayMusicClip(), new UnPauseMusic(), new StopMusic());
        Assert.Contains("Could not find audio in Test", audio.Logged);
        Assert.DoesNotContain(audio.Logged, line => line.Contains("Exception"));

        void Enter(params MachineAction[] actions) => AudioActionTests.Enter(audio, actions);
    }

    [Fact]
    public void Clips_of_things_are_found_and_mouths_and_players_follow_the_voice()
    {
        using var audio = new AudioFixture();
        SpriteLipSync mouth = new() { _sprites = [null] };
        var thing = audio.Scene.Add(new SceneObject("thing") { new Clickable(), new AudioPlayer(), new Sprite(), mouth });
        Var<AudioClip?> own = new(null), first = new(null), second = new(Clip("kept")), copy = new(null);
        Var<float[]> times = new([]);
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(new AssociateAudiosWithGameObjects { GameObjects = new([thing]), AudioClips = new([Clip("own")]) },
                new GetAssociatedAudio { GameObject = thing, StoreResult = own }, new SetAudioClip { Source = own, Target = copy },
                new SetupInteractiveAudio { GameObject = thing, AudioClips = [Clip("a"), Clip("b")] },
                new GetFirstClipInInteractiveAudio { GameObject = thing, StoreAudio = first, StoreL2Audio = second },
                new GetCuePointTimes { CuePointJson = Cues, CuePointArray = times },
                new SpriteLipSyncing { LipSyncObject = thing },
                new SetAudioPlayerAudio { AudioPlayer = thing, AudioClip = Clip("long", 5) },
                new PlayAudioPlayerAudio { AudioPlayer = thing });
            Assert.Equal("own own a kept", string.Join(' ', new[] { own, copy, first, second }.Select(clip => clip.Value!.Name)));
            Assert.Equal([0.2f, 0.5f], times.Value);
            Assert.True(mouth.IsOn && thing.Get<AudioSource>()!.IsPlaying);
            Enter(new SpriteLipSyncing { LipSyncObject = thing, LipSyncEnabled = false },
                new PauseAudioPlayerAudio { AudioPlayer = thing });
            Assert.False(mouth.IsOn || thing.Get<AudioSource>()!.IsPlaying);
            SpriteCharacterLipSyncManager mouths = new() { _spriteCharacterLipSyncScripts = [mouth] };
            mouths.SetAudioSourceToInstructionalChannel();
            Assert.True(mouth.IsOn);
            mouths.ClearAudioSource();
            Assert.False(mouth.IsOn);
        }
        Enter(new AssociateAudiosWithGameObjects { GameObjects = new([thing]) }, new SetAudioClip());
        Assert.Equal(["array lengths do not match!", "The target variable is not specified."], audio.Logged);

        void Enter(params MachineAction[] actions) => AudioActionTests.Enter(audio, actions);
    }

    /// <summary>A word of the text is passed over, and then it is read from its beginning.</summary>
    [Fact]
    public void A_text_that_is_read_word_by_word_can_be_moved_on_and_back()
    {
        using var audio = new AudioFixture();
        var text = new SmartText();
        audio.Scene.Add(new SceneObject("text") { new Label("one two three four"), text });
        TextAsset cues = new() { Text = """{ "cues": [{ "Name": "Cue1", "Time": 0.1 }, { "Name": "x", "Time": 0.3 }, { "Name": "x", "Time": 0.6 }] }""" };
        Enter(audio, new PlayAudioClipWithCuePoints { AudioClip = Clip("a"), Text = text, CuePointJson = cues });
        audio.Run.Play(0.2);
        var highlighter = text.Get<CuePointHighlighter>()!;
        Assert.Equal("one", Marked());
        Enter(audio, new AdvanceSequentialWordIndex { CuePointHighlighter = highlighter, Amount = 1 });
        audio.Run.Play(0.2);
        Assert.Equal("three", Marked());
        Enter(audio, new ResetCuepointHighlighterWordCount { CuePointHighlighter = highlighter });
        audio.Run.Play(0.3);
        Assert.Equal("one", Marked());

        string Marked() => System.Text.RegularExpressions.Regex.Match(text.HtmlEncodedText, "<mark[^>]*>(.*?)</mark>").Groups[1].Value;
    }

    /// <summary>Whoever asks to hear a clip again doesn't lose the place in the text.</summary>
    [Theory, InlineData("Cue1", "Cue2"), InlineData("the", "dog")]
    public void A_text_is_followed_by_the_next_clip_after_one_was_repeated(string first, string second)
    {
        using var audio = new AudioFixture();
        var text = new SmartText();
        audio.Scene.Add(new SceneObject("text") { new Label("the dog the dog"), text });
        TextAsset cues = new() { Text = $$"""{ "cues": [{ "Name": "{{first}}", "Time": 0.1 }, { "Name": "{{second}}", "Time": 0.6 }] }""" };
        audio.Scene.Perform(new PlayAudioSequenceWithCuePoints { AudioClips = [Clip("a"), Clip("b")], Text = text,
            CuePointJsons = [cues, cues] });
        audio.Run.Play(0.3);
        audio.Manager.PlayTimeoutAudio();
        audio.Run.Play(1.3);
        Assert.Equal("b", audio.Playing);
        Assert.Contains("the dog <mark", text.HtmlEncodedText);
    }

    static void Enter(AudioFixture audio, params MachineAction[] actions)
    {
        audio.Scene.Perform(actions);
        audio.Run.Frame();
        audio.Run.Frame();
    }

    /// <summary>
    /// The child wants to hear it again: that the first time was cut short neither ends the second one nor takes its highlight.
    /// </summary>
    [Fact]
    public void A_clip_that_is_begun_again_is_heard_to_its_end()
    {
        using var audio = new AudioFixture();
        var card = audio.Scene.Add(new SceneObject("card") { new Sprite(), new Clickable() });
        var machine = new StateMachine("Play") { States = [new("Say") { new PlayAudioClipWithHighlight { AudioClip = Clip("a"),
            ObjectToHighlight = card, OnAudioComplete = "over" }, Flow.On("over", "Next") }, new("Next") { Flow.On("Again", "Say") }] };
        audio.Scene.Add(new SceneObject("scene") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            audio.Run.Play(0.5);
            machine.Force("Say");
            audio.Run.Play(0.8);
            Assert.Equal(("Say", true), (machine.ActiveStateName, card.Get<NV.Effects.SwapColor>() is { IsOn: true }));
            audio.Run.Play(0.4);
            Assert.Equal(("Next", false), (machine.ActiveStateName, card.Get<NV.Effects.SwapColor>() is { IsOn: true }));
            machine.Send("Again");
        }
    }

    [Theory, InlineData("newer"), InlineData("")]
    public void A_chain_gives_way_to_something_newer_and_to_silence(string newer)
    {
        using var audio = new AudioFixture();
        var machine = new StateMachine("Play") { States = [new("Say") { new PlayAudioSequenceWithCuePoints
            { AudioClips = [Clip("a"), Clip("b")], CuePointJsons = [Cues, Cues] } }] };
        audio.Scene.Add(new SceneObject("scene") { machine });
        machine.Begin();
        audio.Run.Play(0.3);
        if (newer == "") audio.Manager.Interupt();
        else audio.Play(newer);
        audio.Run.Play(0.3);
        Assert.Equal(newer, audio.Playing);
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
