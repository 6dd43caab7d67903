namespace NV.Activities.AffixAction;

/// <summary>Takes a marker away with each move.</summary>
public class MoveMarkers : Component
{
    /// <summary>Whether the last marker was taken.</summary>
    public bool IsUsedUp { get; private set; }

    /// <summary>Begins another word, which may have no markers.</summary>
    public void Begin() => IsUsedUp = false;

    /// <param name="box">Whose markers are in use.</param>
    public void Use(SceneObject? box)
    {
        if (box.Live?.Children.LastOrDefault(marker => marker.IsActive) is not { } last) return;
        last.IsActive = false;
        IsUsedUp = last.Index == 0;
    }
}
