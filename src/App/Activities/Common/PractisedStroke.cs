using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>Shows the auto-player a line to draw on a sheet.</summary>
public class PractisedStroke : Component
{
    static readonly Vector2[] _line = [new(-0.2f, 0.2f), new(0.1f, 0.15f), new(0.15f, -0.1f), new(-0.1f, -0.2f)];

    public void Offer()
    {
        if (AutomationManager.Instance is { IsOn: true } player)
            player.Track(_line.Select(point => Object.ToWorld(new(point, 0))).Select(point => new Vector2(point.X, point.Y)));
    }
}
