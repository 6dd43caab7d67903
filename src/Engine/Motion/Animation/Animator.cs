namespace NV.Engine;

/// <summary>
/// Moves things by keys. One state plays at a time, from the first one on; triggers, other parameters and the ends of clips lead to
/// the next. What a state has no keys for is at rest: as it was before the animator first moved anything.
/// </summary>
/// <remarks>Switched off it stands still, and goes on later; when its object has been away, it begins anew.</remarks>
public sealed class Animator : Animated
{
    internal List<AnimatorParameter> _parameters = [];
    internal List<AnimationState> _states = [];
    internal List<When> _always = [];

    AnimationState? _state;
    float _time, _called, _blend;
    bool _isBound, _isStill;

    public IReadOnlyList<AnimatorParameter> Parameters { get => _parameters; set => _parameters = [.. value]; }

    /// <summary>The first one is entered first.</summary>
    public IReadOnlyList<AnimationState> States { get => _states; set => _states = [.. value]; }

    /// <summary>Ways to other states that hold in every state. A state's own ways are tried first.</summary>
    public IReadOnlyList<When> Always { get => _always; set => _always = [.. value]; }

    public IEnumerable<AnimationClip> Clips => _states.Select(state => state.Clip).OfType<AnimationClip>().Distinct();

    public AnimationState? State => _state ?? (_states.Count > 0 ? _states[0] : null);
    public string StateName => State?.Name ?? "";

    /// <summary>Whether the present clip has ended, or repeats without end.</summary>
    public bool IsAtRest => State is not { Clip: { IsLooping: false } } state || IsOver(state);

    public bool Has(string parameter) => _parameters.Exists(known => known.Name == parameter);

    public bool GetBool(string parameter) => GetFloat(parameter) != 0;
    public int GetInt(string parameter) => (int)GetFloat(parameter);
    public float GetFloat(string parameter) => Find(parameter)?.Value ?? 0;

    public void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);
    public void SetInt(string parameter, int value) => SetFloat(parameter, value);

    public void SetFloat(string parameter, float value)
    {
        if (Find(parameter) is { } found) found.Value = value;
        else Log.Warning($"The animator of '{Object.Path}' has no parameter '{parameter}'.");
    }

    /// <summary>The trigger stays set until it has led to another state.</summary>
    public void SetTrigger(string parameter) => SetFloat(parameter, 1);

    /// <summary>Jumps to a state, or within the present one if the name is empty.</summary>
    /// <param name="part">Where in its clip: 0 is the start, 1 the end.</param>
    public void Play(string state, float part = 0)
    {
        if ((state == "" ? State : Named(state)) is not { } next)
        {
            Log.Warning($"The animator of '{Object.Path}' has no state '{state}'.");
            return;
        }
        Bind();
        Enter(next);
        if (part > 0) _time = _called = part * next.Length;
    }

    /// <summary>Sets everything back to how it began: parameters, state, and all that it has moved.</summary>
    public void Rebind()
    {
        Bind();
        foreach (var parameter in _parameters) parameter.Reset();
        foreach (var clip in Clips) clip.Rest(1);
        _state = null;
    }

    /// <summary>Shows things as they are at a time of a clip, also when the animator is off.</summary>
    public void Sample(AnimationClip clip, float time)
    {
        Bind();
        clip.Show(time, 1);
    }

    protected override void SwitchedOff()
    {
        if (!Object.IsActiveInScene) Rebind();
    }

    private protected override void Step()
    {
        if (_state == null)
        {
            if (_states.Count == 0) return;
            Bind();
            Enter(_states[0]);
        }
        else
        {
            Advance(_state);
            if (!IsWorking || _state == null) return; // a call has ended it
            if (Next(_state) is { } next) Enter(next);
        }
        if (!_isStill) Show(_state!);
    }

    void Advance(AnimationState state)
    {
        foreach (var behaviour in state._behaviours) behaviour.Updated(this);
        if (_isStill || state.Clip is not { } clip) return;
        var (called, end) = (_called, clip.Seconds);
        var time = _time + Clock.Delta * state.Speed;
        var isRound = clip.IsLooping && end > 0 && time >= end;
        _time = _called = isRound ? time % end : Math.Min(time, end);
        clip.Call(this, called, isRound ? end : _time);
        if (isRound) clip.Call(this, -1, _time);
    }

    AnimationState? Next(AnimationState state) => Next(state._ways, state) ?? Next(_always, state);

    AnimationState? Next(List<When> ways, AnimationState state)
    {
        foreach (var way in ways)
        {
            var parameter = way.Parameter == "" ? null : Find(way.Parameter);
            if (parameter == null ? way.Parameter != "" || !IsOver(state) : !way.Holds(parameter.Value)) continue;
            if (parameter?.Kind == ParameterKind.Trigger) parameter.Value = 0;
            return Named(way.Target);
        }
        return null;
    }

    void Enter(AnimationState state)
    {
        (_state, _time, _called, _blend, _isStill) = (state, 0, -1, state.Blend, false);
        foreach (var behaviour in state._behaviours) behaviour.Entered(this);
    }

    void Show(AnimationState state)
    {
        var part = 1f;
        if (_blend >= 0)
        {
            part = _blend > Clock.Delta ? Clock.Delta / _blend : 1;
            _blend = part < 1 ? _blend - Clock.Delta : -1;
            foreach (var other in _states)
                if (other.Clip != state.Clip) other.Clip?.Rest(part, except: state.Clip);
        }
        state.Clip?.Show(_time, part);
        _isStill = part == 1 && IsOver(state);
    }

    /// <summary>Whether nothing of the state is left to play.</summary>
    bool IsOver(AnimationState state) => state.Clip is not { } clip || (!clip.IsLooping && _time >= clip.Seconds);

    /// <summary>Notes how all things are at rest. This has to happen before the first of them moves.</summary>
    void Bind()
    {
        if (_isBound) return;
        _isBound = true;
        foreach (var clip in Clips) clip.Bind();
    }

    AnimationState? Named(string state) => _states.Find(known => known.Name == state);

    AnimatorParameter? Find(string parameter)
    {
        foreach (var known in _parameters)
            if (known.Name == parameter) return known;
        return null;
    }
}
