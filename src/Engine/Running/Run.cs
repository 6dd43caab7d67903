using System.Collections.Concurrent;
using System.Diagnostics;

namespace NV.Engine;

/// <summary>
/// One run of the program: the home of all its state, and the order of a frame. A thread enters a run before it
/// builds objects; other threads (answers from the net, finalisers) only <see cref="Post"/> work to it.
/// </summary>
public sealed class Run : IDisposable
{
    /// <summary>What a frame consists of, in the order that everything above the engine relies on.</summary>
    static readonly Action[] _steps =
    [
        PointerInput.Dispatch, FixedSteps, Hooks.StartDue, Hooks.Update, Machines.Step, Routines.Step, Tweens.Step, Animated.StepAll,
        Hooks.LateUpdate, Graveyard.Bury, Layout.Settle, Display.Draw,
    ];

    [ThreadStatic] static Run? _current;
    static int _slots;

    readonly ConcurrentQueue<Action> _posted = new();
    readonly Lock _growing = new();
    object?[][] _cells = new object?[8][];
    int _working;
    readonly HashSet<string> _failed = [];

    public Run(RunOptions? options = null)
    {
        Options = options ?? new();
        using (Enter())
        {
            Chance.Seed(Options.Seed);
            Clock.Start(Options.Time);
        }
    }

    /// <summary>The run that this thread has entered.</summary>
    public static Run Current => _current ?? throw new InvalidOperationException("This thread has entered no run.");

    public static bool IsEntered => _current != null;

    public RunOptions Options { get; }

    /// <summary>Set by the application when it wants to end; the host looks at it after each frame.</summary>
    public bool WantsToQuit { get; set; }

    /// <summary>Set by the application when somebody should look at it again; the host brings its window to the front.</summary>
    public bool WantsToBeSeen { get; set; }

    /// <summary>Makes this the run of the calling thread until the result is disposed.</summary>
    public Entered Enter()
    {
        var outer = _current;
        _current = this;
        return new(outer);
    }

    public readonly struct Entered(Run? outer) : IDisposable
    {
        public void Dispose() => _current = outer;
    }

    /// <summary>Runs the action on the main thread at the start of the next frame. May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>Says that a request, load or decode is under way, until the result is disposed: a stepped run waits for it.</summary>
    public IDisposable Work() => new WorkToken(this);

    /// <summary>How long work may take in real time: none takes that long, not even on the busiest machine.</summary>
    internal TimeSpan LongestWork { get; set; } = TimeSpan.FromMinutes(5);

    /// <summary>Waits until nothing is under way on other threads. What never ends is a fault, and not waited for for ever.</summary>
    public void AwaitWork()
    {
        if (Volatile.Read(ref _working) == 0) return;
        var begun = Stopwatch.GetTimestamp();
        for (var wait = new SpinWait(); Volatile.Read(ref _working) > 0; wait.SpinOnce())
            if (Stopwatch.GetElapsedTime(begun) > LongestWork)
                throw new TimeoutException("A request, load or decode doesn't end. A test in which one hangs has to say so.");
    }

    /// <summary>Makes one frame: the news of other threads, then all steps. What fails in one holds up none of the others.</summary>
    public void Frame(double realSeconds)
    {
        using var entered = Enter();
        Clock.Begin(realSeconds);
        AudioMixer.BeginFrame(Clock.RealDelta);
        for (var count = _posted.Count; count > 0 && _posted.TryDequeue(out var work); count--) Callbacks.Run(work);
        foreach (var step in _steps)
            try { step(); }
            catch (Exception exception)
            {
                // once, not with every frame
                if (_failed.Add($"{step.Method.DeclaringType}.{step.Method.Name}: {exception.GetType()}")) Log.Exception(exception);
            }
    }

    static void FixedSteps()
    {
        var steps = Clock.TakeFixedSteps();
        for (var i = 0; i < steps; i++)
        {
            Hooks.FixedUpdate();
            Physics.Step();
            Overlaps.Step();
        }
        Physics.Show();
        if (steps == 0 && Clock.Delta > 0) Overlaps.Step();
    }

    /// <summary>Ends the run: every object gets its last hooks, the newest scene first.</summary>
    public void Dispose()
    {
        using var entered = Enter();
        Scenes.UnloadAll();
        Display.Close();
        AudioMixer.Close();
        Log.Close();
    }

    internal static int NewSlot() => Interlocked.Increment(ref _slots) - 1;

    // Pages never move, so that a reference into one stays good while another thread adds cells.
    internal ref object? Cell(int slot)
    {
        var page = slot >> 6;
        if (page >= _cells.Length || _cells[page] == null) AddPage(page);
        return ref _cells[page][slot & 63];
    }

    void AddPage(int page)
    {
        lock (_growing)
        {
            if (page >= _cells.Length)
            {
                var more = new object?[Math.Max(page + 1, _cells.Length * 2)][];
                _cells.CopyTo(more, 0);
                _cells = more;
            }
            _cells[page] ??= new object?[64];
        }
    }

    sealed class WorkToken : IDisposable
    {
        Run? _run;

        public WorkToken(Run run) => Interlocked.Increment(ref (_run = run)._working);

        public void Dispose()
        {
            if (Interlocked.Exchange(ref _run, null) is { } run) Interlocked.Decrement(ref run._working);
        }
    }
}
