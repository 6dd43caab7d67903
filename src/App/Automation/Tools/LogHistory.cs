using System.Collections.Concurrent;

namespace NV.DebugTools;

/// <summary>
/// Keeps the newest lines of the log from the start of the run, for whoever opens the developers' console. That is all it costs until
/// then.
/// </summary>
public class LogHistory : Component
{
    static readonly ManagerInstance<LogHistory> _instance = new();

    internal int MAX_LOG_ENTRIES = 10_000;

    readonly ConcurrentQueue<LogLine> _written = new();
    readonly List<string> _prefixes = [];
    RingBuffer<DevConsole.LogEntry> _logEntries = null!;

    /// <summary>Raised when a line has come. Its entry may have held the oldest one until now.</summary>
    public event Action<DevConsole.LogEntry>? Added;

    public static LogHistory? Instance => _instance.Value;

    /// <summary>All lines, the oldest first.</summary>
    public RingBuffer<DevConsole.LogEntry> Entries => _logEntries;

    /// <summary>The tags of all lines, also of those that are gone, in the order in which they first came.</summary>
    public IReadOnlyList<string> Prefixes => _prefixes;

    /// <summary>The mark in double braces by which lines belong together: "{{SCORING}}".</summary>
    public static string? GetLogPrefix(string logString)
    {
        int start = logString.IndexOf("{{", StringComparison.Ordinal), end = logString.IndexOf("}}", StringComparison.Ordinal);
        return start >= 0 && end >= start ? logString[start..(end + 2)] : null;
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        _logEntries = new(MAX_LOG_ENTRIES);
        Log.Written += _written.Enqueue; // on any thread
    }

    protected override void Update()
    {
        while (_written.TryDequeue(out var line)) HandleLog(line);
    }

    protected override void Destroyed() => Log.Written -= _written.Enqueue;

    void HandleLog(LogLine line)
    {
        var entry = _logEntries.AdvanceAndGet(out var newest) ?? new();
        (entry.LogString, entry.StackTrace, entry.Type, entry.OpenHeight) = (line.Message, line.Trace, line.Kind, 0);
        (entry.Time, entry.Prefix, entry.IsAnswered) = (Clock.Wall.GetLocalNow(), GetLogPrefix(line.Message), false);
        if (entry.Prefix is { } prefix && !_prefixes.Contains(prefix)) _prefixes.Add(prefix);
        _logEntries.Set(newest, entry);
        Added?.Invoke(entry);
    }
}
