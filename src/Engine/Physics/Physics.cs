using nkast.Aether.Physics2D.Dynamics;

namespace NV.Engine;

/// <summary>Moves all things with weight, in fixed steps, so that a throw ends at the same place on each machine.</summary>
public static class Physics
{
    sealed class State
    {
        public readonly World World = new(new nkast.Aether.Physics2D.Common.Vector2());
        public Weight[] Weights = [];
        public readonly List<(Weight, Weight, float Speed)> Hits = [];
    }

    static readonly PerRun<State?> _state = new();

    /// <summary>Drives things apart: the nearer to the middle, the faster.</summary>
    /// <param name="speed">Units a second, right at the middle.</param>
    public static void Blast(Vector2 middle, float radius, float speed)
    {
        foreach (var weight in TreeOrder.Of<Weight>())
        {
            var way = new Vector2(weight.Object.Position.X, weight.Object.Position.Y) - middle;
            var distance = way.Length();
            if (weight._isFixed || distance >= radius) continue;
            var force = speed * (1 - distance / radius);
            weight.Speed += distance > 0 ? way / distance * force : new(0, force);
            weight.Spin -= way.X / radius * force * 90;
        }
    }

    /// <summary>Notes that two things have begun to touch; they hear of it when the step is over.</summary>
    internal static void Note(Weight a, Weight b)
    {
        if (_state.Value is { } state) state.Hits.Add((a, b, (a.SpeedBefore - b.SpeedBefore).Length()));
    }

    internal static void Step()
    {
        var weights = TreeOrder.Of<Weight>();
        if (_state.Value == null && weights.Length == 0) return;
        var state = _state.Value ??= new();
        if (!ReferenceEquals(weights, state.Weights)) Gather(state, weights);
        if (weights.Length == 0)
        {
            _state.Value = null; // the world would remember the last ones
            return;
        }
        foreach (var weight in weights) weight.BeforeStep();
        state.World.Step(Clock.FixedDelta);
        foreach (var weight in weights) weight.Show(1);
        var hits = state.Hits.ToArray();
        state.Hits.Clear();
        foreach (var (a, b, speed) in hits) Callbacks.Run(() => a.RunHit(b, speed));
    }

    /// <summary>Shows where all things are, after all steps of a frame.</summary>
    internal static void Show()
    {
        if (_state.Value is not { } state) return;
        var part = Clock.PartOfStep;
        foreach (var weight in state.Weights)
            if (weight.IsWorking) weight.Show(part);
    }

    static void Gather(State state, Weight[] weights)
    {
        foreach (var gone in state.Weights.Except(weights)) gone.Leave(state.World);
        foreach (var added in weights.Except(state.Weights)) added.Enter(state.World);
        state.Weights = weights;
    }
}
