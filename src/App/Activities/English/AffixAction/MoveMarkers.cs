namespace NV.Activities.AffixAction;

/// <summary>Takes a marker away with each move.</summary>
public class MoveMarkers : Component
{
    /// <summary>Whether the last marker was taken.</summary>
    public bool IsUsedUp { get; private set; }

    /// <param name="box">Whose markers are in use.</param>
    public void Use(SceneObject? box)
    {
        var last = box.Live?.Children.LastOrDefault(marker => marker.IsActive);
        last?.IsActive = false;
        IsUsedUp = last?.Index == 0; // a word may have no markers
    }
}
