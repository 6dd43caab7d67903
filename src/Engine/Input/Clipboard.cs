namespace NV.Engine;

/// <summary>Text that people copy; that of the whole system once the host has connected it.</summary>
public static class Clipboard
{
    sealed class State
    {
        public string Text = "";
        public Func<string>? Read;
        public Action<string>? Write;
    }

    static readonly PerRun<State> _state = new(() => new());

    public static string Text
    {
        get => _state.Value is { Read: { } read } ? read() : _state.Value.Text;
        set
        {
            _state.Value.Text = value;
            _state.Value.Write?.Invoke(value);
        }
    }

    /// <summary>Connects it with the system's. Called by the host that owns a window.</summary>
    public static void Connect(Func<string> read, Action<string> write) => (_state.Value.Read, _state.Value.Write) = (read, write);
}
