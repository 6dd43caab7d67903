namespace NV.Engine;

/// <summary>Draws what the cameras see, where something changed.</summary>
static class Display
{
    public static void Draw() { }
    public static void Close() { }
}
