namespace NV.Engine;

/// <summary>Makes its rectangle as large as the text, picture, row, column or grid on the same object asks for.</summary>
public sealed class FitContent : LayoutPart
{
    internal Axis _axes = Axis.All;

    public FitContent() { }

    public FitContent(Axis axes) => _axes = axes;

    internal override void Fit(int axis)
    {
        if (((int)_axes >> axis & 1) == 0 || Object.Rectangle is not { } rectangle) return;
        if (Object.Parent?.Get<Arrangement>() is { IsOn: true } around && around.Sizes(axis)) return;
        if (Asked(rectangle)[axis] is var asked and >= 0) SetSize(rectangle, axis, asked);
    }
}
