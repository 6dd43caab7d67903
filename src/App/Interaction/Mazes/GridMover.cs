using NVEAutomation;

namespace NV.Input;

/// <summary>
/// Walks somebody through a maze, a cell at a time. The machine on the same object turns keys into steps, and hears "IsOverCollectable"
/// after each of them.
/// </summary>
public class GridMover : Component, IAutomatable
{
    static readonly (ArrowDirections Name, Vector2 Way, string Key)[] InputMap =
    [
        (ArrowDirections.Right, new(1, 0), "d"), (ArrowDirections.Up, new(0, 1), "w"), (ArrowDirections.Left, new(-1, 0), "a"),
        (ArrowDirections.Down, new(0, -1), "s"),
    ];

    /// <summary>The one who is moved, and what is squashed meanwhile.</summary>
    public SceneObject? MovingObject, AnimatingObject;

    /// <summary>The circle that touches what is to be collected; its radius is how far it stays from walls.</summary>
    public CircleCollider? MoverCollider;

    /// <summary>The size of a cell.</summary>
    public Vector2 StepSize = Vector2.One;
    public float TweenTime = 0.25f;
    public Ease EaseType = Ease.InBack;

    /// <summary>The layers of the walls.</summary>
    public int CollisionLayers;
    public bool FlinchOnWallHit = true, Animate = true;

    /// <summary>The things that are to be found.</summary>
    public SceneObject?[] Collectables = [];

    /// <summary>How many columns and rows there are.</summary>
    internal int _columns = 8, _rows = 6;

    /// <summary>An object in the middle of the lowest cell on the left.</summary>
    public SceneObject BottomLeftOrigin;

    StateMachine? _fsm;
    Vector3 _originalScale;
    ArrowDirections[,]? _cells;
    readonly HashSet<(int X, int Y)> _avoided = [];
    Tween? _step;

    /// <summary>What the mover touched when it was last looked at.</summary>
    public SceneObject? CollidedWith { get; private set; }

    /// <summary>Takes a step. Does nothing if a wall is in the way, or if the step before leads to something that is to be found.</summary>
    public bool Move(Vector2 direction)
    {
        if (direction.Length() <= 1e-5f) return false;
        direction = Vector2.Normalize(direction);
        var isOnItsWay = _step is { IsDone: false };
        Tweens.Finish(MovingObject!); // the next step begins in the middle of a cell, however soon it comes
        if (isOnItsWay && IsOverCollectable()) return false;
        var (from, length) = (MovingObject!.Position, (direction * StepSize).Length());
        if (Rays.Cast(new Vector2(from.X, from.Y), direction, length, CollisionLayers) is not { } wall)
        {
            MoveToNewLocation(from + new Vector3(direction * length, 0), TweenTime);
            return true;
        }
        if (!FlinchOnWallHit) return false;
        Vector2 start = new(from.X, from.Y), hit = new(wall.Point.X, wall.Point.Y), target = hit - direction * MoverCollider!.Radius;
        if (Vector2.Dot(hit - start, target - start) <= 0) target = (hit + start) / 2;
        BlockedMove(new(target, from.Z), TweenTime);
        return false;
    }

    /// <summary>Whether the mover touches something that is to be found.</summary>
    public bool IsOverCollectable()
    {
        foreach (var thing in Collectables)
        {
            if (thing.Live?.GetBelow<Collider>() is not { } collider || !MoverCollider!.Overlaps(collider)) continue;
            CollidedWith = thing;
            return true;
        }
        return false;
    }

    /// <summary>Finds out where walls are.</summary>
    public void MapArea()
    {
        _cells = new ArrowDirections[_columns, _rows];
        for (var x = 0; x < _columns; x++)
            for (var y = 0; y < _rows; y++)
                foreach (var (name, way, _) in InputMap)
                    if (Rays.Cast(GridToWorld(x, y), way, (way * StepSize).Length(), CollisionLayers) == null) _cells[x, y] |= name;
    }

    /// <summary>Looks for the ways anew, since the walls have changed.</summary>
    public void ResetAutomation() => _cells = null;

    /// <summary>Leads ways around the cells of these things, unless they begin or end there.</summary>
    public void Avoid(IEnumerable<SceneObject> things)
    {
        _avoided.Clear();
        _avoided.UnionWith(things.Select(thing => WorldToGrid(thing.Position)));
    }

    /// <summary>The cell of a place; (−1, −1) outside of the maze.</summary>
    public (int X, int Y) WorldToGrid(Vector3 location)
    {
        var from = GridToWorld(0, 0) - StepSize / 2;
        var (x, y) = ((int)MathF.Floor((location.X - from.X) / StepSize.X), (int)MathF.Floor((location.Y - from.Y) / StepSize.Y));
        return x < 0 || y < 0 || x >= _columns || y >= _rows ? (-1, -1) : (x, y);
    }

