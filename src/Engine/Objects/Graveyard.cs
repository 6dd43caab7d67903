/*
 * Puts off the last hooks of what is destroyed: Bury first destroys the objects whose time has
 * come, then ends all that waits, round by round, until the hooks add nothing more.
 */
namespace NV.Engine;

/// <summary>Destroyed objects and components that wait for their last hooks at the end of the frame.</summary>
static class Graveyard
{
    sealed class State
    {
        public List<EngineObject> Waiting = [];
        public readonly List<(SceneObject Target, double Time)> Later = [];
    }

    static readonly PerRun<State> _state = new(() => new());

    public static void Add(EngineObject target) => _state.Value.Waiting.Add(target);

    public static void Add(SceneObject target, float seconds) => _state.Value.Later.Add((target, Clock.Now + seconds));

    public static void Bury()
    {
        var state = _state.Value;
        for (var i = 0; i < state.Later.Count; i++)
        {
            if (state.Later[i].Time > Clock.Now) continue;
            state.Later[i].Target.Destroy();
            // The next entry moves into this slot, so the index steps back.
            state.Later.RemoveAt(i--);
        }
        while (state.Waiting.Count > 0) // last hooks may destroy more
        {
            var waiting = state.Waiting;
            // Hooks that destroy more add to this new list, because changing the one being
            // enumerated would throw.
            state.Waiting = [];
            foreach (var target in waiting) End(target);
        }
    }

    public static void Bury(SceneObject target)
    {
        // Taking it off the list keeps the other Bury from ending it again.
        if (_state.Value.Waiting.Remove(target)) target.End();
    }

    static void End(EngineObject target)
    {
        if (target is SceneObject tree) tree.End();
        else ((Component)target).End();
    }
}
