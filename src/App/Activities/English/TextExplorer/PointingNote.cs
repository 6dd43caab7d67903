namespace NV.Activities;

/// <summary>What is seen of a sticky note: it hangs over the edge of the page, beside the part that is meant.</summary>
public class PointingNote : Component
{
    internal Sprite _arrow = null!;

    /// <summary>How far inside of the note it hangs, in units.</summary>
    internal float _atLeft, _atRight;

    public void PointAt(SceneObject? part)
    {
        if (part.Live is not { } meant) return;
        var isAtRight = Object.Parent!.Position.X > meant.Position.X;
        _arrow.FlipX = isAtRight;
        Object.LocalPosition = new(isAtRight ? _atRight : _atLeft, 0, 0);
        Object.Position = Object.Position with { Y = meant.Position.Y };
    }
}
