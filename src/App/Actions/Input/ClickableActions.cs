using NV.Input;

namespace NV.Actions.Input;

/// <summary>Forgets clicks for which nobody has waited: something new begins, and they are no answer to it.</summary>
public class ForgetClicks : OneShotAction
{
    protected override void Act() => (Clickable.Unheard, SmartText.Unheard) = (null, null);
}

/// <summary>
/// What is asked is still coming, or it is somebody else's turn: until its state is left, nothing in the activity answers to a hand. It
/// looks no different, and so that never takes long. What a hand still holds is back in its place at once.
/// </summary>
public class HandsOff : MachineAction
{
    /// <summary>For how many seconds nothing reacts at most.</summary>
    const float Longest = 3;

    protected override void Enter()
    {
        Dragable.Selected?.Get<Dragable>()?.ReturnToStartPosition(forceReturn: true, withTween: false);
        Clickable.HandsOffUntil = Clock.Now + Longest;
        Finish();
    }

    protected override void Exit() => Clickable.HandsOffUntil = 0;
}

/// <summary>Lets things no longer react, and look like it.</summary>
public class DisableClickable : OneShotAction
{
    public Var<SceneObject?>? Gameobject;

    /// <summary>Whether what is shown below the object is meant, too.</summary>
    public Var<bool> DisableChildClickables = false;

    protected override void Act()
    {
        foreach (var clickable in Given(Gameobject).ClickablesOf(DisableChildClickables.Value)) clickable.Enabled = false;
    }
}

public class EnableClickable : OneShotAction
{
    public Var<SceneObject?>? Gameobject;

    /// <summary>Whether what is shown below the object is meant, too.</summary>
    public Var<bool> EnableChildClickables = false;
    public Var<bool> SetEnabled = true;

    /// <summary>Whether buttons keep their look.</summary>
    public Var<bool> OnlyClickableComponent = false;

    protected override void Act()
    {
        foreach (var clickable in Given(Gameobject).ClickablesOf(EnableChildClickables.Value))
            clickable.Switch(SetEnabled.Value, OnlyClickableComponent.Value);
    }
}

/// <summary>Lets several objects be tapped or not, perhaps each another way.</summary>
public class EnableClickableArray : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public Var<bool> SetEnabled = true;

    /// <summary>Whether each object can be used; unless empty, there is a value for each.</summary>
    public Var<bool[]?>? SetEnabledArray;
    public Var<bool> OnlyClickableComponent = false;

    protected override void Act()
    {
        var values = SetEnabledArray?.Value ?? [];
        foreach (var (i, target) in GameObjects.Value.Index())
        {
            if (target == null) Log.Error("Gameobject is null");
            foreach (var clickable in target.Live.ClickablesOf(withBelow: false))
            {
                if (values.Length > 0 && i >= values.Length) Log.Error("insuffecient length of array provided in EnableClickableArray");
                else clickable.Switch(values.Length > 0 ? values[i] : SetEnabled.Value, OnlyClickableComponent.Value);
            }
        }
    }
}

/// <summary>Whether an object reacts to clicks now.</summary>
public class IsClickableEnabled : OneShotAction
{
    public Var<SceneObject?>? Gameobject;
    [Output] public Var<bool>? IsEnabled;

    protected override void Act() => IsEnabled?.Value = Given(Gameobject)?.Get<Clickable>() is { Enabled: true };
}

/// <summary>Which objects would react if input is on. Those that can't be clicked keep the value that the array had for them.</summary>
public class IsClickableEnabledArray : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    [Output] public Var<bool[]> IsEnabled = Array.Empty<bool>();

    protected override void Act()
    {
        var targets = GameObjects.Value;
        var values = new bool[targets.Length];
        IsEnabled.Value.AsSpan(0, System.Math.Min(IsEnabled.Value.Length, values.Length)).CopyTo(values);
        foreach (var target in targets)
        {
            if (target == null) Log.Error("Gameobject is null");
            else if (target.Get<Clickable>() is not { } clickable) Log.Error("clickable not found");
            else values[Array.IndexOf(targets, target)] = clickable.IsOn;
        }
        IsEnabled.Value = values;
    }
}

/// <summary>Lets the pointer and other things find the objects, or pass through them.</summary>
public class EnableColliderArray : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public Var<bool> SetEnabled = true;

    protected override void Act()
    {
        foreach (var target in GameObjects.Value)
        {
            if (target == null) Log.Error("Gameobject is null");
            foreach (var collider in target.Live?.GetAll<BoxCollider>() ?? []) collider.IsOn = SetEnabled.Value;
        }
    }
}

static class Clickables
{
    extension(SceneObject? target)
    {
        public IEnumerable<Clickable> ClickablesOf(bool withBelow) => target == null ? [] : withBelow ? target.GetAllBelow<Clickable>()
            : target.GetAll<Clickable>();
    }

    extension(Clickable clickable)
    {
        /// <param name="silently">Nobody who shows it is told.</param>
        public void Switch(bool isOn, bool silently)
        {
            if (silently) clickable.IsOn = isOn;
            else clickable.Enabled = isOn;
        }
    }
}
