namespace NV.Engine;

/// <summary>Turns what the window or a script reports of mouse, fingers and keys into events, once a frame.</summary>
static class PointerInput
{
    public static void Dispatch() { }
}
