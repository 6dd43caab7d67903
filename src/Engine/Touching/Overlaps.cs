namespace NV.Engine;

enum TouchKind { Enter, Stay, Exit }

/// <summary>Finds which colliders touch and tells their objects.</summary>
static class Overlaps
{
    public static void Step() { }
}
