namespace NV.UI;

/// <summary>Shows the latest of what grows at its end, unless the student has scrolled back.</summary>
public class AutoScrollRect : ScrollView
{
    internal bool _autoScroll = true;

    public override void PointerScroll(PointerEvent e)
    {
        var wasAtEnd = VerticalPosition <= 0;
        base.PointerScroll(e);
        if (wasAtEnd && e.Scroll.Y > 0) _autoScroll = false;
    }

    public override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        if (VerticalPosition <= 0) _autoScroll = false;
    }

    protected override void Created()
    {
        base.Created();
        Changed += (_, place) => _autoScroll |= place.Y <= 0;
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        if (_autoScroll) VerticalPosition = 0;
    }
}
