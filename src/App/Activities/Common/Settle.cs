namespace NV.Activities;

/// <summary>
/// Waits until the voice has ended and everything that the answer has set moving has come to rest. It doesn't wait for a passage that the
/// child lets itself be read, which would take too long.
/// </summary>
public sealed class Settle : MachineAction
{
    /// <summary>
    /// The shortest waits, in seconds: longer after a wrong answer, since the right one that is shown then is new to the child.
    /// </summary>
    const float Known = 1, News = 1.8f;

    /// <summary>The number of wrong answers before.</summary>
    public Var<int> Misses = 0;

    /// <summary>The things that move after an answer. What moves without end isn't waited for.</summary>
    public SceneObject? Answers;

    double _until;
    List<Animator> _moving = [];
    List<PassageReader> _readers = [];

    protected override void Enter()
    {
        _until = Clock.Now + (Misses.Value > 0 ? News : Known) - 1e-6;
        _moving = Answers.Live?.GetAllBelow<Animator>() ?? [];
        _readers = Scenes.FindAll<PassageReader>();
    }

    protected override void Update()
    {
        if (Clock.Now >= _until
            && (AudioManager.Instance is not { Voice: not null }
                || _readers.Exists(static reader => reader is { IsDestroyed: false, IsReading: true }))
            && !_moving.Exists(static thing => thing is { IsDestroyed: false, IsWorking: true, IsAtRest: false })) Finish();
    }
}
