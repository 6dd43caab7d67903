namespace NV.Input;

/// <summary>Arrows drag the bar of a word splitter over one letter each.</summary>
public sealed class KeyboardSplitting : KeyboardTarget
{
    /// <summary>Across its way, on a screen of 1280 × 720: enough for a drag.</summary>
    static readonly Vector2 _start = new(0, 20);

    public WordSplitter Splitter = null!;

    protected override bool CanUse => Splitter.IsWorking && Get<Clickable>() is { Enabled: true };

    /// <summary>Only the knob: the bar can be taken further away than it is seen.</summary>
    protected override Bounds? Place => Object.GetBelow<Visual>()?.Bounds;

    protected override string Spot => string.Join(", ", Splitter.WordParts.Where(part => part != ""));

    protected override bool Move(Vector2 direction)
    {
        if (direction.X == 0) return false;
        if (!Take()) return true;
        SyntheticPointer.Move(SyntheticPointer.PlaceOf(Object) + _start * Screen.Scale);
        if (direction.X > 0) Splitter.MoveSplitterRight();
        else Splitter.MoveSplitterLeft();
        SyntheticPointer.Release();
        return true;
    }
}
