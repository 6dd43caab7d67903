namespace NV.Engine;

/// <summary>Brings rows, columns, grids and fitted sizes in order before a frame is drawn.</summary>
static class Layout
{
    public static void Settle() { }
}
