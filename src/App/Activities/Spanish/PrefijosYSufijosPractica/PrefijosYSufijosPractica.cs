using System.Reflection;
using NV.Input;

namespace NV.Activities.PrefijosYSufijosPractica;

/// <summary>Sentences that lack a word with a prefix or a suffix.</summary>
public class PrefijosYSufijosPractica : DatasetScript<PrefijosYSufijosPractica.prefijosysufijospracticaQuestionData>
{
    const string Blank = " ______";

    /// <summary>The words. Each has a <see cref="SmartText"/>, a <see cref="Clickable"/> and a <see cref="CorrectAnswer"/>.</summary>
    internal SceneObject[] _wordTextObjects = [];

    /// <summary>Whether the dataset's affixes stand before words; null if it doesn't say.</summary>
    bool? _arePrefixes;

    /// <summary>The right word of the present question, and the wrong ones.</summary>
    List<string> _options = [];

    /// <summary>The present sentence as it is read aloud, with "…" for the word.</summary>
    public string SaidSentence { get; private set; } = "";

    /// <summary>The right word, in which the affix stands out.</summary>
    public string Marked { get; private set; } = "";

    protected internal override string? CountVariable => "totalQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        var kind = _leading?.PartOfSpeech ?? "";
        _arePrefixes = kind.Contains("prefijo", StringComparison.OrdinalIgnoreCase) ? true
            : kind.Contains("sufijo", StringComparison.OrdinalIgnoreCase) ? false : null;
        _gameplayFSM.Set("affixesArePrefixes", _arePrefixes == true);
    }

    /// <summary>Brings the words to their things in a new order.</summary>
    public void SetupClickables()
    {
        var target = _options[0];
        _options.Shuffle();
        foreach (var (thing, option) in _wordTextObjects.Zip(_options))
        {
            thing.GetBelow<SmartText>(withInactive: true)!.Text = option;
            thing.Get<Clickable>()!.Enabled = true;
            CorrectAnswer.Mark(thing, option.Says(target));
        }
    }

    /// <summary>Makes the buttons of all that a group holds smaller, whatever state they are in.</summary>
    public void ScaleDownNibbits(SceneObject nibbitParent)
    {
        foreach (var nibbit in nibbitParent.Children) nibbit.Get<NVButton>()?.SetAllScale(new(0.75f, 0.75f, 1));
    }

    protected override bool MayLack(string field) =>
        field == nameof(prefijosysufijospracticaQuestionData.PartOfSpeech) || field.Contains("Definition", StringComparison.Ordinal)
            || field.EndsWith("Sup", StringComparison.Ordinal);

    protected override void Carry(prefijosysufijospracticaQuestionData question, int questionNumber)
    {
        _options = [question.Target, question.Distractor1, question.Distractor2];
        _gameplayFSM.Set("questionNumber", question.QuestionNumber);
        _gameplayFSM.Set("skillName", question.SkillName);
        if (question.TargetPrefixSuffix1 is { } affix) _gameplayFSM.Set("targetAffix", affix);
        Marked = Mark(question.Target, question.TargetPrefixSuffix1 ?? "");
        _gameplayFSM.Set("options", _options.ToArray());
        var before = question.SentenceBeforeBreak ?? "";
        SaidSentence = GappedSentence.Of(before, question.SentenceAfterBreak ?? "");
        var after = question.SentenceAfterBreak is { } rest ? " " + rest : ".";
        _gameplayFSM.Set("sentenceCompleteWithBlank", before + Blank + after);
        _gameplayFSM.Set("sentenceCompleteNoBlank", $"{before} {question.Target}{after}".TrimStart());
    }

    /// <param name="affix">With a hyphen on the side where it joins.</param>
    string Mark(string word, string affix)
    {
        const StringComparison anyCase = StringComparison.OrdinalIgnoreCase;
        var letters = affix.Trim('-');
        return letters == "" ? word : _arePrefixes ?? affix.EndsWith('-')
            ? word.StartsWith(letters, anyCase) ? word[..letters.Length].InGreen() + word[letters.Length..] : word
            : word.EndsWith(letters, anyCase) ? word[..^letters.Length] + word[^letters.Length..].InGreen() : word;
    }

    public class prefijosysufijospracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", PartOfSpeech = "";
        public string? TargetPrefixSuffix1;
        public string PrefixSuffixDefinition1 = "", PrefixSuffixDefinitionEngSup1 = "";
        public string Target = "", Distractor1 = "", Distractor2 = "";
        public string? SentenceBeforeBreak;
        public string SentenceBeforeBreakEngSup = "";
        public string? SentenceAfterBreak;
        public string SentenceAfterBreakEngSup = "";
    }
}
