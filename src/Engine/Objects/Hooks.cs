namespace NV.Engine;

/// <summary>Calls the hooks of a frame.</summary>
static class Hooks
{
    /// <summary>A first-frame hook that keeps making new objects must not hold up the frame for ever.</summary>
    const int MostRounds = 100;

    static readonly PerRun<bool> _isStartDue = new();

    public static void StartIsDue() => _isStartDue.Value = true;

    /// <summary>First-frame hooks that are due, of all scenes.</summary>
    public static void StartDue()
    {
        ref var isDue = ref _isStartDue.Value;
        for (var round = 0; isDue && round < MostRounds; round++)
        {
            isDue = false;
            foreach (var component in TreeOrder.Of<Component>()) component.Start();
        }
    }

    public static void Update()
    {
        foreach (var component in TreeOrder.With(HookKinds.Update))
        {
            if (!component.IsWorking || !component.IsStarted) continue;
            try { component.RunUpdate(); }
            catch (Exception exception) { Log.Exception(exception, component); }
        }
    }

    public static void FixedUpdate()
    {
        foreach (var component in TreeOrder.With(HookKinds.FixedUpdate))
        {
            if (!component.IsWorking || !component.IsStarted) continue;
            try { component.RunFixedUpdate(); }
            catch (Exception exception) { Log.Exception(exception, component); }
        }
    }

    public static void LateUpdate()
    {
        foreach (var component in TreeOrder.With(HookKinds.LateUpdate))
        {
            if (!component.IsWorking || !component.IsStarted) continue;
            try { component.RunLateUpdate(); }
            catch (Exception exception) { Log.Exception(exception, component); }
        }
    }
}
