using System.Globalization;
using System.Text.Json.Nodes;

/// <summary>Passages in which one of several linked phrases makes a point, and reasons of which one proves it.</summary>
public class ProveThePoint : Component
{
    /// <summary>How wide the ground behind the passage is, and that behind choices.</summary>
    const float PassageWidth = 103.1217f, ChoiceWidth = 76.69564f;

    const float MostFontSize = 2;

    internal TextAsset Json = null!;
    internal StateMachine GameplayFsm = null!;

    ProveThePointDatasetData _datasetData = new();
    ProveThePointData _currentQuestion = new();

    public class ProveThePointDatasetData
    {
        public int Dataset;
        public List<ProveThePointData> Data = [];
    }

    public class ProveThePointData
    {
        public string Text = "";

        /// <summary>The phrases of the passage that can be chosen.</summary>
        public List<string> Choices = [];

        /// <summary>The reasons to choose from. The right one comes first.</summary>
        public List<string> Reasons = [];

        public string CorrectChoice = "", CorrectReason = "", FirstSkillName = "", SecondSkillName = "";
    }

    /// <summary>How many answers there are: for each passage its point is found, and then proved.</summary>
    public int AnswersInAll => 2 * _datasetData.Data.Count;

    public void Setup(int datasetNum)
    {
        _datasetData = ParseJson(datasetNum);
        GameplayFsm.Set("numQuestions", _datasetData.Data.Count);
    }

    public ProveThePointDatasetData ParseJson(int dataset)
    {
        Log.Info($"Parsing JSON for dataset {dataset}");
        if (JSONHelper.Read(Json.Text) is JsonArray datasets && dataset > 0 && dataset <= datasets.Count)
            return JsonRecord.Read<ProveThePointDatasetData>(datasets[dataset - 1]);
        Log.Error($"'{Json.Name}' has no dataset {dataset}.");
        return new();
    }

    /// <summary>Sets a question up. The first one has the number 0.</summary>
    public void SetupQuestion(int numQuestion)
    {
        if (_datasetData.Data.ElementAtOrDefault(numQuestion) is not { } question)
        {
            Log.Error($"'{Json.Name}' has no question {numQuestion}.");
            return;
        }
        _currentQuestion = question;
        GameplayFsm.Set("passage", question.Text.LinkPhrases(question.Choices, choice => $"<link={choice}>"));
        GameplayFsm.Set("correctChoice", question.CorrectChoice);
        GameplayFsm.Set("correctLinkId", Math.Max(0, question.Choices.FindIndex(question.CorrectChoice.Says))
            .ToString(CultureInfo.InvariantCulture));
        GameplayFsm.Set("firstSkillName", question.FirstSkillName);
        GameplayFsm.Set("secondSkillName", question.SecondSkillName);
        string[] variables = ["correctReason", "distractor1", "distractor2", "distractor3"];
        foreach (var (i, variable) in variables.Index()) GameplayFsm.Set(variable, question.Reasons.ElementAtOrDefault(i) ?? "");
    }

    public string GetLinkPassage(int linkid) => _currentQuestion.Choices.ElementAtOrDefault(linkid) ?? "";

    public void SetBackgroundSize(BoxCollider bc, SceneObject background) => Start(SetBackground(bc, background, PassageWidth, true));

    public void SetBackgroundSizeChoices(BoxCollider bc, SceneObject background) =>
        Start(SetBackground(bc, background, ChoiceWidth, false));

    /// <summary>Gives a background the shape of a text that has just changed.</summary>
    public IEnumerator<Wait> SetBackground(BoxCollider bc, SceneObject background, float baseline, bool move)
    {
        yield return Wait.Frame;
        var bounds = bc.Bounds;
        background.LocalScale = new(baseline, baseline * bounds.Size.Y / bounds.Size.X, 0);
        if (move) background.Position = new(background.Position.X, bounds.Center.Y, -0.01f);
    }

    public void MatchFontSize(SceneObject?[] objects, bool wait) => Start(MatchFontSizeCo(objects, wait));

    /// <summary>Gives texts the size of the smallest of them.</summary>
    public IEnumerator<Wait> MatchFontSizeCo(SceneObject?[] objects, bool wait)
    {
        if (wait) yield return Wait.Frame;
        var labels = LabelsOf(objects);
        var size = labels.Select(label => label.Layout.Size).Append(MostFontSize).Min();
        foreach (var label in labels) (label.AutoSize, label.Size) = (false, size);
    }

    public void FixRectTranform(SceneObject?[] objects) => Start(FixRectTransforms(objects));

    IEnumerator<Wait> FixRectTransforms(SceneObject?[] objects)
    {
        yield return Wait.Frame;
        foreach (var label in LabelsOf(objects))
            if (label.Object.Rectangle is { } area) area.Size = area.Size with { Y = label.Layout.Bounds.Size.Y };
    }

    static List<Label> LabelsOf(SceneObject?[] objects) => [.. objects.Select(thing => thing.Live?.GetBelow<Label>()).OfType<Label>()];
}
