namespace NV;

/// <summary>The one shared instance of a plain service, made on first use; each run has its own.</summary>
public static class Singleton<T> where T : class, new()
{
    static readonly PerRun<T?> _instance = new();
    static readonly Lock _making = new();

    public static T Instance
    {
        get
        {
            if (_instance.Value is { } known) return known;
            lock (_making) return _instance.Value ??= new(); // scenes are built on other threads, and their scripts ask, too
        }
    }
}
