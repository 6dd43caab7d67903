namespace NV.Engine;

/// <summary>
/// Something that a routine can wait for: another routine, a tween, a scene, a sound, a request. It is stepped once a frame, until it
/// answers false.
/// </summary>
public interface IStep
{
    bool Advance();
}

/// <summary>What a routine yields: <c>yield return Wait.Seconds(2)</c>. No wait ends in the frame that began it.</summary>
public readonly struct Wait
{
    internal enum Kinds : byte { Frame, Seconds, RealSeconds, Step }

    internal readonly Kinds Kind;
    internal readonly float Time;
    internal readonly IStep? Target;

    Wait(Kinds kind, float time = 0, IStep? target = null) => (Kind, Time, Target) = (kind, time, target);

    /// <summary>Waits until the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Waits for some game seconds: they stand still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(Kinds.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kinds.RealSeconds, seconds);

    public static Wait For(IStep? step) => step == null ? default : new(Kinds.Step, target: step);

    public static implicit operator Wait(Routine routine) => For(routine);
    public static implicit operator Wait(SceneLoading loading) => For(loading);
    public static implicit operator Wait(Tween tween) => For(tween);
}
