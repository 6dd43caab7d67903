namespace NV.Baker;

/// <summary>What is said and heard: any text in English or Spanish, instructions and sounds.</summary>
public static class Voice
{
    const int LongestClipName = 60;

    /// <summary>What the recipe of this run says, by clip.</summary>
    static readonly PerRun<Dictionary<string, (string Text, SpokenLanguage Language)>> _spoken =
        new(() => new(StringComparer.OrdinalIgnoreCase));

    /// <summary>
    /// The clip of a text, spoken when baking; beside it lies a cue file of the same name. A recording of that name takes its place.
    /// </summary>
    public static AudioClip Say(string text) => Spoken(text, SpokenLanguage.English);

    /// <summary>The clip of a Spanish text, spoken when baking. A recording of that name takes its place.</summary>
    public static AudioClip Di(string text) => Spoken(text, SpokenLanguage.Spanish);

    /// <summary>The sound that everywhere tells that an answer is right, or wrong.</summary>
    public static PlayOutcome Outcome(bool isRight) => new() { _isRight = isRight };

    /// <summary>
    /// Lets the mascot of <see cref="Asks"/> say a text, and waits for its end: in the product's language, or at first in the student's
    /// own.
    /// </summary>
    /// <param name="isAwaited">Otherwise the child need not hear it out.</param>
    public static SayInstruction Say(string text, string es, bool isAwaited = true) => new()
    {
        WaitForCompletion = isAwaited,
        English = Say(SmartText.StripTags(text)), EnglishText = text, Spanish = Di(SmartText.StripTags(es)), SpanishText = es,
    };

    /// <summary>What helps after a wrong answer, for <see cref="Exercise.Helps"/>: it is only heard.</summary>
    public static MachineAction[] Hint(string text, string es) =>
        [new SayInstruction { English = Say(text), Spanish = Di(es), WaitForCompletion = true }];

    /// <summary>
    /// An instruction that whoever has played the activity before doesn't have to hear out again: then it is only shown, and said when the
    /// child asks for it.
    /// </summary>
    public static SayInstruction Introduce(string text, string es)
    {
        var instruction = Say(text, es);
        instruction.IsIntroduction = true;
        return instruction;
    }

    /// <summary>An instruction that is only shown from the second time on, and said when the child asks for it.</summary>
    public static MachineAction[] SayOnce(StateMachine play, string text, string es, bool isAwaited = true) =>
        Once(play, text, isAwaited ? Introduce(text, es) : Say(text, es, isAwaited));

    /// <summary>Whether an instruction has been heard once.</summary>
    internal static Var<bool> IsKnown(StateMachine play, string text) => play.Bool("Knows: " + text);

    /// <summary>Says an instruction once; from the second time on, only the words at its end.</summary>
    internal static MachineAction[] Once(StateMachine play, string text, SayInstruction instruction)
    {
        var isKnown = IsKnown(play, text);
        instruction.OnlyWords = isKnown;
        return [instruction, new Set(isKnown, true)];
    }

    /// <summary>Says what one of the application's own screens shows, in the language of its texts.</summary>
    public static ScreenVoice Greets(string text, string es) => new() { _english = Say(text), _spanish = Di(es) };

    /// <summary>A loudspeaker that reads a passage aloud, each word lighting up as it is heard.</summary>
    /// <param name="voice">What <see cref="Say(string)"/> or <see cref="Di"/> made of the same text.</param>
    public static InteractiveAudio Reader(SmartText passage, AudioClip voice, float size = 84)
    {
        passage.Object.Add(new CuePointHighlighter());
        var reader = new InteractiveAudio { AudioClips = [voice], CuePoints = [voice.Name + ".json"],
            _interactionMode = InteractionStates.PointerClick };
        var button = Controls.RoundButton("speaker", Colors.Blue, size).Reads("Read aloud");
        button.GetOrAdd<Clickable>();
        button.Add(new LeavesTyping());
        button.Add(reader);
        return reader;
    }

    /// <summary>
    /// What the voice says, in writing, once the student has switched that on: one line in the gap that activities leave above the
    /// navigation bar, or above the question while something lies there.
    /// </summary>
    public static SubtitleManager Captions()
    {
        const float upperEdge = 4, lowerEdge = 642;
        var words = new Label { Size = 26 / Controls.PixelsPerInterfaceUnit, Color = Colors.White };
        var panel = new SceneObject("Panel") { Controls.Area(760, 0), words };
        var captions = new SubtitleManager { _subtitleText = words, _subtitlePanel = panel.Rectangle!,
            _topPosition = new(0, (Stage.MiddleY - upperEdge) / Controls.PixelsPerInterfaceUnit, 0),
            _bottomPosition = new(0, (Stage.MiddleY - lowerEdge) / Controls.PixelsPerInterfaceUnit, 0) };
        _ = new SceneObject("SubtitleManager") { Controls.Area(0, 0), captions, panel };
        panel.IsActive = false;
        return captions;
    }

    internal static (string Text, SpokenLanguage Language)? FindSpoken(string clip) => _spoken.Value.TryGetValue(clip, out var spoken)
        ? spoken : null;

    /// <summary>
    /// Named after its first words, so that a recording can be made for it. No other text has the name, whichever recipe comes first:
    /// "Yes?" sounds otherwise than "Yes", and "no" is said in both languages.
    /// </summary>
    static AudioClip Spoken(string text, SpokenLanguage language)
    {
        var name = string.Join('-', TextLayout.WordPattern.Matches(text).Select(word => word.Value.ToLowerInvariant()));
        if (name.Length > LongestClipName || !text.Replace(' ', '-').Skip(1).SequenceEqual(name.Skip(1)))
            name = $"{name[..Math.Min(name.Length, LongestClipName)]}-{Part.KeyOf(text)[..6]}";
        name += language.Choose("", "-es");
        _spoken.Value.TryAdd(name, (text, language));
        return name;
    }

    /// <summary>Asks, and reads all answers aloud: from the second time on, only what is new is said.</summary>
    /// <param name="question">A text of the dataset.</param>
    public static MachineAction[] Asks(StateMachine play, string say, string es, ChoiceBoard board, WordPicture? question = null)
    {
        board.Spoken();
        if (question == null) return Asks(play, say, es);
        var clip = play.Declare<AudioClip?>("QuestionClip");
        return [Call(question, q => q.Clip, clip), .. Asks(play, say, es, clip)];
    }

    /// <summary>Asks for a word of the dataset; whoever shows it knows its clip.</summary>
    public static MachineAction[] AsksWord(StateMachine play, WordPicture asks, string say, string es) =>
        AsksWords(play, [asks], say, es);

    /// <summary>Asks for several words of the dataset; whoever shows them knows their clips.</summary>
    public static MachineAction[] AsksWords(StateMachine play, WordPicture[] asks, string say, string es)
    {
        var clips = asks.Select((_, i) => play.Declare<AudioClip?>(i == 0 ? "WordClip" : $"WordClip{i + 1}")).ToArray();
        return [.. asks.Zip(clips, (word, clip) => Call(word, w => w.Clip, clip)), .. Asks(play, say, es, clips)];
    }

    /// <summary>Asks for a word: from the second time on by that word alone.</summary>
    public static MachineAction[] Asks(StateMachine play, string say, string es, params Var<AudioClip?>[] words) =>
        Once(play, say, new() { English = Say(say), Spanish = Di(es), Words = words, WaitForCompletion = false });
}
