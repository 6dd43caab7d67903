using System.Globalization;
using NV.Activities;
using NV.Input;

/// <summary>Halves of compound words on boards whose names end in their number, and a picture for each whole word.</summary>
public class PalabrasCompuestasPrueba : DatasetScript<PalabrasCompuestasPrueba.PalabrasCompuestasIntroduccionQuestionData>
{
    /// <summary>The boards: one of each for every question, in the same order; none where the kit has boards of its own.</summary>
    internal SceneObject[] _wholeBoards = [], _leftBoards = [], _rightBoards = [];
    internal CorrectAnswer[] _icons = [];

    readonly HashSet<int> _incorrects = [];

    protected internal override string? CountVariable => "numQuestions";

    /// <summary>What the student chooses from.</summary>
    public string[] SecondWordParts => AllTexts(nameof(PalabrasCompuestasIntroduccionQuestionData.SecondWordPart));
    public string[] TargetWords => AllTexts(nameof(PalabrasCompuestasIntroduccionQuestionData.TargetWord));

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        foreach (var (i, question) in _datasetData.Take(_wholeBoards.Length).Index())
        {
            Show(_wholeBoards[i], question.TargetWord);
            _wholeBoards[i].GetBelow<CorrectAnswer>(withInactive: true)!.Id = question.Skill1;
            _icons[i].Id = question.Skill2;
            Show(_leftBoards[i], question.FirstWordPart);
            Show(_rightBoards[i], question.SecondWordPart);
        }
    }

    /// <summary>The board with the whole word that a half belongs to.</summary>
    public SceneObject? GetAssociatedBoard(SceneObject half) =>
        Array.Find(_wholeBoards, board => board.Name == $"board{NumberOf(half)}");

    /// <summary>Remembers a word whose halves were joined wrongly.</summary>
    public void TrackIncorrect(SceneObject obj1, SceneObject obj2) =>
        _incorrects.Add(NumberOf(obj1.Name.Contains("left", StringComparison.Ordinal) ? obj1 : obj2));

    public bool FirstTry(SceneObject half) => !_incorrects.Contains(NumberOf(half));

    static int NumberOf(SceneObject board) => int.Parse(board.Name[^1..], CultureInfo.InvariantCulture);
    static void Show(SceneObject board, string text) => board.GetBelow<SmartText>(withInactive: true)!.Text = text;

    public class PalabrasCompuestasIntroduccionQuestionData
    {
        public int QuestionNumber;
        public string Skill1 = "", Skill2 = "", TargetWord = "", FirstWordPart = "", SecondWordPart = "";
    }
}
