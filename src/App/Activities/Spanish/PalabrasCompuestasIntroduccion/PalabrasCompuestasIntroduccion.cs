using NV.Activities;
using NV.Network.Cloud.Session;

/// <summary>Halves of compound words on boards, of which one is dropped on the other.</summary>
public class PalabrasCompuestasIntroduccion : DatasetScript<PalabrasCompuestasIntroduccionQuestionData>
{
    /// <summary>The boards: one of each for every question, in the same order; none where the kit has boards of its own.</summary>
    internal SceneObject[] _wholeBoards = [], _leftBoards = [], _rightBoards = [];

    readonly List<string> _skill1Names = [];

    /// <summary>How often the halves were tried, by question.</summary>
    readonly List<int> _skillTries = [];

    protected internal override string? CountVariable => "numQuestions";

    protected override IEnumerable<PalabrasCompuestasIntroduccionQuestionData> Read(int dataset) =>
        JSONHelper.GetSeveral<PalabrasCompuestasIntroduccionQuestionData>(_json.Text, dataset, _json.Name);

    public override void SetupDataset(int dataset)
    {
        const float InSpanish = 4.8469f, InEnglish = 3.8592f;
        base.SetupDataset(dataset);
        _skill1Names.Clear();
        _skillTries.Clear();
        foreach (var (i, question) in _datasetData.Index())
        {
            if (i < _wholeBoards.Length) WriteOn(i, question);
            _skill1Names.Add(question.SkillName1);
            _skillTries.Add(0);
        }
        _gameplayFSM.Set("instruct5Wait", SessionData.Instance.SupportLanguage == Language.Spanish ? InSpanish : InEnglish);
    }

    /// <summary>Tells the machine which word was tried, and where the dragged half comes to lie.</summary>
    public void OnBoardDragged(SceneObject dragged, SceneObject dropped)
    {
        const float Beside = 1.54f, Above = 0.1f;
        var isLeft = _leftBoards.Contains(dragged);
        var left = isLeft ? dragged : dropped;
        var index = Array.IndexOf(_leftBoards, left);
        _gameplayFSM.Set<SceneObject?>("wholeBoardLeft", left);
        _gameplayFSM.Set("attemptedSkill", _skill1Names[index]);
        _gameplayFSM.Set("curSkillAttemptFirstTry", _skillTries[index]++ == 0);
        _gameplayFSM.Set("draggedMatchPosition", dropped.Position + new Vector3(isLeft ? -Beside : Beside, 0, -Above));
        _gameplayFSM.Set<SceneObject?>("wholeBoard", _wholeBoards[index]);
        if (left.Child("icon") is { } icon) _gameplayFSM.Set<SceneObject?>("leftBoardIcon", icon);
    }

    /// <summary>The word that a first half belongs to.</summary>
    public string WholeOf(SceneObject? half) =>
        IndexOf(half) is >= 0 and var index ? _datasetData[index].TargetWord : "";

    /// <summary>What the word of a half counts for.</summary>
    public string SkillOf(SceneObject? half) => IndexOf(half) is >= 0 and var index ? _skill1Names[index] : "";

    /// <summary>What else the word of a half counts for, if that is another skill.</summary>
    public string SecondSkillOf(SceneObject? half) =>
        IndexOf(half) is >= 0 and var index && _datasetData[index].SkillName2 is var skill && skill != _skill1Names[index] ? skill : "";

    /// <summary>The number of a half's word: several may begin alike.</summary>
    static int IndexOf(SceneObject? half) => (half.Live?.Get<DragTile>()?.Number ?? 0) - 1;

    void WriteOn(int boards, PalabrasCompuestasIntroduccionQuestionData question)
    {
        Show(_wholeBoards[boards], question.TargetWord);
        _wholeBoards[boards].Get<StateMachine>()!.Set("firstWordPart",
            question.TargetWord[..Math.Min(question.FirstWordPart.Length, question.TargetWord.Length)]);
        Show(_leftBoards[boards], question.FirstWordPart);
        Show(_rightBoards[boards], question.SecondWordPart);
    }

    static void Show(SceneObject board, string text) => board.GetBelow<SmartText>(withInactive: true)!.Text = text;
}

public class PalabrasCompuestasIntroduccionQuestionData
{
    public int QuestionNumber;
    public string SkillName1 = "";
    [Variable("skillNames2", OfAll = true)] public string SkillName2 = "";
    public string TargetWord = "";
    [Variable("firstWordParts", OfAll = true)] public string FirstWordPart = "";
    [Variable("secondWordParts", OfAll = true)] public string SecondWordPart = "";
}
