namespace NV.Activities.TiposDeTexto;

/// <summary>A kind of text: what it has and what not, and an excerpt of it among others.</summary>
public class TiposDeTexto : DatasetScript<tiposdetextoQuestionData>
{
    /// <summary>Reads the excerpts aloud, if the scene has it.</summary>
    internal StateMachine? _readAloudFSM;

    /// <summary>The clips, one for each excerpt.</summary>
    internal AudioClip?[] _readAloudClips = [];

    List<string> _excerptTexts = [];

    /// <summary>How many answers there are: after the last question the excerpts come, too.</summary>
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : _datasetData.Length + (HasExcerpts ? 1 : 0);

    bool HasExcerpts => _leading is { ExcerptTargetText: not "" } story
        && story.ExcerptDistractor1Text + story.ExcerptDistractor2Text != "";

    protected internal override string? CountVariable => "totalQuestions";

    public string TargetAt(int question) => At(question).TargetText;
    public string DistractorAt(int question) => At(question).DistractorText;

    /// <summary>What is told before a question: first what such a text is, then one fact after another.</summary>
    public string TellingAt(int question) => question == FirstQuestion
        ? $"{_leading?.TitleText} {_leading?.SubtitleTextSecondHalfofSentence}".Trim()
        : _leading?.FactsText.ElementAtOrDefault(question - FirstQuestion - 1) ?? "";

    /// <summary>An excerpt of the kind, with the last question; "" before that.</summary>
    public string ExcerptAt(int question) => question - FirstQuestion == _datasetData.Length - 1 && HasExcerpts
        ? _leading!.ExcerptTargetText : "";

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _datasetData = [.. _datasetData.With(question => question.TargetText, _json.Name)
            .With(question => question.DistractorText, _json.Name)];
        _gameplayFSM.Set("totalQuestions", _datasetData.Length);
        TellGaps();
        if (_leading is not { } first) return;
        _excerptTexts = [first.ExcerptTargetText, first.ExcerptDistractor1Text, first.ExcerptDistractor2Text];
        _readAloudFSM.Live?.Set("excerptTexts", _excerptTexts.ToArray());
    }

    /// <summary>What reads an answer, whose box has a name like "box - text"; none if no excerpt is like it.</summary>
    public AudioClip? SetupReadAloud(SceneObject answerTextBox)
    {
        var text = answerTextBox.Name.Split('-') is [_, var said, ..] ? said.Trim() : "";
        var index = _excerptTexts.IndexOf(text);
        if (index < 0) index = _excerptTexts.FindIndex(excerpt => FirstLine(excerpt) == FirstLine(text));
        return index < 0 ? null : _readAloudClips.ElementAtOrDefault(index);
    }

    /// <summary>Whether a field may be empty: a kind of text can be told by what it has, without the others.</summary>
    protected override bool MayLack(string field) => field != nameof(tiposdetextoQuestionData.HighlightTypefromList);

    tiposdetextoQuestionData At(int question) => _datasetData[question - FirstQuestion];

    static string FirstLine(string text) => text.Split('\n')[0];
}

public class tiposdetextoQuestionData
{
    public int QuestionNumber;
    [Variable("highlightTypefromList", OfFirst = true)] public string HighlightTypefromList = "";
    [Variable("titleText", OfFirst = true)] public string TitleText = "";
    [Variable("subtitleText", OfFirst = true)] public string SubtitleTextSecondHalfofSentence = "";
    [Variable("factsTexts", OfFirst = true)] public string[] FactsText = [];
    [Variable("targetTexts", OfAll = true)] public string TargetText = "";
    [Variable("distractorTexts", OfAll = true)] public string DistractorText = "";
    [Variable("excerptTargetText", OfFirst = true)] public string ExcerptTargetText = "";
    [Variable("excerptDistractorTexts", OfFirst = true)] public string ExcerptDistractor1Text = "";
    [Variable("excerptDistractorTexts", OfFirst = true)] public string ExcerptDistractor2Text = "";
}
