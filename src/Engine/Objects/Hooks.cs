namespace NV.Engine;

/// <summary>Calls the hooks of a frame.</summary>
static class Hooks
{
    /// <summary>
    /// The most rounds of first-frame hooks in one frame. A hook that always makes new objects would otherwise never end.
    /// </summary>
    const int MostRounds = 100;

    struct State
    {
        public bool IsStartDue;
        public int Starting, Waking;
    }

    static readonly PerRun<State> _state = new();

    /// <summary>Whether a tree wakes: some of its components may not have been created yet.</summary>
    public static bool IsWaking => _state.Value.Waking > 0;

    public static void BeginWaking() => _state.Value.Waking++;
    public static void EndWaking() => _state.Value.Waking--;
    public static void StartIsDue() => _state.Value.IsStartDue = true;

    /// <summary>First-frame hooks that are due, of all scenes; called from inside one of them, also those after it.</summary>
    public static void StartDue()
    {
        ref var state = ref _state.Value;
        if (!state.IsStartDue && state.Starting == 0) return;
        state.Starting++;
        var rounds = 0;
        do
        {
            state.IsStartDue = false;
            foreach (var component in TreeOrder.Of<Component>()) component.Start();
        }
        while (state.IsStartDue && ++rounds < MostRounds);
        state.Starting--;
    }

    public static void Update() => Call(HookKinds.Update, static component => component.RunUpdate());
    public static void FixedUpdate() => Call(HookKinds.FixedUpdate, static component => component.RunFixedUpdate());
    public static void LateUpdate() => Call(HookKinds.LateUpdate, static component => component.RunLateUpdate());

    static void Call(HookKinds kind, Action<Component> hook)
    {
        foreach (var component in TreeOrder.With(kind))
            if (component.IsWorking && component.IsStarted) component.Call(kind, hook);
    }
}
