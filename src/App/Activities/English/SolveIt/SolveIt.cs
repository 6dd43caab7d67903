using System.Globalization;
using System.Text.Json.Nodes;

/// <summary>A passage with a problem and up to three solutions, each also in simple words.</summary>
public class SolveIt : Component
{
    internal TextAsset _json = null!;
    internal SmartText _title = null!, _caption = null!;
    internal StateMachine _introFsm = null!, _fsm = null!;

    SolveItData _data = new();

    public class SolveItQuestion
    {
        public SolveItData Question = new();
    }

    public class SolveItData
    {
        public string SkillName = "", PassageText = "", PassageTitle = "", ImageCaption = "", Problem = "", SimplifiedProblem = "";

        /// <summary>A passage may have fewer solutions.</summary>
        public string Solution1 = "", SimplifiedSolution1 = "", Solution2 = "", SimplifiedSolution2 = "", Solution3 = "",
            SimplifiedSolution3 = "";

        public string ExtraLineBreaks = "";
    }

    public void Setup(int dataset)
    {
        if (JSONHelper.Read(_json.Text)?["Datasets"]?[dataset.ToString(CultureInfo.InvariantCulture)]
            is not JsonArray { Count: > 0 } questions)
        {
            Log.Error($"'{_json.Name}' has no passage in dataset {dataset}.");
            return;
        }
        _data = JsonRecord.Read<SolveItQuestion>(questions[0]).Question;
        (_title.Text, _caption.Text) = (_data.PassageTitle, _data.ImageCaption);
        string[] solutions = [_data.Solution1 ?? "", _data.Solution2 ?? "", _data.Solution3 ?? ""];
        var count = 1 + solutions.Count(solution => solution != "");
        _introFsm.Set("Questions", count);
        _introFsm.Set("PassageText", _data.PassageText);
        _fsm.Set("ExtraLineBreaks", _data.ExtraLineBreaks ?? "");
        _fsm.Set("Questions", count);
        _fsm.Set("PassageText", _data.PassageText);
        _fsm.Set("Skill", _data.SkillName);
        _fsm.Set("ProblemLine", _data.Problem);
        for (var i = 0; i < solutions.Length; i++) _fsm.Set($"Solution{i + 1}Line", solutions[i]);
        _fsm.Set("SolutionLines", solutions);
        _fsm.Set("SimpleProblem", _data.SimplifiedProblem);
        _fsm.Set("SimpleSolution1", _data.SimplifiedSolution1 ?? "");
        _fsm.Set("SimpleSolution2", _data.SimplifiedSolution2 ?? "");
        _fsm.Set("SimpleSolution3", _data.SimplifiedSolution3 ?? "");
    }
}
