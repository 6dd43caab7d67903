namespace NV.Managers;

/// <summary>Addresses that reach the application while it runs: a sign-in page's answer, or a second start.</summary>
public static class DeepLinks
{
    static readonly PerRun<Action<string>?> _activated = new();

    public static event Action<string>? Activated
    {
        add => _activated.Value += value;
        remove => _activated.Value -= value;
    }

    public static void Open(string link) => Callbacks.Run(_activated.Value, link);
}
