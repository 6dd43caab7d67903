using NV.Actions.Audio;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class AudioManagerTests
{
    /// <summary>
    /// Whatever becomes of a sound, a state that waits for it is left: soon, or at the latest when the sound would have ended.
    /// </summary>
    public static readonly TheoryData<string, AudioChannel, float> Ends = new()
    {
        { "ends", AudioChannel.Instruction, 1.1f },
        { "ends", AudioChannel.MultiSound, 1.1f },
        { "is missing", AudioChannel.Instruction, 0 },
        { "replaced", AudioChannel.Instruction, 0.1f },
        { "replaced", AudioChannel.SingleSound, 0.1f },
        { "skipped", AudioChannel.Instruction, 0.1f },
        { "skipped", AudioChannel.MultiSound, 0.1f },
        { "silenced", AudioChannel.Instruction, 0.1f },
        { "silenced before it starts", AudioChannel.Instruction, 0.1f },
        { "scene changes", AudioChannel.MultiSound, 0.1f },
        { "clip unloaded", AudioChannel.Instruction, 1.1f },
        { "source stopped", AudioChannel.Instruction, 0.1f },
        { "source destroyed", AudioChannel.Instruction, 0.1f },
        { "source off before it starts", AudioChannel.Instruction, 0.1f },
        { "paused and resumed at once", AudioChannel.Instruction, 1.1f },
        { "paused and resumed before it starts", AudioChannel.MultiSound, 1.1f },
        { "asked for while paused, resumed at once", AudioChannel.Instruction, 1.2f },
    };

    [Theory, MemberData(nameof(Ends))]
    public void No_sound_leaves_anybody_waiting(string what, AudioChannel channel, float mostSeconds)
    {
        using var audio = new AudioFixture();
        var clip = AudioFixture.Clip("word");
        var machine = new StateMachine("Play")
        {
            States =
            [
                new("Say") { new PlayLanguageSpecificAudio { L2AudioClip = what == "is missing" ? (AudioClip?)null : clip,
                    Channel = channel }, Flow.Then("Next") },
                new("Next"),
            ],
        };
        if (what.StartsWith("asked for while paused")) audio.Manager.Pause();
        audio.Scene.Add(new SceneObject("scene") { machine });
        machine.Begin();
        if (!what.EndsWith("before it starts") && !what.EndsWith("at once")) audio.Run.Play(0.1f);
        Assert.Equal(what == "is missing" ? "Next" : "Say", machine.ActiveStateName);
        var source = audio.Manager.GetAudioSourceByChannel(channel)!;
        switch (what)
        {
            case "replaced": audio.Play("other"); break;
            case "skipped": GlobalEventManager.Instance!.Interupt(); break;
            case "silenced" or "silenced before it starts": audio.Manager.StopAll(); break;
            case "scene changes": audio.Manager.RecreateAudioSources(); break;
            case "clip unloaded": clip.Destroy(); break;
            case "source stopped": source.Stop(); break;
            case "source destroyed": source.Object.Destroy(); break;
            case "source off before it starts": source.IsOn = false; break;
            case "paused and resumed at once" or "paused and resumed before it starts":
                audio.Manager.Pause();
                audio.Manager.Resume();
                break;
            case "asked for while paused, resumed at once": audio.Manager.Resume(); break;
        }
        audio.Run.Play(mostSeconds);
        Assert.Equal("Next", machine.ActiveStateName);
    }

    [Fact]
    public void Instructions_replace_each_other_music_takes_turns_and_effects_overlap()
    {
        using var audio = new AudioFixture();
        var heard = new List<string>();
        audio.Manager.ClipPlayed += (_, e) => heard.Add(e.ClipToPlay.Name);
        var calls = new List<string>();
        audio.Play("first", callback: () => calls.Add("first"));
        audio.Play("second", callback: () => calls.Add("second"));
        foreach (var tune in (string[])["a", "b", "c"]) audio.Manager.PlayMusic(AudioFixture.Clip(tune), 0.5f);
        audio.Play("pop", AudioChannel.MultiSound);
        audio.Run.Play(0.1);
        Assert.Equal("second ? c b", audio.Playing);
        Assert.Equal(["second", "b", "c"], heard);
        Assert.Equal(["first"], calls);
        Assert.Equal("second", audio.Manager.TimeoutAudio!.Single().Name);

        audio.Manager.TranslateAudio = [AudioFixture.Clip("translation")];
        audio.Play("single", AudioChannel.SingleSound);
        audio.Run.Play(0.1);
        Assert.Equal(("single ? c b", "second", true),
            (audio.Playing, audio.Manager.TimeoutAudio!.Single().Name, audio.Manager.HasTranslationAudio));

        audio.Manager.MusicVolume = 0.5f;
        Assert.Equal(0.25f, audio.Manager.GetAudioSourceByChannel(AudioChannel.LoopingSound)!.Volume);
        audio.Manager.Interupt();
        audio.Run.Play(0.1);
        Assert.Equal("c b", audio.Playing);
        audio.Manager.StopAll();
        audio.Run.Play(0.1);
        Assert.Equal(("", 0), (audio.Playing, audio.Manager.ActiveYieldables.Count));
    }

    [Fact]
    public void Clips_follow_one_another_and_go_on_where_they_were_paused()
    {
        using var audio = new AudioFixture();
        var heard = new List<string>();
        var (ends, calls) = (0, 0);
        audio.Manager.ClipPlayed += (_, e) => heard.Add(e.ClipToPlay.Name);
        var sound = (SoundYieldable)audio.Manager.PlayAudioOnChannel([AudioFixture.Clip("a"), null, AudioFixture.Clip("b"),
            AudioFixture.Clip("empty", 0)], AudioChannel.Instruction, 1, () => calls++, null, 1, false);
        sound.AudioFinished += (_, _) => ends++;
        audio.Run.Play(1.5);
        GlobalEventManager.Instance!.Pause();
        audio.Run.Play(5);
        Assert.Equal(("", 0), (audio.Playing, ends));
        GlobalEventManager.Instance.Resume();
        audio.Run.Play(0.1);
        Assert.InRange(audio.Manager.InstructionAndSingleSource.Time, 0.5f, 0.65f);
        sound.Restart();
        audio.Run.Play(0.1);
        Assert.InRange(audio.Manager.InstructionAndSingleSource.Time, 0.05f, 0.15f);
        audio.Run.Play(1);
        Assert.Equal((1, 1), (ends, calls));
        Assert.Equal(["a", "b", "b", "b"], heard); // handed to the source again after the pause, and from its start
        Assert.Null(audio.Manager.InstructionAndSingleSource.Clip);
    }

    [Fact]
    public void A_pause_may_come_just_as_the_repeated_instruction_ends()
    {
        using var audio = new AudioFixture();
        var told = audio.Play("story");
        audio.Run.Play(0.5);
        audio.Manager.PlayTimeoutAudio();
        Assert.True(audio.Run.PlayUntil(() => ReferenceEquals(audio.Manager.Voice, told), 3));
        GlobalEventManager.Instance!.Pause();
        GlobalEventManager.Instance.Resume();
        audio.Run.Play(0.1);
        Assert.True(told.IsComplete());
        Assert.DoesNotContain(audio.Logged, line => line.Contains(nameof(ArgumentOutOfRangeException)));
    }

    /// <summary>
    /// Whoever waits for a story waits for the instruction that is repeated in between, too, and for nothing that took its place.
    /// </summary>
    [Theory]
    [InlineData(AudioChannel.SingleSound, "", "story tap story", 3.5)]
    [InlineData(AudioChannel.SingleSound, "tap again", "story tap tap story", 4)]
    [InlineData(AudioChannel.SingleSound, "pause", "story tap tap story", 5.5)]
    [InlineData(AudioChannel.SingleSound, "say something else", "story tap answer", 1)]
    [InlineData(AudioChannel.SingleSound, "skip", "story tap", 1)]
    [InlineData(AudioChannel.SingleSound, "fall silent", "story tap", 1)]
    [InlineData(AudioChannel.Instruction, "", "story story", 1.5)] // which is the instruction itself
    public void What_is_told_goes_on_after_the_instruction_is_repeated(AudioChannel channel, string then, string heard, double isOverAfter)
    {
        using var audio = new AudioFixture();
        var said = new List<string>();
        audio.Manager.ClipPlayed += (_, e) => said.Add(e.ClipToPlay.Name);
        audio.Manager.TimeoutAudio = [AudioFixture.Clip("tap")];
        var told = audio.Manager.PlayAudioOnChannel(AudioFixture.Clip("story", channel == AudioChannel.Instruction ? 1 : 2), channel);
        audio.Run.Play(0.5);
        audio.Manager.PlayTimeoutAudio();
        audio.Run.Play(0.5);
        switch (then)
        {
            case "tap again": audio.Manager.PlayTimeoutAudio(); break;
            case "say something else": audio.Play("answer", AudioChannel.SingleSound); break;
            case "skip": GlobalEventManager.Instance!.Interupt(); break;
            case "fall silent": audio.Manager.StopAudioClipOnChannel(AudioChannel.SingleSound); break;
            case "pause":
                GlobalEventManager.Instance!.Pause();
                audio.Run.Play(2);
                GlobalEventManager.Instance.Resume();
                break;
        }
        Assert.True(audio.Run.PlayUntil(() => told.IsComplete(), 10));
        Assert.Equal(isOverAfter, Clock.RealNow, 0.2);
        audio.Run.Play(0.1);
        Assert.Equal(heard, string.Join(' ', said));
    }

    [Fact]
    public void A_story_goes_on_as_loudly_as_was_chosen_while_the_instruction_was_repeated()
    {
        using var audio = new AudioFixture();
        audio.Manager.TimeoutAudio = [AudioFixture.Clip("tap")];
        var told = audio.Play("story", AudioChannel.SingleSound);
        audio.Run.Play(0.5);
        audio.Manager.PlayTimeoutAudio();
        audio.Manager.InstructionVolume = 0.5f;
        Assert.True(audio.Run.PlayUntil(() => ReferenceEquals(audio.Manager.Voice, told), 3));
        Assert.Equal(0.5f, audio.Manager.InstructionAndSingleSource.Volume);
    }

    /// <summary>However many wait, time runs once, and the callback comes once.</summary>
    [Fact]
    public void Several_can_wait_for_a_sound()
    {
        using var audio = new AudioFixture();
        var calls = 0;
        var sound = audio.Play("pop", AudioChannel.MultiSound, () => calls++);
        var waiting = new[] { audio.Manager.Start(Wait(sound)), audio.Manager.Start(Wait(sound)),
            audio.Manager.Start(YieldableHelpers.WaitAll(sound, sound)) };
        audio.Run.Play(0.9);
        Assert.All(waiting, routine => Assert.False(routine.IsDone));
        audio.Run.Play(0.2);
        Assert.All(waiting, routine => Assert.True(routine.IsDone));
        Assert.Equal(1, calls);

        static IEnumerator<Wait> Wait(Yieldable sound)
        {
            yield return sound;
        }
    }

    [Theory]
    [InlineData(Language.English, LanguageSupportOptions.AutotranslateFade, 1, true, "x y", "")]
    [InlineData(Language.Spanish, LanguageSupportOptions.Immersion, 1, true, "a y", "")]
    [InlineData(Language.Spanish, LanguageSupportOptions.Immersion, 1, false, "x y", "")]
    [InlineData(Language.Spanish, LanguageSupportOptions.AutotranslateFade, 3, false, "x y a", "")]
    [InlineData(Language.Spanish, LanguageSupportOptions.L1Fade, 2, false, "a y", "")]
    [InlineData(Language.Spanish, LanguageSupportOptions.L1Fade, 3, false, "x y", "a y")]
    public void Students_hear_the_language_that_helps_them(Language support, LanguageSupportOptions option, int timesThrough, bool forceL1,
        string heard, string translation)
    {
        using var audio = new AudioFixture();
        (SessionData.Instance.SupportLanguage, SessionData.Instance.TimesThrough) = (support, timesThrough);
        audio.Manager.LanguageSupportOption = option;
        AudioClip a = AudioFixture.Clip("a"), x = AudioFixture.Clip("x"), y = AudioFixture.Clip("y");
        TextAsset aCues = "a cues", yCues = "y cues";
        var clips = audio.Manager.GetLanguageAudioClipsWithCuePoints([a], [x, y], [aCues], [null, yCues], out var cues,
            AudioChannel.Instruction, forceL1);
        Assert.Equal(heard, string.Join(' ', clips.Select(clip => clip.Name)));
        Assert.Equal(clips.Select(clip => clip == x ? null : clip.Name + " cues"), cues.Select(cue => cue?.Name));

        audio.Manager.PlayLanguageAudio([a], [x, y], AudioChannel.Instruction, forceL1, null);
        Assert.Equal(translation, string.Join(' ', (audio.Manager.TranslateAudio ?? []).Select(clip => clip.Name)));
        audio.Manager.PlayLanguageAudio([a], [x, y], AudioChannel.SingleSound, forceL1, null);
        Assert.Equal(translation != "", audio.Manager.HasTranslationAudio);
        audio.Manager.PlayLanguageAudio([], [x, y], AudioChannel.Instruction, forceL1, null);
        Assert.False(audio.Manager.HasTranslationAudio); // nobody has translated that
    }

    /// <summary>The bubble shows what the product teaches; the voice helps those whose own language is the other one.</summary>
    [Theory]
    [InlineData(Product.NVW, Language.English, "Look!", "look")]
    [InlineData(Product.NVW, Language.Spanish, "Look!", "mira")]
    [InlineData(Product.NVW, Language.Korean, "Look!", "look")]
    [InlineData(Product.NT, Language.Spanish, "¡Mira!", "mira")]
    [InlineData(Product.NT, Language.English, "¡Mira!", "look")]
    public void The_mascot_speaks_for_the_product(Product product, Language support, string shown, string heard)
    {
        using var audio = new AudioFixture();
        ProductSetting.Instance.Product = product;
        SessionData.Instance.SupportLanguage = support;
        var (paper, words) = (new Sprite { Size = new(1, 1) }, new Label { Size = 3 });
        var says = new SayInstruction
        {
            English = AudioFixture.Clip("look"), EnglishText = "Look!", Spanish = AudioFixture.Clip("mira"), SpanishText = "¡Mira!",
        };
        var machine = new StateMachine("Play") { States = [new("Say") { says }] };
        audio.Scene.Add(new SceneObject("mascot") { new SpeechBubble { _paper = paper, _words = words, _margin = new(1, 1),
            _mostWidth = 5 }, new SceneObject("bubble") { paper, new SceneObject("words") { words } }, machine });
        audio.Run.Play(0.1);
        Assert.Equal((shown, heard), (words.Text, audio.Playing));
        Assert.Equal(words.PreferredSize.X + 1, paper.Size.X, 0.001f);
    }

    /// <summary>Hidden until now, it is created by its first words.</summary>
    [Fact]
    public void The_first_words_of_a_hidden_bubble_have_a_paper()
    {
        using var audio = new AudioFixture();
        var (paper, words) = (new Sprite { Size = new(1, 1) }, new Label { Size = 3 });
        var bubble = new SpeechBubble { _paper = paper, _words = words, _margin = new(1, 1), _mostWidth = 5 };
        var hidden = new SceneObject("bubble") { paper, bubble, new SceneObject("words") { words } };
        hidden.IsActive = false;
        audio.Scene.Add(hidden);
        bubble.Show("Look!");
        Assert.True(paper.IsOn);
    }

    /// <summary>Whoever knows how it goes hears only what is new. Whoever asks for help still hears all of it.</summary>
    [Theory]
    [InlineData("tap cat", "tap cat, cat", true, 0)]
    [InlineData("tap", "tap", false, 0)]
    [InlineData("tap cat", "cat, cat", true, 1)]
    public void An_instruction_is_said_once(string whole, string heard, bool hasWord, int timesPlayed)
    {
        using var audio = new AudioFixture();
        SessionData.Instance.TimesThrough = timesPlayed;
        var said = new List<string>();
        audio.Manager.AudioQueued += (_, queued) => said.Add(Names(queued.AudioToPlay));
        AudioClip tap = AudioFixture.Clip("tap"), cat = AudioFixture.Clip("cat");
        SayInstruction Ask(bool isKnown) => new() { English = tap, Words = hasWord ? [cat] : [], OnlyWords = isKnown,
            IsIntroduction = true };
        audio.Scene.Add(new SceneObject("play")
        {
            new StateMachine("Play") { States = [new("First") { Ask(false), Flow.Then("Second") }, new("Second") { Ask(true) }] },
        });
        audio.Run.Play(5);
        Assert.Equal((heard, whole), (string.Join(", ", said), Names(audio.Manager.TimeoutAudio!)));
    }

    /// <summary>Texts beside the question are read with it, but not once more after a mistake.</summary>
    [Fact]
    public void What_was_told_before_a_question_is_told_again_after_a_mistake_and_to_whoever_asks()
    {
        using var audio = new AudioFixture();
        var said = new List<string>();
        audio.Manager.AudioQueued += (_, queued) => said.Add(Names(queued.AudioToPlay));
        SayInstruction Ask(int misses) => new() { English = AudioFixture.Clip("who?"), OnlyWords = misses > 0, Misses = misses,
            Told = new AudioClip?[] { AudioFixture.Clip("story") }, Texts = new AudioClip?[] { AudioFixture.Clip("sign") } };
        audio.Scene.Add(new SceneObject("play")
        {
            new StateMachine("Play") { States = [new("First") { Ask(0), Flow.Then("Again") }, new("Again") { Ask(1) }] },
        });
        audio.Run.Play(5);
        Assert.Equal(("who? sign, story", "story who? sign"), (string.Join(", ", said), Names(audio.Manager.TimeoutAudio!)));
    }

    static string Names(IEnumerable<AudioClip?> clips) => string.Join(' ', clips.Select(clip => clip?.Name));

    /// <summary>
    /// Whoever goes on in time isn't told, and nobody is told twice. Whoever asks hears it each time, with the question as long as that
    /// holds.
    /// </summary>
    [Theory]
    [InlineData(true, 8, "which? next")]
    [InlineData(false, 2, "next")]
    public void The_next_step_is_named_once_and_to_whoever_asks(bool mayStay, int heard, string help)
    {
        using var audio = new AudioFixture();
        var said = new List<double>();
        audio.Manager.TimeoutAudio = [AudioFixture.Clip("which?")];
        audio.Manager.AudioQueued += (_, _) => said.Add(Math.Round(Clock.Now));
        Var<bool> isKnown = new(false);
        var next = AudioFixture.Clip("next");
        NextStep Next() => new() { English = next, IsKnown = isKnown, MayStay = mayStay };
        audio.Scene.Add(new SceneObject("play")
        {
            new StateMachine("Play") { States =
            [
                new("Quick") { Next(), new Delay(mayStay ? 3 : 0.5f), Flow.Then("Slow") },
                new("Slow") { Next(), new Delay(9), Flow.Then("Slower") }, new("Slower") { Next(), new Delay(9) },
            ] },
        });
        audio.Run.Play(25);
        Assert.Equal([heard], said);
        Assert.Equal(help, Names(audio.Manager.TimeoutAudio!));
    }

    /// <summary>An answer, its translation and its meaning; whoever turns the page meanwhile hears that.</summary>
    [Fact]
    public void What_is_said_in_one_moment_is_heard_one_after_another()
    {
        using var audio = new AudioFixture();
        audio.Play("answer", AudioChannel.SingleSound);
        foreach (var text in (string[])["translation", "meaning"]) Read(text);
        foreach (var heard in (string[])["answer", "translation", "meaning"])
        {
            audio.Run.Play(0.5);
            Assert.Equal(heard, audio.Playing);
            if (heard != "meaning") audio.Run.Play(0.55);
        }
        Read("next page");
        audio.Run.Frame();
        Assert.Equal("next page", audio.Playing);

        void Read(string name) => audio.Manager.Start(NV.Activities.SpokenText.Read((AudioFixture.Clip(name), null)));
    }

    /// <summary>A child drops things beside their places again and again.</summary>
    [Theory]
    [InlineData("same", 3, 1)]
    [InlineData("same", 16, 2)]
    [InlineData("next", 3, 2)]
    public void Who_goes_on_missing_has_just_heard_the_task(string then, double after, int heard)
    {
        using var audio = new AudioFixture();
        var times = 0;
        audio.Manager.AudioQueued += (_, _) => times++;
        audio.Manager.TimeoutAudio = [AudioFixture.Clip("task")];
        audio.Manager.Remind();
        audio.Run.Play(after);
        if (then == "next") audio.Manager.TimeoutAudio = [AudioFixture.Clip("next task")];
        audio.Manager.Remind();
        Assert.Equal(heard, times);
    }
}
