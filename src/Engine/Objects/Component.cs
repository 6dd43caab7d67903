namespace NV.Engine;

/// <summary>
/// What makes an object look or do something. Non-private fields are what a scene stores; run-time state is private.
/// </summary>
public abstract class Component : EngineObject
{
    internal bool _isOn = true;

    readonly HookKinds _hooks;
    bool _isCreated, _isAwake, _isSwitchedOn;

    protected Component() => _hooks = HookTable.Of(this);

    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The component's own switch. Off on an active object it only misses its updates; a machine stops.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            _isOn = value;
            if (Object is { IsActiveInScene: true }) TreeOrder.Changed();
            RefreshSwitch();
        }
    }

    /// <summary>On, on an object that is active in its scene.</summary>
    public bool IsWorking => _isOn && !IsDestroyed && Object is { IsActiveInScene: true };

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>
    /// Runs a routine that this component owns: to its first wait inside the call, then on until it ends, is stopped, or
    /// the object is switched off or destroyed.
    /// </summary>
    public Routine Start(IEnumerator<Wait> steps) => Routines.Start(this, steps);

    /// <summary>Takes the component off its object; its last hooks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        if (Object is null) return;
        Object.Remove(this);
        if (_isCreated) Graveyard.Add(this);
    }

    /// <summary>Once, when the object is first active. Relies only on its own object.</summary>
    protected virtual void Created() { }

    /// <summary>Whenever component and object are both on, inside the call that made them so.</summary>
    protected virtual void SwitchedOn() { }

    /// <summary>Once, before the first update.</summary>
    protected virtual void Started() { }

    /// <summary>Every frame.</summary>
    protected virtual void Update() { }

    /// <summary>Every 0.02 s of game time.</summary>
    protected virtual void FixedUpdate() { }

    /// <summary>Every frame, after all updates, machines, routines and tweens.</summary>
    protected virtual void LateUpdate() { }

    protected virtual void SwitchedOff() { }

    /// <summary>Once, last of all.</summary>
    protected virtual void Destroyed() { }

    /// <summary>Another collider began to touch one of this object's, or of one below it without a body of its own.</summary>
    protected virtual void TriggerEnter(Collider other) { }

    /// <summary>In every step while they touch.</summary>
    protected virtual void TriggerStay(Collider other) { }

    protected virtual void TriggerExit(Collider other) { }

    /// <summary>After the fields of a loaded or copied tree are set, before any hook.</summary>
    internal virtual void Filled() { }

    internal bool IsStarted { get; private set; }

    /// <summary>In the order of <see cref="HookKinds"/>.</summary>
    internal Delegate[] AllHooks =>
        [Created, SwitchedOn, Started, Update, FixedUpdate, LateUpdate, SwitchedOff, Destroyed, TriggerEnter, TriggerStay, TriggerExit];

    internal bool HasHook(HookKinds kind) => (_hooks & kind) != 0;

    internal void Create()
    {
        if (_isCreated || IsDestroyed) return;
        _isCreated = true;
        Call(HookKinds.Created, static component => component.Created());
    }

    /// <summary>After everything that wakes together has been created: from now on the switches count.</summary>
    internal void Wake()
    {
        _isAwake = _isCreated;
        RefreshSwitch();
    }

    /// <summary>Calls the hook if the switches no longer agree with what the component last heard.</summary>
    internal void RefreshSwitch()
    {
        if (!_isAwake || IsDestroyed) return;
        var isOn = _isOn && Object.IsActiveInScene;
        if (isOn && !_isSwitchedOn)
        {
            _isSwitchedOn = true;
            if (!IsStarted) Hooks.StartIsDue();
            Call(HookKinds.SwitchedOn, static component => component.SwitchedOn());
        }
        else if (!isOn) SwitchOff();
        if (!Object.IsActiveInScene) Routines.StopAll(this);
    }

    internal void Start()
    {
        if (IsStarted || !_isSwitchedOn || IsDestroyed) return;
        IsStarted = true;
        Call(HookKinds.Started, static component => component.Started());
    }

    internal void RunUpdate() => Update();
    internal void RunFixedUpdate() => FixedUpdate();
    internal void RunLateUpdate() => LateUpdate();
    internal void Touch(TouchKind kind, Collider other)
    {
        switch (kind)
        {
            case TouchKind.Enter: TriggerEnter(other); break;
            case TouchKind.Stay: TriggerStay(other); break;
            default: TriggerExit(other); break;
        }
    }

    internal void SetDestroyed(bool isDestroyed) => IsDestroyed = isDestroyed;

    /// <summary>The last hooks, during which the component counts as present.</summary>
    internal void End()
    {
        if (!_isCreated) return;
        IsDestroyed = false;
        SwitchOff();
        Routines.StopAll(this);
        Call(HookKinds.Destroyed, static component => component.Destroyed());
        Routines.StopAll(this); // what the last hook began
        _isCreated = _isAwake = false;
        IsDestroyed = true;
    }

    void SwitchOff()
    {
        if (!_isSwitchedOn) return;
        _isSwitchedOn = false;
        Call(HookKinds.SwitchedOff, static component => component.SwitchedOff());
    }

    internal void Call(HookKinds kind, Action<Component> hook)
    {
        if ((_hooks & kind) == 0) return;
        var outer = Scenes.EnterHome(Object.Scene);
        try { hook(this); }
        catch (Exception exception) { Log.Exception(exception, this); }
        Scenes.LeaveHome(outer);
    }
}
