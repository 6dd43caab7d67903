namespace NV.Input;

/// <summary>Lets arrows drag the bar of a word splitter over one letter each.</summary>
public sealed class KeyboardSplitting : KeyboardTarget
{
    /// <summary>How far the bar moves across its way to begin a drag, on a screen of 1280 × 720.</summary>
    static readonly Vector2 _start = new(0, 20);

    public WordSplitter Splitter = null!;

    protected override bool CanUse => Splitter.IsWorking && Get<Clickable>() is { Enabled: true };

    /// <summary>The box around the knob alone: the bar can be taken further away than it is seen.</summary>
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
