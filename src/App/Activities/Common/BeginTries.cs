namespace NV.Activities;

/// <summary>Begins to count tries anew, unless the student was interrupted in the middle of the question.</summary>
public sealed class BeginTries : OneShotAction
{
    [Output] public Var<int> Misses = 0, Attempts = 0;

    protected override void Act() => Misses.Value = Attempts.Value = TrackingManager.Instance.Live?.MissesBefore ?? 0;
}
