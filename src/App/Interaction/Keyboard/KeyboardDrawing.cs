namespace NV.Input;

/// <summary>Arrows move a pen over a sheet, with a frame around it. Enter sets it down, so that it draws, and lifts it again.</summary>
public sealed class KeyboardDrawing : KeyboardTarget
{
    /// <summary>A step of the pen, its size and how far it goes, in units of the sheet, which is one high.</summary>
    const float Step = 1 / 16f, Pen = 0.04f, Edge = 0.5f - Pen;

    /// <summary>Where the pen is, from the middle of the sheet.</summary>
    Vector2 _pen;
    bool _isTaken, _hasMoved;

    protected override bool CanUse => Get<DrawingArea>() is { IsWorking: true } && Get<Clickable>() is { Enabled: true };

    protected override Bounds? Place => Bounds.FromCorners(WorldOf(_pen - new Vector2(Pen)), WorldOf(_pen + new Vector2(Pen)));

    /// <summary>Says what the pen does when that changes.</summary>
    protected override string Spot => _hasMoved ? ""
        : ShellTexts.Show(IsDown ? "The pen draws" : "The pen is up", ScreenReader.ContentLanguage);

    bool IsDown => _isTaken && SyntheticPointer.IsDown;

    protected override void Use()
    {
        _hasMoved = false;
        if (GiveUp() || SyntheticPointer.IsDown) return;
        _isTaken = SyntheticPointer.Press(PenOnScreen).Hit.Object == Object;
        if (!_isTaken) SyntheticPointer.Cancel(); // something lies over it
        Focus.Set(Object); // a pointer hides it
    }

    protected override bool Move(Vector2 direction)
    {
        _hasMoved = true;
        var side = Get<DrawingArea>()!._across / 2f - Pen;
        _pen = Vector2.Clamp(_pen + direction * Step, new(-side, -Edge), new(side, Edge));
        if (IsDown) SyntheticPointer.Move(PenOnScreen);
        return true;
    }

    /// <summary>What has been drawn stays.</summary>
    protected override bool GiveUp()
    {
        var wasDown = IsDown;
        _isTaken = false;
        if (wasDown) SyntheticPointer.Release();
        return wasDown;
    }

    Vector2 PenOnScreen => SyntheticPointer.PlaceOf(WorldOf(_pen));

    Vector3 WorldOf(Vector2 place) => Object.ToWorld(new(place, 0));
}
