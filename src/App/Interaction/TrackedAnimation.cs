namespace NV.Animation;

/// <summary>An animator, and whether it was on before the pause.</summary>
public class TrackedAnimation
{
    public required Animator AnimatorController;
    public bool WasEnabled = true;

    public bool Enabled { get => AnimatorController.IsOn; set => AnimatorController.IsOn = value; }
}
