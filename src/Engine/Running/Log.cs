namespace NV.Engine;

/// <summary>The most serious come first, but for exceptions, which are always shown.</summary>
public enum LogKind { Error, Assert, Warning, Info, Exception }

/// <param name="Trace">Where an exception came from; empty for plain lines.</param>
public readonly record struct LogLine(LogKind Kind, string Message, string Trace);

/// <summary>The program's log. Lines are handed to the subscribers on the thread that wrote them, one line at a time.</summary>
public static class Log
{
    static readonly PerRun<Action<LogLine>?> _written = new();
    static readonly PerRun<Lock> _writing = new(static () => new());
    static readonly PerRun<int> _consoleLevel = new();

    /// <summary>Raised for each line. A subscriber may log, too: what it writes does not come back to subscribers.</summary>
    public static event Action<LogLine>? Written
    {
        add => _written.Value += value;
        remove => _written.Value -= value;
    }

    /// <summary>What the console shows: 0 everything, 1 warnings and up, 2 errors and failed checks, 3 errors, 4 exceptions only.</summary>
    public static int ConsoleLevel { get => _consoleLevel.Value; set => _consoleLevel.Value = value; }

    /// <summary>Whether the console shows lines of that kind.</summary>
    public static bool IsOnConsole(LogKind kind) => kind switch
    {
        LogKind.Exception => true, LogKind.Info => ConsoleLevel <= 0, LogKind.Warning => ConsoleLevel <= 1, LogKind.Assert => ConsoleLevel <= 2,
        _ => ConsoleLevel <= 3,
    };

    public static void Info(string message) => Write(new(LogKind.Info, message, ""));
    public static void Warning(string message) => Write(new(LogKind.Warning, message, ""));
    public static void Error(string message) => Write(new(LogKind.Error, message, ""));

    /// <summary>Logs the exception that ended an operation, and only that.</summary>
    public static void Exception(Exception exception, object? owner = null) =>
        Write(new(LogKind.Exception, Describe(owner) + exception.GetType().Name + ": " + exception.Message, exception.StackTrace ?? ""));

    internal static void Close() => _written.Value = null;

    static void Write(LogLine line)
    {
        if (!Run.IsEntered) return;
        var writing = _writing.Value;
        if (writing.IsHeldByCurrentThread) return;
        lock (writing)
        {
            try { _written.Value?.Invoke(line with { Message = Secrets.Mask(line.Message) }); }
            catch (Exception) { /* a broken log must not break what it watches */ }
        }
    }

    static string Describe(object? owner) => owner switch
    {
        null => "",
        MachineAction action => $"{action.GetType().Name} in {action.Machine?.Describe()}: ",
        Component { Object: not null } component => $"{component.GetType().Name} on '{component.Object.Path}': ",
        SceneObject target => $"'{target.Path}': ",
        _ => owner.GetType().Name + ": ",
    };
}
