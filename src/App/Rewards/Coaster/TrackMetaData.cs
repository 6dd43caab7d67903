namespace NV.Rewards.Coaster;

/// <summary>What the rider does; the numbers are stored in scenes.</summary>
public enum NibbitAnimation { None, Spin, Flip, Jump, Exit, Random }

/// <summary>What changes in the ride when the cart comes to a control point.</summary>
public class TrackMetaData : Component
{
    public bool AdjustFollow;
    public float FollowDistance = 6, FDLerpTime = 1;

    public bool AdjustFollowTime;

    /// <summary>How long the camera takes to follow; less than zero, it stays behind.</summary>
    public float FollowTime = 0.5f;
    public float FDLerpFollowTime = 1;

    public bool AdjustCameraLean;

    /// <summary>By how many degrees the camera leans.</summary>
    public float CameraLean;
    public float CameraLeanLerpTime = 1;

    public bool AdjustSpeed;
    public float Speed = 35, SpeedLerpTime = 1;

    public NibbitAnimation Animation;
    public float AnimationSpeed = 1;

    public AudioClip? Clip;

    /// <summary>The pitch at the beginning of the sound, and at its end.</summary>
    public float Pitch = 1, EndPitch = 1;

    /// <summary>For how many seconds the cart stops.</summary>
    public float WaitFor;

    /// <summary>The machine that is sent "Cart".</summary>
    public StateMachine? CueFsm;
}

/// <summary>A place on a spline at which something may happen: the <see cref="TrackMetaData"/> on its object says what.</summary>
public class ControlPoint : Component
{
    /// <summary>How far it is from the beginning of the spline.</summary>
    internal float _distance;
}
