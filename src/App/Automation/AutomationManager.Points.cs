namespace NVEAutomation;

/// <summary>Points of the world that a student could click.</summary>
public partial class AutomationManager
{
    public enum ClickType { Correct, InCorrect, Progress }

    readonly HashSet<Vector2>[] _points = [[], [], []];
    int _incorrectAttempts;

    public void Track(Vector2 point, ClickType type) => _points[(int)type].Add(point);

    public void Remove(Vector2 point, ClickType type) => _points[(int)type].Remove(point);

    internal IReadOnlySet<Vector2> PointsOf(ClickType type) => _points[(int)type];

    /// <summary>Counts the wrong answers in a row.</summary>
    public void UpdateNumIncorrectAttempts(bool usingCorrectAnswer) => _incorrectAttempts = usingCorrectAnswer ? 0 : _incorrectAttempts + 1;

    /// <summary>Shows for a second where something was clicked, if that is wanted.</summary>
    public void CreateNewPointVisualization(Vector2 point)
    {
        if (!Options.VisualizeClicks) return;
        var marker = new SceneObject("click") { new Line(new Vector3(point, 0)) { Width = 0.3f, Color = "#FF6B5EB0", SortingLayer = int.MaxValue } };
        Scenes.Active.Add(marker).Destroy(1);
    }
}
