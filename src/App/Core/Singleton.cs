namespace NV;

/// <summary>The one shared instance of a plain service, made on first use; each run has its own.</summary>
public static class Singleton<T> where T : class, new()
{
    static readonly PerRun<T?> _instance = new();

    public static T Instance => _instance.Value ??= new();
}
