namespace NV.Engine;

/// <summary>
/// Something that a routine can wait for, stepped once a frame: after each <see cref="Advance"/> that answers true,
/// <see cref="Current"/> is read once; false ends the wait.
/// </summary>
public interface IStep
{
    bool Advance();
    object? Current { get; }
}

/// <summary>What a routine yields: <c>yield return Wait.Seconds(2)</c>. No wait ends in the frame that began it.</summary>
public readonly struct Wait
{
    internal enum Kinds : byte { Frame, Seconds, RealSeconds, EndOfFrame, Routine, Step }

    internal readonly Kinds Kind;
    internal readonly float Time;
    internal readonly object? Target;

    Wait(Kinds kind, float time = 0, object? target = null) => (Kind, Time, Target) = (kind, time, target);

    /// <summary>Until the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Until this frame has been drawn.</summary>
    public static Wait EndOfFrame => new(Kinds.EndOfFrame);

    /// <summary>Game seconds: they stand still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(Kinds.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kinds.RealSeconds, seconds);

    /// <summary>Until the routine has ended, in whatever way: <see cref="Routine.Failure"/> tells.</summary>
    public static Wait For(Routine routine) => new(Kinds.Routine, target: routine);

    public static Wait For(IStep? step) => step == null ? default : new(Kinds.Step, target: step);

    public static implicit operator Wait(Routine routine) => For(routine);
    public static implicit operator Wait(SceneLoading loading) => For(loading);
    public static implicit operator Wait(Tween tween) => For(tween);
}
