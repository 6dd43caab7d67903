namespace NV.Activities.AConjugarPractica;

/// <summary>Verbs whose right form is to be hit. The thing that carries it comes up among others, each for a while.</summary>
public class AConjugarPractica : DatasetScript<QuestionData>
{
    /// <summary>Lets the robots come up.</summary>
    internal StateMachine _whackAMoleFSM = null!;

    /// <summary>What was played so far, for the review.</summary>
    readonly List<string> _correctEndings = [], _pronouns = [], _stems = [];

    /// <summary>The order in which three robots come up.</summary>
    readonly List<int> _indexList = [0, 1, 2];

    /// <summary>What is asked now: "yo … (cantar)".</summary>
    public string Asked { get; private set; } = "";

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "totalQuestions";

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        foreach (var played in (List<string>[])[_correctEndings, _pronouns, _stems]) played.Clear();
    }

    internal static string Sentence(QuestionData question) => $"{question.Pronoun} … ({question.Verb})";

    /// <summary>A text of the review as it is said.</summary>
    public string Spoken(string review) => review.Replace('\n', ' ');

    /// <summary>The robot that comes up next: each once in a round, and never the same one twice in a row.</summary>
    /// <param name="numShown">How many have come up already.</param>
    public int GetRandomRobot(int currentRobot, int numShown)
    {
        var count = _gameplayFSM.Get<SceneObject?[]>("robotsInPlay")?.Length ?? 0;
        if (count == 2) return currentRobot == 0 ? 1 : 0;
        var next = numShown % _indexList.Count;
        if (next == 0)
            do _indexList.Shuffle();
            while (_indexList[0] == currentRobot);
        return _indexList[next];
    }

    /// <summary>Lets robots stay a quarter of a second longer or shorter, for two seconds at most.</summary>
    public void UpdateQuestionTimer(bool add)
    {
        const float Step = 0.25f, Longest = 2;
        _whackAMoleFSM.Set("questionTimer", Math.Clamp(_whackAMoleFSM.Get<float>("questionTimer") + (add ? Step : -Step), Step, Longest));
    }

    /// <summary>How many forms there are for the review.</summary>
    public int Played => _stems.Count;

    /// <summary>A form that was played, and where its ending is.</summary>
    public string SetupReviewRobotText(int num)
    {
        string pronoun = _pronouns[num], stem = _stems[num], ending = _correctEndings[num];
        _gameplayFSM.Set("endingIndex", pronoun.Length + 1 + stem.Length);
        _gameplayFSM.Set("endingLength", ending.Length);
        _gameplayFSM.Set("pronounLength", pronoun.Length);
        return $"{pronoun}\n{stem}{ending}";
    }

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set<string[]>("verbTexts",
            [question.Correct, question.Distractor1, .. question.Distractor2 is { } other ? (string[])[other] : []]);
        Asked = Sentence(question);
        _pronouns.Add(question.Pronoun);
        var isInParts = question.Stem != "" && question.CorrectEnding != "";
        _stems.Add(isInParts ? question.Stem : question.Correct);
        _correctEndings.Add(isInParts ? question.CorrectEnding : "");
    }
}

public class QuestionData
{
    public int QuestionNumber;
    [Variable("skillName")] public string SkillName = "";
    [Variable("stem")] public string Stem = "";
    [Variable("correctEnding")] public string CorrectEnding = "";
    [Needed, Variable("verb")] public string Verb = "";
    [Variable("typeOfVerb", OfFirst = true)] public string TypeofVerb = "";
    [Needed, Variable("pronoun")] public string Pronoun = "";
    public string Correct = "", Distractor1 = "";
    public string? Distractor2;
}
