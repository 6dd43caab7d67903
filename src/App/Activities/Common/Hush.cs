namespace NV.Activities;

/// <summary>Waits until nobody has said anything for a moment: there are gaps between a question, its word and its answers.</summary>
public sealed class Hush : MachineAction
{
    const float Moment = 0.5f;

    float _quiet;

    protected override void Enter() => _quiet = 0;

    protected override void Update()
    {
        _quiet = AudioManager.IsListenedTo ? 0 : _quiet + Clock.Delta;
        if (_quiet >= Moment) Finish();
    }
}
