namespace NV.Engine;

/// <summary>
/// Marks an object that moves among others: its colliders, and those below it without a body of their own, notice whatever
/// they touch, and what they touch notices them. Scripts, tweens and pointers move it; off, it touches nothing.
/// </summary>
public sealed class Body : Component
{
    internal int _mask = Layers.All;

    /// <summary>The layers of what it can touch: see <see cref="Layers.Mask"/>.</summary>
    public int Mask { get => _mask; set => _mask = value; }
}
