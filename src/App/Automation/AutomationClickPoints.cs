namespace NV.Automation;

/// <summary>Places that a scene keeps for whoever plays it; the auto-player itself only clicks what is registered.</summary>
public class AutomationClickPoints : Component
{
    public List<Vector2> ClickLocations = [];
}
