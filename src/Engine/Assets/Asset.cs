namespace NV.Engine;

/// <summary>
/// A picture, sound, text or template that bundles hold and scenes refer to by name: the file's name without its ending.
/// </summary>
public abstract class Asset : EngineObject
{
    public string Name { get; set; } = "";

    /// <summary>
    /// Whether it is a mere name in a scene recipe (<c>_clip = "hello"</c>), which the bundle writer checks and the loader replaces.
    /// </summary>
    internal bool IsReference { get; init; }

    public override string ToString() => IsDestroyed ? "null" : Name;

    /// <summary>Frees what the asset holds; everybody who refers to it sees none from now on.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Release();
    }

    /// <summary>Decodes what would otherwise be decoded when first used; on worker threads.</summary>
    internal virtual void Prepare() { }

    protected virtual void Release() { }
}
