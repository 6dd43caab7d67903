namespace NV.Engine;

enum TouchKind { Enter, Stay, Exit }

/// <summary>Finds which colliders touch and tells their objects.</summary>
static class Overlaps
{
    /// <summary>A longer way within one step is no movement but a new place: what lies between is not touched.</summary>
    const float LongestWay = 2;

    /// <summary>A pair of colliders, whichever comes first.</summary>
    readonly struct Pair(Collider a, Collider b) : IEquatable<Pair>
    {
        public Collider A => a;
        public Collider B => b;
        public bool Equals(Pair other) => (ReferenceEquals(A, other.A) && ReferenceEquals(B, other.B))
            || (ReferenceEquals(A, other.B) && ReferenceEquals(B, other.A));
        public override bool Equals(object? other) => other is Pair pair && Equals(pair);
        public override int GetHashCode() => A.GetHashCode() ^ B.GetHashCode();
    }

    sealed class State
    {
        public Collider[]? Colliders;
        public Body[]? Bodies;
        public Touchable[] All = [], Moving = []; // those that belong to a body
        public HashSet<Pair> Touching = [], Before = [];
        public readonly List<(Pair Pair, TouchKind Kind)> News = [];
        public readonly Outline Way = new();
        public int Step;
    }

    static readonly PerRun<State> _state = new(() => new());

    public static bool AreTouching(Collider a, Collider b) => _state.Value.Touching.Contains(new(a, b));

    public static void Step()
    {
        var state = _state.Value;
        Gather(state);
        state.Step++;
        if (state.Moving.Length == 0 && state.Touching.Count == 0) return;
        foreach (var touchable in state.All) touchable.Measure(state.Step);
        (state.Touching, state.Before) = (state.Before, state.Touching);
        state.Touching.Clear();
        foreach (var a in state.Moving)
            foreach (var b in state.All)
            {
                if (!a.Reach.Overlaps(b.Reach) || !a.CanTouch(b)) continue;
                var pair = new Pair(a.Collider, b.Collider);
                if (a.Touches(b) || (a.Passed(b, LongestWay, state.Way) && !state.Before.Contains(pair))) state.Touching.Add(pair);
            }
        Tell(state);
        state.Before.Clear(); // what has gone stays in no memory
    }

    static void Gather(State state)
    {
        var (colliders, bodies) = (TreeOrder.Of<Collider>(), TreeOrder.Of<Body>());
        if (ReferenceEquals(colliders, state.Colliders) && ReferenceEquals(bodies, state.Bodies)) return;
        (state.Colliders, state.Bodies) = (colliders, bodies);
        state.All = Array.ConvertAll(colliders, static collider => collider.Touchable);
        foreach (var touchable in state.All)
            touchable.Body = bodies.Length == 0 ? null : touchable.Collider.Object.GetAbove<Body>() is { IsOn: true } body ? body : null;
        state.Moving = Array.FindAll(state.All, static touchable => touchable.Body is not null);
    }

    /// <summary>Tells what has changed, first what is over: whoever leaves one thing for another ends up with the new one.</summary>
    static void Tell(State state)
    {
        var news = state.News;
        foreach (var pair in state.Before)
            if (!state.Touching.Contains(pair)) news.Add((pair, TouchKind.Exit));
        foreach (var pair in state.Touching)
            news.Add((pair, state.Before.Contains(pair) ? TouchKind.Stay : TouchKind.Enter));
        foreach (var (pair, kind) in news)
        {
            Tell(pair.A, pair.B, kind);
            Tell(pair.B, pair.A, kind);
        }
        news.Clear();
    }

    /// <summary>Tells the collider's object, and that of the body it belongs to, also what is switched off there.</summary>
    static void Tell(Collider collider, Collider other, TouchKind kind)
    {
        if (kind != TouchKind.Exit && other.IsDestroyed) return;
        Tell(collider.Object, other, kind);
        if (collider.Touchable.Body is { } body && !ReferenceEquals(body.Object, collider.Object)) Tell(body.Object, other, kind);
    }

    static void Tell(SceneObject target, Collider other, TouchKind kind)
    {
        var hook = (HookKinds)((int)HookKinds.TriggerEnter << (int)kind);
        for (var i = 0; i < target.Components.Count && target.IsActiveInScene && !target.IsDestroyed; i++)
        {
            var component = target.Components[i];
            if (component.HasHook(hook)) Callbacks.Call(component, component, (kind, other), static (component, touch) =>
                component.Touch(touch.kind, touch.other));
        }
    }
}