    /// <summary>The steps of a shortest way; null if there is none.</summary>
    public Queue<Vector2>? FindPath((int X, int Y) start, (int X, int Y) goal)
    {
        if (start == goal) return [];
        if (_cells == null)
        {
            Log.Warning("Must setup grid first!");
            return null;
        }
        // All steps cost the same: whoever spreads evenly from the goal has the shortest way from everywhere.
        Dictionary<(int X, int Y), Vector2> toGoal = new() { [goal] = default };
        Queue<(int X, int Y)> edge = new([goal]);
        while (edge.TryDequeue(out var cell) && cell != start)
            foreach (var (name, way, _) in InputMap)
            {
                (int X, int Y) before = (cell.X - (int)way.X, cell.Y - (int)way.Y);
                if (before.X < 0 || before.Y < 0 || before.X >= _columns || before.Y >= _rows || (_cells[before.X, before.Y] & name) == 0
                    || !toGoal.TryAdd(before, way))
                    continue;
                if (!_avoided.Contains(before)) edge.Enqueue(before);
            }
        if (!toGoal.ContainsKey(start)) return null;
        var path = new Queue<Vector2>();
        for (var cell = start; cell != goal;)
        {
            var way = toGoal[cell];
            path.Enqueue(way);
            cell = (cell.X + (int)way.X, cell.Y + (int)way.Y);
        }
        return path;
    }

    /// <summary>Takes one step to something that is right, or wrong, by the key for it.</summary>
    public void Automate(bool useCorrect)
    {
        if (_cells == null) MapArea();
        var things = Collectables.OfType<SceneObject>().Where(thing => !thing.IsDestroyed).ToList();
        var target = (useCorrect ? things.Find(CorrectAnswer.IsRight) : null) ?? things.Find(thing => !CorrectAnswer.IsRight(thing))
            ?? things.FirstOrDefault();
        if (target == null)
        {
            Log.Warning("No target object found. Will not automate maze.");
            return;
        }
        Log.Info(CorrectAnswer.IsRight(target) ? "Stepping towards Correct" : "Stepping towards incorrect");
        if (IsOverCollectable()) return;
        var (from, to) = (WorldToGrid(AnimatingObject!.Position), WorldToGrid(target.Position));
        if (from.X < 0 || to.X < 0 || FindPath(from, to) is not { Count: > 0 } path) return;
        var step = path.Peek();
        KeyboardInputManager.Instance.Live?.SendKeyPressedEvent(Array.Find(InputMap, entry => entry.Way == step).Key);
        AutomationManager.Instance.Live?.ForceWaitFor(TweenTime * 1.5f);
        Start(GoOn());
    }

    protected override void Created()
    {
        MovingObject = MovingObject.Live ?? Object.Children.FirstOrDefault() ?? Object;
        AnimatingObject = AnimatingObject.Live ?? Object;
        MoverCollider = MoverCollider.Live ?? AnimatingObject.Get<CircleCollider>();
        (_originalScale, _fsm) = (AnimatingObject.LocalScale, Get<StateMachine>());
    }

    protected void MoveToNewLocation(Vector3 location, float time)
    {
        _step = Tween.Move(MovingObject!, location, time).Ease(EaseType).Then(() => _fsm.Live?.SendKept("IsOverCollectable"));
        if (Animate) Squash(time);
    }

    /// <summary>Runs against a wall, and back.</summary>
    protected void BlockedMove(Vector3 location, float time)
    {
        var back = MovingObject!.Position;
        _ = new Sequence
        {
            { 0, Tween.Move(MovingObject, location, 0.66f * time).Ease(Ease.InBack) },
            { 0.66f * time, Tween.Move(MovingObject, back, 0.33f * time).Ease(Ease.InBack) },
        };
        Squash(time);
    }

    IEnumerator<Wait> GoOn()
    {
        yield return Wait.Frame;
        AutomationManager.Instance.Live?.Track(this, false);
    }

    void Squash(float time)
    {
        var (target, rest, part) = (AnimatingObject!, _originalScale, 0.33f * time);
        _ = new Sequence
        {
            { 0, Tween.Scale(target, Axis.Y, 0.75f * rest.Y, part).Ease(Ease.InOutSine) },
            { 0, Tween.Scale(target, Axis.X, 1.25f * rest.X, part).Ease(Ease.InOutSine) },
            { 0.66f * time, Tween.Scale(target, Axis.Y, rest.Y, part).Ease(Ease.InOutSine) },
            { 0.66f * time, Tween.Scale(target, Axis.X, rest.X, part).Ease(Ease.InOutSine) },
        };
    }

    /// <summary>The middle of a cell.</summary>
    internal Vector2 PlaceOf((int X, int Y) cell) => GridToWorld(cell.X, cell.Y);

    Vector2 GridToWorld(int x, int y)
    {
        var origin = BottomLeftOrigin.Position;
        return new Vector2(origin.X, origin.Y) + new Vector2(x, y) * StepSize;
    }
}
