namespace NV.Engine;

static class Tweens
{
    public static void Step() { }
}
