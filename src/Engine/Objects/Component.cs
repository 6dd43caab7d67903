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

    /// <summary>The component's own switch. If only this is off, the component gets no updates, and a machine stops.</summary>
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

    /// <summary>Whether the component is switched on, and its object is active in its scene.</summary>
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

    /// <summary>
    /// Called once, when the object becomes active for the first time. Other objects may not be ready yet, so use only this one.
    /// </summary>
    protected virtual void Created() { }

    /// <summary>Called whenever component and object are both on, at the moment when the second of them is switched on.</summary>
    protected virtual void SwitchedOn() { }

    /// <summary>Called once, before the first update.</summary>
    protected virtual void Started() { }

    /// <summary>Called every frame.</summary>
    protected virtual void Update() { }

    /// <summary>Called every 0.02 s of game time.</summary>
    protected virtual void FixedUpdate() { }

    /// <summary>Called every frame, after all updates, machines, routines and tweens.</summary>
    protected virtual void LateUpdate() { }

    protected virtual void SwitchedOff() { }

    /// <summary>Called once, last of all.</summary>
    protected virtual void Destroyed() { }

    /// <summary>Called when another collider begins to touch one of this object's, or of one below it without a body of its own.</summary>
    protected virtual void TriggerEnter(Collider other) { }

    /// <summary>Called in every step while they touch.</summary>
    protected virtual void TriggerStay(Collider other) { }

    protected virtual void TriggerExit(Collider other) { }

    /// <summary>Called after the fields of a loaded or copied tree are set, before any hook.</summary>
    internal virtual void Filled() { }

    internal bool IsStarted { get; private set; }

    /// <summary>All its hooks, in the order of <see cref="HookKinds"/>.</summary>
    internal Delegate[] AllHooks =>
        [Created, SwitchedOn, Started, Update, FixedUpdate, LateUpdate, SwitchedOff, Destroyed, TriggerEnter, TriggerStay, TriggerExit];

    internal bool HasHook(HookKinds kind) => (_hooks & kind) != 0;

    internal void Create()
    {
        if (_isCreated || IsDestroyed) return;
        _isCreated = true;
        Call(HookKinds.Created, static component => component.Created());
    }

    /// <summary>Called after all components that wake together have been created. From then on, the switches have an effect.</summary>
    internal void Wake()
    {
        _isAwake = _isCreated;
        RefreshSwitch();
    }

    /// <summary>Calls the hook for on or off if that has changed since the last call.</summary>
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

    /// <summary>Calls the last hooks. While they run, the component doesn't count as destroyed.</summary>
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
