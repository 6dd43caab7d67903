using System.Globalization;

namespace NV.Activities.EstrategiasDeLecturaTextoPractica;

/// <summary>Ways to read are tried out on some pages of a book, which can be looked at again.</summary>
public class EstrategiasDeLecturaTextoPractica
    : DatasetScript<EstrategiasDeLecturaTextoPractica.estrategiasdelecturatextopracticaQuestionData>
{
    /// <summary>The machine that shows the pages.</summary>
    internal StateMachine _bookReviewFSM = null!;

    readonly List<string> _questionTypes = ["multiple choice", "multiple choice with image", "selectable text"];

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "totalQuestions";

    protected override void Carry(estrategiasdelecturatextopracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var pages = Range(question);
        Show(_gameplayFSM, pages);
        Show(_bookReviewFSM, _datasetData.Select(Range).Prepend(pages)
            .FirstOrDefault(range => range is { First: >= 0, Last: >= 0 }, pages));
        _gameplayFSM.Set("questionType", _questionTypes.FindIndex(question.QuestionType.Says));
        _gameplayFSM.Set<string[]>("mcDistractorTexts",
            [.. new[] { question.MCDistractor1Text, question.MCDistractor2Text, question.MCDistractor3Text }.OfType<string>()]);
        if (question.STPassage is { } passage)
        {
            _gameplayFSM.Set("stPassage", passage);
            _gameplayFSM.Set<string[]>("stLines", (question.STLines ?? "").Split('|'));
            _gameplayFSM.Set<string[]>("stTargetTexts", question.STTargetText);
            _gameplayFSM.Set<string[]>("stDistractorTexts", question.STDistractorText);
        }
    }

    /// <summary>Whether a field may be empty: sentences to be found have no other answers.</summary>
    protected override bool MayLack(string field) => field.StartsWith("MC", StringComparison.Ordinal);

    /// <summary>The lines that can be chosen and aren't right, even in part.</summary>
    public string[] OtherLines(string[] lines, string[] right, string[] wrong) =>
        [.. wrong.Except(right, Wording.Comparer).Concat(lines.Select(line => line.Trim()).Where(line => line != "" && !Array.Exists(right,
            part => part != "" && (line.PlaceOf(part) != null || part.PlaceOf(line) != null))))
            .Distinct(Wording.Comparer)];

    /// <summary>Whether the child makes a picture of its own first.</summary>
    public bool IsImagined(string strategy) => strategy.Says("Visualizar");

    static (int First, int Last) Range(estrategiasdelecturatextopracticaQuestionData question) =>
        (PageOf(question.PageMin), PageOf(question.PageMax));

    static int PageOf(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var page) ? page : -1;

    static void Show(StateMachine machine, (int First, int Last) pages)
    {
        machine.Set("pageMin", pages.First);
        machine.Set("pageMax", pages.Last);
    }

    public class estrategiasdelecturatextopracticaQuestionData
    {
        public int QuestionNumber;
        [Variable("skillName")] public string SkillName = "";
        [Variable("strategyType")] public string StrategyType = "";

        /// <summary>Negative or missing ones stand for those of the first question that has any.</summary>
        public string? PageMin, PageMax;
        public string QuestionType = "";
        [Variable("questionText")] public string QuestionText = "";
        [Variable("mcTargetText")] public string MCTargetText = "";
        public string MCDistractor1Text = "", MCDistractor2Text = "";
        public string? MCDistractor3Text;

        /// <summary>A passage of which lines can be chosen, and these, with '|' between them.</summary>
        public string? STPassage, STLines;
        public string[] STTargetText = [], STDistractorText = [];

        /// <summary>What stands out after a second wrong answer.</summary>
        [Variable("incorrect2Highlight1Texts")] public string[] Incorrect2Highlight1Text = [];
        [Variable("incorrect2Highlight2Texts")] public string[] Incorrect2Highlight2Text = [];
    }
}
