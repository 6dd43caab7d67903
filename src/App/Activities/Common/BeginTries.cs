namespace NV.Activities;

/// <summary>Nothing has been tried yet at a question, unless the student was interrupted in the middle of it.</summary>
public sealed class BeginTries : OneShotAction
{
    [Output] public Var<int> Misses = 0, Attempts = 0;

    protected override void Act() => Misses.Value = Attempts.Value = TrackingManager.Instance.Live?.MissesBefore ?? 0;
}
