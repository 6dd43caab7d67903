namespace NV.Engine;

/// <summary>The layers that cameras and searches choose by; a mask has one bit for each.</summary>
public static class Layers
{
    public const int Default = 0, IgnorePointer = 2, Interface = 5, Mid = 8, Walls = 9, All = -1;

    static readonly string[] _names = ["Default", "", "IgnorePointer", "", "", "Interface", "", "", "Mid", "Walls"];

    /// <summary>The layer of that name, or the default one.</summary>
    public static int Named(string name) => Math.Max(0, Array.IndexOf(_names, name));

    public static int Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers) mask |= 1 << layer;
        return mask;
    }
}
