namespace NV.Activities;

/// <summary>
/// Waits until the voice has ended and what an answer has set going has come to rest. Who has a passage read meanwhile, which takes long,
/// is asked the next question all the same.
/// </summary>
public sealed class Settle : MachineAction
{
    /// <summary>So many seconds at least: after a miss, what is shown now is news.</summary>
    const float Known = 1, News = 1.8f;

    /// <summary>What went wrong before.</summary>
    public Var<int> Misses = 0;

    /// <summary>What plays along; anything that moves without end isn't waited for.</summary>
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
