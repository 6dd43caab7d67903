namespace NV;

/// <summary>
/// The single instance of a manager component: the first one stays, a second destroys itself, and a destroyed one gives way.
/// </summary>
public sealed class ManagerInstance<T> where T : Component
{
    readonly PerRun<T?> _instance = new();

    public T? Value => _instance.Value.Live;

    /// <summary>Called in the component's <c>Created</c>; false when another one is there and this one has to go.</summary>
    public bool Claim(T component)
    {
        if (Value is { } first && !ReferenceEquals(first, component))
        {
            component.Destroy();
            return false;
        }
        _instance.Value = component;
        return true;
    }
}
