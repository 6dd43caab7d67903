using NV.Input;

namespace NV.Activities.ExploreEverydayWords;

/// <summary>Lets icons be dragged about in a picture, as far as it reaches.</summary>
public class ExploreEverydayWordsScript : Component
{
    public List<SceneObject> _icons = [];

    readonly HashSet<SceneObject> _placed = [];
    Dragable? _dragable;
    Vector3 _startPosition;

    /// <summary>Whether every icon has been put somewhere.</summary>
    public bool AreAllPlaced => _placed.Count == _icons.Count;

    /// <summary>Lets icons be touched only where they show something.</summary>
    public void SetupPolygonColliders()
    {
        foreach (var icon in _icons)
        {
            icon.Add(new PolygonCollider());
            icon.Get<BoxCollider>()?.Destroy();
        }
    }

    public void EnableAllPlayAudioOnClick(SceneObject icons)
    {
        foreach (var audio in icons.GetAllBelow<PlayAudioOnClick>(withInactive: true)) audio.IsOn = true;
    }

    /// <summary>Keeps an icon in the picture while it is dragged.</summary>
    public void SetIconPositionLimits(SceneObject? icon)
    {
        const float Left = -3.5f, Right = 4, Top = 3, PartOutside = 0.1f;
        if (icon is null) return;
        (_dragable, _startPosition) = (icon.Get<Dragable>(), icon.Position);
        var half = icon.Get<PolygonCollider>()!.Bounds.Size / 2 * PartOutside;
        var limit = icon.Get<LimitPosition>()!;
        limit.Max = new(Right - half.X, Top - half.Y);
        limit.Min = new(Left, -limit.Max.Y);
        limit.IsOn = true;
    }

    public void DisableIconLimitPosition(SceneObject? icon)
    {
        icon?.Get<LimitPosition>()?.IsOn = false;
        _dragable.Live?.StartPosition = _startPosition;
    }

    /// <summary>Notes where an icon has been put; true the first time.</summary>
    public bool Place(SceneObject? icon) => icon is not null && _placed.Add(icon);
}
