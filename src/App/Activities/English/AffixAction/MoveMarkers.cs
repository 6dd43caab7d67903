namespace NV.Activities.AffixAction;

/// <summary>Takes a marker away with each move.</summary>
public class MoveMarkers : Component
{
    /// <param name="box">Whose markers are in use.</param>
    public void Use(SceneObject? box)
    {
        if (box.Live?.Children.LastOrDefault(marker => marker.IsActive) is { } last) last.IsActive = false;
    }
}
