namespace NV.Input;

/// <summary>Copies of an object that are used again. Switch one off to give it back.</summary>
public class ObjectPool : Component
{
    internal SceneObject _templateObject;

    /// <summary>How many are made in advance.</summary>
    internal int _minCopies = 5;

    readonly List<SceneObject> _pool = [];

    /// <summary>The first one that is free, or a new one, switched on.</summary>
    public SceneObject GetObject()
    {
        var copy = _pool.Find(static copy => copy is { IsDestroyed: false, IsActive: false }) ?? AddToPool();
        copy.IsActive = true;
        return copy;
    }

    /// <summary>A new copy, switched off.</summary>
    public SceneObject AddToPool()
    {
        var copy = _templateObject.Copy();
        (copy.LocalPosition, copy.LocalRotation, copy.IsActive) = (Vector3.Zero, Quaternion.Identity, false);
        copy.MoveTo(Object);
        _pool.Add(copy);
        return copy;
    }

    public void DisableObjectsInPool()
    {
        foreach (var copy in _pool) copy.IsActive = false;
    }

    protected override void Created()
    {
        for (var i = 0; i < _minCopies; i++) AddToPool();
    }
}
