namespace NV.Actions.Engine;

/// <summary>Finds the edges of an object in the world.</summary>
public class GetObjectBounds : TargetAction
{
    public BoundsRefernce BoundsReference;
    public Var<bool> IncludeChildBounds = false;
    [Output] public Var<Vector3>? Max, Min;
    [Output] public Var<float>? MaxX, MaxY, MaxZ, MinX, MinY, MinZ, ExtentsX, ExtentsY;

    public enum BoundsRefernce { COLLIDER, COLLIDER2D, RENDERER }

    protected override void Act(SceneObject? target)
    {
        if (target == null)
        {
            Log.Error("GameObject is null");
            return;
        }
        var isSeen = BoundsReference == BoundsRefernce.RENDERER;
        if (target.BoundsOf(isSeen) is not { } bounds)
        {
            var kind = isSeen ? "Renderer" : BoundsReference == BoundsRefernce.COLLIDER ? "Collider" : "Collider2D";
            Log.Error($"GameObject does not contain a {kind} component.");
            return;
        }
        if (IncludeChildBounds.Value) bounds = target.BoundsWithin(isSeen, withOwn: true) ?? bounds;
        var (min, max) = (bounds.Min, bounds.Max);
        Max?.Value = max;
        Min?.Value = min;
        MaxX?.Value = max.X;
        MaxY?.Value = max.Y;
        MaxZ?.Value = max.Z;
        MinX?.Value = min.X;
        MinY?.Value = min.Y;
        MinZ?.Value = min.Z;
        ExtentsX?.Value = bounds.Size.X / 2;
        ExtentsY?.Value = bounds.Size.Y / 2;
    }
}

/// <summary>Scales an object until all that it holds fits onto another.</summary>
public class ScaleObjectToFitWithinBounds : OneShotAction
{
    const float LeastSize = 0.01f;

    public Var<SceneObject?>? ObjectToScale;
    public BoundsReference BoundsToBaseFitOn = BoundsReference.RENDERER;

    /// <summary>Whether what a mask leaves of it is its size.</summary>
    public Var<bool> OverrideWithMaskBounds = false;
    public Var<SceneObject?>? Target;
    public BoundsReference BoundsToFitInto = BoundsReference.RENDERER;
    public Var<float> Padding = 0.1f;
    public Var<bool> CenterOnTarget = false, ScaleUpToFit = false, MaintainAspectRatio = true;

    /// <summary>Whether its own picture or collider doesn't count.</summary>
    public Var<bool> OnlySizeForChildren = true;

    public enum BoundsReference { RENDERER, COLLIDER, COLLIDER2D }

    protected override void Act()
    {
        if (GivenOrOwn(ObjectToScale) is not { } thing || Given(Target) is not { } target) return;
        if (SizeOf(thing) is not { } bounds) return;
        if (target.BoundsOf(BoundsToFitInto == BoundsReference.RENDERER) is not { } room)
        {
            Log.Warning($"Component type: {BoundsToFitInto} not found on target object: {target.Name}. Fit canot be attempted.");
            return;
        }
        float x = Factor(room.Size.X, bounds.Size.X), y = Factor(room.Size.Y, bounds.Size.Y);
        if (MaintainAspectRatio.Value) x = y = MathF.Min(x, y);
        thing.LocalScale *= new Vector3(x, y, 1);
        if (CenterOnTarget.Value && SizeOf(thing) is { } scaled) thing.Position += (room.Center - scaled.Center) with { Z = 0 };
    }

    float Factor(float room, float size)
    {
        if (size <= 0) return 1; // there is nothing to be seen of it
        var factor = MathF.Max(room - Padding.Value, LeastSize) / size;
        return ScaleUpToFit.Value ? factor : MathF.Min(factor, 1);
    }

    Bounds? SizeOf(SceneObject thing)
    {
        if (OverrideWithMaskBounds.Value && thing.Get<SpriteMask>() is { IsWorking: true } mask) return mask.Bounds;
        var bounds = thing.BoundsWithin(BoundsToBaseFitOn == BoundsReference.RENDERER, withOwn: !OnlySizeForChildren.Value);
        if (bounds == null)
            Log.Warning($"Component type: {BoundsToBaseFitOn} not found on object: {thing.Name}. Fit cannot be attempted.");
        return bounds;
    }
}

static class ObjectBounds
{
    extension(SceneObject target)
    {
        /// <summary>What its own picture covers, or else its own collider.</summary>
        public Bounds? BoundsOf(bool isSeen) => isSeen ? target.Get<Visual>()?.Bounds : target.Get<Collider>()?.Bounds;

        /// <summary>The box around all that is on or below it.</summary>
        public Bounds? BoundsWithin(bool isSeen, bool withOwn)
        {
            IEnumerable<Component> parts = isSeen ? target.GetAllBelow<Visual>() : target.GetAllBelow<Collider>();
            var all = parts.Where(part => withOwn || part.Object != target).Select(part => part is Visual seen ? seen.Bounds
                : ((Collider)part).Bounds).ToList();
            return all.Count == 0 ? null : all.Aggregate((one, other) =>
                Bounds.FromCorners(Vector3.Min(one.Min, other.Min), Vector3.Max(one.Max, other.Max)));
        }
    }
}
