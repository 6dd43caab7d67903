namespace NV.Engine;

/// <summary>Mixes all that sounds.</summary>
static class AudioMixer
{
    public static void BeginFrame(double realSeconds) { }
    public static void Close() { }
}
