namespace NV.Rewards.Smoothie;

/// <summary>Has a template of each fruit, and the dots that show its way.</summary>
public class ProjectileManager : Component
{
    static readonly ManagerInstance<ProjectileManager> _instance = new();

    /// <summary>How much smaller the last dot is than the first.</summary>
    const float Shrinking = 0.53f;

    internal FruitProjectile[] projectileOptionsList = [];
    internal int projectileCount = 10;
    internal Catapult catapult = null!;

    /// <summary>The dot that is copied; its first part takes the look of a fruit.</summary>
    internal SceneObject _dot = null!;

    readonly Dictionary<FruitProjectile.FruitType, SceneObject[]> _paths = [];

    public static ProjectileManager? Instance => _instance.Value;

    public FruitProjectile? GetFruitFromList(FruitProjectile.FruitType type) =>
        Array.Find(projectileOptionsList, fruit => fruit.fruitType == type);

    /// <summary>The dots for a fruit: small copies of it, switched off, and always the same ones.</summary>
    public SceneObject[] GetTrajectoryPath(FruitProjectile.FruitType type)
    {
        if (_paths.TryGetValue(type, out var known)) return known;
        var look = GetFruitFromList(type)?.Get<Sprite>()?.Picture;
        return _paths[type] = [.. Enumerable.Range(0, projectileCount).Select(i =>
        {
            var dot = _dot.Copy(_dot.Parent);
            dot.LocalScale *= 1 - Shrinking * i / Math.Max(1, projectileCount - 1);
            dot.Children[^1].Get<Sprite>()!.Picture = look;
            return dot;
        })];
    }

    protected override void Created() => _instance.Claim(this);
}
