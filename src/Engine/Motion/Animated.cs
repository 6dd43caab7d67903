namespace NV.Engine;

/// <summary>Something that moves things by itself, one step a frame.</summary>
public abstract class Animated : Component
{
    private protected abstract void Step();

    /// <summary>Moves all of them on by a frame, unless time stands still.</summary>
    internal static void StepAll()
    {
        if (Clock.Delta <= 0) return;
        foreach (var animated in TreeOrder.Of<Animated>())
        {
            if (!animated.IsWorking) continue;
            try { animated.Step(); }
            catch (Exception exception)
            {
                Log.Exception(exception, animated);
                animated.IsOn = false;
            }
        }
    }
}
