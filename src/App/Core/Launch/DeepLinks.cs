namespace NV.Managers;

/// <summary>
/// Addresses that reach the running application, from a sign-in page or a second start. One that comes before anybody listens is kept for
/// the first listener.
/// </summary>
public static class DeepLinks
{
    static readonly PerRun<Action<string>?> _activated = new();
    static readonly PerRun<string?> _early = new();

    public static event Action<string>? Activated
    {
        add
        {
            _activated.Value += value;
            if (_early.Value is not { } link) return;
            _early.Value = null;
            Open(link);
        }
        remove => _activated.Value -= value;
    }

    public static void Open(string link)
    {
        if (_activated.Value == null) _early.Value = link;
        else Callbacks.Run(_activated.Value, link);
    }
}
