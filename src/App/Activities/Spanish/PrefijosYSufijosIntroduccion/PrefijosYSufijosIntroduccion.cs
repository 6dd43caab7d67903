using System.Reflection;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Activities.PrefijosYSufijosIntroduccion;

/// <summary>
/// Words that are built from a prefix or a suffix and a base, the same affix in the whole dataset. Each is found in a maze, and then put
/// into a sentence.
/// </summary>
public class PrefijosYSufijosIntroduccion : DatasetScript<QuestionData>
{
    const string Gap = "__________", WideMaze = "maze3";

    /// <summary>The left and the right part of the word, and the sentence.</summary>
    internal SmartText? PrePart, PostPart, SentenceText;

    /// <summary>Holds the words of the maze.</summary>
    internal SceneObject? MazeChoiceParent;
    internal Sprite? Panel;

    /// <summary>The button that repeats what was said in the student's own language.</summary>
    internal SceneObject? LanguageHintButton;

    /// <summary>Keeps the parts apart, and is never seen.</summary>
    internal string spacing = "<alpha=#00>__<alpha=#FF>";

    /// <summary>The sentence as it is read aloud, with "…" for the word.</summary>
    public string SaidSentence { get; private set; } = "";

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var first, ..]) return;
        _gameplayFSM.Set("TargetFIX", Affix);
        LanguageHintButton.Live?.IsActive = SessionData.Instance.SupportLanguage != ProductSetting.Instance.DefaultLanguage;
        _gameplayFSM.Set("IsPrefix", IsPrefix());
        _gameplayFSM.Set("ForceEng", first.ForceEng == "yes");
    }

    public bool IsPrefix() => Said(question => question.PartOfSpeechType) is not "" and var kind
        ? kind.StartsWith("pref", StringComparison.OrdinalIgnoreCase) : Affix.EndsWith('-');

    /// <summary>The affix of the dataset: one question says for all which it is, and of which kind.</summary>
    string Affix => Said(question => question.TargetPrefixSuffix);
    string Said(Func<QuestionData, string> field) => _datasetData.Select(field).FirstOrDefault(text => text != "", "");

    /// <summary>Shows what is left of the whole word without the affix.</summary>
    public void SwapWords(int questionNumber)
    {
        string word = _datasetData[questionNumber].WholeWordTarget, affix = Plain(Affix);
        if (IsPrefix()) PostPart!.SetText(word.StartsWith(affix, StringComparison.OrdinalIgnoreCase) ? word[affix.Length..] : word, true);
        else PrePart!.SetText(word.EndsWith(affix, StringComparison.OrdinalIgnoreCase) ? word[..^affix.Length] : word, true);
    }

    /// <summary>Shows the words to look for, and the sentence with a gap for one of them.</summary>
    public void SetupMaze(int questionNumber)
    {
        var question = _datasetData[questionNumber];
        _gameplayFSM.Set<string[]>("WholeWordTarget", [question.WholeWordTarget]);
        _gameplayFSM.Set<string[]>("SentenceTarget", [question.SentenceTarget]);
        _gameplayFSM.Set<string[]>("Distractors", [question.SentenceDistractor1, question.SentenceDistractor2]);
        _gameplayFSM.Set<string[]>("MazeDistractors", question.WordDistractors.Count > 0 ? [.. question.WordDistractors]
            : [.. _datasetData.Select(other => other.WholeWordTarget).Where(word => !word.Says(question.WholeWordTarget))]);
        SaidSentence = GappedSentence.Of(question.SentenceBeforeBreak, question.SentenceAfterBreak);
        var after = (question.SentenceAfterBreak is ['.' or '!' or '?', ..] or "" ? "" : " ") + question.SentenceAfterBreak;
        _gameplayFSM.Set("Sentence", $"{question.SentenceBeforeBreak} {Gap}{after}".TrimStart());
        _gameplayFSM.Set("FullSentence", $"{question.SentenceBeforeBreak} {question.SentenceTarget}{after}".TrimStart());
    }

    /// <summary>Moves some of the words towards the middle of their maze.</summary>
    public void RandomizeMazePlacement(SceneObject mazeChoice)
    {
        const float Step = 0.85f, LeastChance = 0.6f;
        var aside = mazeChoice.Name == WideMaze ? 2 * Step : Step;
        foreach (var choice in MazeChoiceParent!.Children)
        {
            if (Chance.Float(0, 1) <= LeastChance) continue;
            var place = choice.LocalPosition;
            choice.LocalPosition = place + new Vector3(place.X > 0 ? -aside : aside, place.Y > 0 ? -Step : Step, 0);
        }
    }

    protected override bool MayLack(string field) => field is "PartOfSpeechType" or "TargetPrefixSuffix" or "ForceEng"
        or nameof(QuestionData.SentenceBeforeBreak) or nameof(QuestionData.SentenceAfterBreak); // the word may begin or end it

    /// <summary>Writes what a question says into the variables. The affix is there from the first question on.</summary>
    protected override void Carry(QuestionData question, int questionNumber)
    {
        if (Affix == "") Lacks("'TargetPrefixSuffix' is missing");
        var affix = questionNumber == 0 ? Plain(Affix) : "";
        var (before, after) = IsPrefix() ? (affix, spacing + question.BaseWord) : (question.BaseWord + spacing, affix);
        if (before != "") _gameplayFSM.Set("Pre", before);
        if (after != "") _gameplayFSM.Set("Post", after);
    }

    /// <summary>An affix without the hyphen on the side where it joins.</summary>
    static string Plain(string affix) => affix.Replace("-", "", StringComparison.Ordinal);
}

public class QuestionData
{
    public int QuestionNumber;

    /// <summary>The kind of affix: "prefijos" or "sufijos".</summary>
    public string PartOfSpeechType = "";

    /// <summary>The affix, with a hyphen on the side where it joins: "des-".</summary>
    public string TargetPrefixSuffix = "";

    /// <summary>Whether English support is always wanted: then it is "yes".</summary>
    [OneOf("yes")] public string ForceEng = "";
    public string BaseWord = "", WholeWordTarget = "";

    /// <summary>The other words of the maze.</summary>
    public List<string> WordDistractors = [];
    public string SentenceBeforeBreak = "", SentenceAfterBreak = "";
    public string SentenceTarget = "", SentenceDistractor1 = "", SentenceDistractor2 = "";
}
