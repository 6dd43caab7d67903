using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>Has a line ready for the auto-player, whenever it comes, as long as a letter is asked for and the sheet is empty.</summary>
public class PractisedStroke : Component, IAutomatable
{
    static readonly Vector2[] _line = [new(-0.2f, 0.2f), new(0.1f, 0.15f), new(0.15f, -0.1f), new(-0.1f, -0.2f)];

    DrawingArea _sheet = null!;

    public void Offer() => AutomationManager.Instance.Live?.Track(this, runLate: false);

    public void Automate(bool useCorrect) => AutomationManager.Instance!.Track(_line.Select(point => Object.ToWorld(new(point, 0)))
        .Select(point => new Vector2(point.X, point.Y)));

    protected override void SwitchedOn()
    {
        _sheet = Object.Get<DrawingArea>()!;
        _sheet.DrawingBegan += OnDrawing;
        _sheet.Erased += OnErased;
    }

    protected override void SwitchedOff()
    {
        _sheet.DrawingBegan -= OnDrawing;
        _sheet.Erased -= OnErased;
    }

    void OnDrawing(object? sender, EventArgs e) => AutomationManager.Instance.Live?.Remove(this, trackRemoval: false);
    void OnErased(object? sender, EventArgs e) => Offer();
}
