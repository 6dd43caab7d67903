namespace NV.Common;

/// <summary>Eases towards a target, equally fast at any frame rate.</summary>
public abstract class TargetFollower : Component
{
    /// <summary>A frame of this length goes all the way that the damping leaves.</summary>
    public const float TIME_TO_REACH_LERP = 0.033f;

    public SceneObject? Target;
    public UpdateKind UpdateToUse;
    internal float _drag;

    public enum UpdateKind { LATE_UPDATE, UPDATE }

    /// <summary>The damping: 0 for none, 0.99 at most.</summary>
    public float Drag { get => _drag; set => _drag = Math.Clamp(value, 0, 0.99f); }

    /// <summary>The part of the remaining way that is covered in this frame.</summary>
    protected float Part => Math.Clamp((1 - _drag) * Clock.Delta / TIME_TO_REACH_LERP, 0, 1);

    protected abstract void Follow(SceneObject target);

    protected override void Update()
    {
        if (UpdateToUse == UpdateKind.UPDATE && Target.Live is { } target) Follow(target);
    }

    protected override void LateUpdate()
    {
        if (UpdateToUse == UpdateKind.LATE_UPDATE && Target.Live is { } target) Follow(target);
    }
}
