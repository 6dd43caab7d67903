/// <summary>A passage in which somebody has a problem, and what helps.</summary>
public class WhatsTheProblem : Component
{
    internal TextAsset Json = null!;
    internal StateMachine GameplayFsm = null!;

    ProblemSolutionData _data = new();

    public string Skill => _data.Passages.FirstOrDefault()?.Skillname ?? "";

    /// <summary>Brings the first passage of a dataset.</summary>
    public void Setup(int dataset)
    {
        _data = ParseJson(dataset);
        var passage = _data.Passages.FirstOrDefault() ?? new();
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

    /// <summary>The first one is asked about.</summary>
    public List<Passage> Passages = [];
}

public class Passage
{
    public string FullText = "", Title = "", ImageCaption = "", Problem = "", SimplifiedProblem = "", Skillname = "";
    public List<string> Sentences = [], Solutions = [], Distractors = [];
    public Dictionary<string, string> SimplifiedSolutions = [];
    public bool ShouldShowIntro;
}
