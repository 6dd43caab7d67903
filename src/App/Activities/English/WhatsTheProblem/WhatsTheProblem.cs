/// <summary>A passage in which somebody has a problem, and what helps.</summary>
public class WhatsTheProblem : Component
{
    internal TextAsset Json = null!;
    internal StateMachine GameplayFsm = null!;

    /// <summary>The problems, and for each two that somebody might take for it.</summary>
    internal string[] _problems = [], _first = [], _second = [];

    ProblemSolutionData _data = new();
    Passage _passage = new();

    public string Skill => _passage.Skillname;
    public int PassagesInAll => _data.Passages.Count;

    /// <summary>How many answers there are: for each passage its problem is named, and solved.</summary>
    public int AnswersInAll => 2 * PassagesInAll;

    /// <summary>The place of a turn's passage in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _data.Passages[turn - 1].Place;

    /// <summary>The solutions to choose from: all that helps, and what doesn't.</summary>
    public string[] Solutions => [.. _passage.Solutions];
    public string[] Distractors => [.. _passage.Distractors];

    /// <summary>What isn't the problem: nobody else has those of an unknown one, but other passages have some of their own.</summary>
    public string[] OtherProblems =>
        Array.FindIndex(_problems, _passage.Problem.Says) is >= 0 and var known ? [_first[known], _second[known]]
        : [.. _data.Passages.Select(passage => passage.Problem).Concat(_problems).Where(problem => !problem.Says(_passage.Problem))
            .Distinct(Wording.Comparer).Take(2)];

    /// <summary>Brings the first passage of a dataset.</summary>
    public void Setup(int dataset)
    {
        _data = ParseJson(dataset);
        SetupPassage(0);
    }

    /// <param name="number">From 0 on.</param>
    public void SetupPassage(int number)
    {
        var passage = _passage = _data.Passages.ElementAtOrDefault(number) ?? new();
        GameplayFsm.Set("passageText1", passage.FullText);
        GameplayFsm.Set("imageCaption1", passage.ImageCaption);
        GameplayFsm.Set("problem", passage.Problem);
        GameplayFsm.Set("solution", passage.Solutions.FirstOrDefault() ?? "");
    }

    public ProblemSolutionData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<ProblemSolutionData>(Json.Text, dataset);
}

public class ProblemSolutionData
{
    public int Dataset;

    public List<Passage> Passages = [];
}

public class Passage
{
    [Place, NonSerialized] public int Place;
    [Needed] public string FullText = "", Problem = "";
    public string Title = "", ImageCaption = "", SimplifiedProblem = "", Skillname = "";
    public List<string> Sentences = [], Solutions = [], Distractors = [];
    public Dictionary<string, string> SimplifiedSolutions = [];
    public bool ShouldShowIntro;
}
