namespace NV.Engine;

/// <summary>
/// What the engine creates and destroys. From the moment it is destroyed, <c>==</c> takes it for null;
/// <c>?.</c>, <c>??</c> and <c>is null</c> still see the old object, so reach it through <see cref="Life.extension{T}(T).Live"/>.
/// </summary>
public abstract class EngineObject
{
    /// <summary>Whether it was destroyed: true at once, even while the object's own last hooks still run.</summary>
    public bool IsDestroyed { get; private protected set; }

    public static bool operator ==(EngineObject? a, EngineObject? b) => ReferenceEquals(a, b) || (IsNone(a) && IsNone(b));
    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Compares references, so that sets and maps still find an object that is destroyed.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);
    public sealed override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    static bool IsNone(EngineObject? target) => target is null || target.IsDestroyed;
}
