namespace NV.Animation;

/// <summary>Freezes the tracked animations while the application is paused; none is tracked yet.</summary>
public class AnimationTracker : Component
{
    public static void PauseAll() { }
    public static void ResumeAll() { }
}
