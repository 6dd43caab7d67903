namespace NV.Managers;

/// <summary>Follows what a student is doing in an activity, as a stack of states, and for how long.</summary>
public class StudentStateManager : Component
{
    /// <summary>Marks the end of an activity in the log.</summary>
    const float EndMark = 0.1337f;

    static readonly ManagerInstance<StudentStateManager> _instance = new();

    readonly StateStack<ModableStudentState> _studentStateStack = new(new(StudentState.Nil));
    readonly StudentActivity _activityLog = new();

    public event EventHandler<CurrentStudentStateArgs>? OnStudentStateChanged;

    public static StudentStateManager? Instance => _instance.Value;

    public ModableStudentState GetStudentState => _studentStateStack.Top;
    public string CurrentStateAsString => GetStudentState.ToString();

    /// <summary>How many game seconds the student has been in this state.</summary>
    public float TimeInStudentState { get; private set; }

    public StudentActivity GetStudentActivity => _activityLog;

    public void Push(StudentState state, string modifer)
    {
        var previous = GetStudentState;
        _studentStateStack.Push(new(state, modifer));
        Report(previous);
    }

    /// <param name="fireEvent">If false, the time is counted for the state below.</param>
    public StudentState Pop(bool fireEvent)
    {
        var popped = _studentStateStack.Pop();
        if (fireEvent && _studentStateStack.Count > 0) Report(popped);
        return popped.State;
    }

    /// <summary>Leaves the top state, whatever it is.</summary>
    /// <param name="mustBe">Only for the reader of the call: which state should be on top.</param>
    public StudentState PopAndAssert(StudentState mustBe) => Pop(true);

    /// <summary>Ends a state in which the student was for a while, even if another one has begun on top of it.</summary>
    internal void Leave(StudentState state)
    {
        var (top, left) = (GetStudentState, new ModableStudentState(state));
        if (_studentStateStack.Remove(left) && top == left) Report(top);
    }

    public StudentState SwapState(StudentState state, string modifer)
    {
        var previous = GetStudentState;
        var next = new ModableStudentState(state, modifer);
        if (previous == next) return state;
        _studentStateStack.Replace(next);
        Report(previous);
        return previous.State;
    }

    public void UpdateTrackedStudentState(ModableStudentState previous, float timeIn)
    {
        if (timeIn > 0 && previous.State != StudentState.Nil)
            _activityLog.StudentStates.Add(new() { Name = previous.ToString(), Time = timeIn });
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.ActivityComplete += OnActivityComplete;
            hub.OnSceneChange += OnSceneChange;
            hub.OnPause += OnPause;
            hub.OnPauseEnd += OnPauseEnd;
        });
        Push(StudentState.Nil, "");
    }

    protected override void Update() => TimeInStudentState += Clock.Delta;

    void Report(ModableStudentState previous)
    {
        var args = new CurrentStudentStateArgs(previous, GetStudentState, TimeInStudentState);
        UpdateTrackedStudentState(previous, TimeInStudentState);
        OnStudentStateChanged.RaiseEvent(this, args);
        TimeInStudentState = 0;
    }

    void OnSceneChange(object? sender, SceneArgs args)
    {
        _studentStateStack.Clear();
        _activityLog.StudentStates.Clear();
        Push(StudentState.Loading, "");
    }

    void OnPause(object? sender, EventArgs args) => Push(StudentState.Paused, "");

    /// <summary>Ends the pause. Another state may have begun meanwhile, or even a new scene with its own stack.</summary>
    void OnPauseEnd(object? sender, EventArgs args) => Leave(StudentState.Paused);

    void OnActivityComplete(object? sender, EventArgs args)
    {
        Push(StudentState.EndOfActivity, "");
        TimeInStudentState = EndMark;
        SwapState(StudentState.EndOfActivity, "Forced");
    }
}
