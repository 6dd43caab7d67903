namespace NV.Common;

/// <summary>
/// Keeps one object of each identifier in a run, the first, and lets objects outlive their scene.
/// </summary>
public class UniqueObject : Component
{
    internal string _guid = "";
    internal bool _dontDestroyOnLoad;

    static readonly PerRun<HashSet<string>> _uniqueSet = new(() => []);

    protected override void Created()
    {
        if (_guid != "" && !_uniqueSet.Value.Add(_guid)) Object.Destroy();
        else if (_dontDestroyOnLoad) Object.KeepAlive();
    }
}
