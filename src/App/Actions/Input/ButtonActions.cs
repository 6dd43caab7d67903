using NV.Input;

namespace NV.Actions.Input;

/// <summary>Shows a button in one of its states.</summary>
public class NVButtonVisualState : OneShotAction
{
    public Var<NVButton?>? Button;
    public Var<NVButtonState> ButtonState = NVButtonState.Normal;

    protected override void Act()
    {
        if (Given(Button) is { } button && !button.Show(ButtonState.Value)) ButtonStates.WarnOf(ButtonState.Value);
    }
}

/// <summary>Shows the buttons of an object in one of their states.</summary>
public class NVButtonVisualStateAsGameObject : OneShotAction
{
    public Var<SceneObject?>? Button;
    public Var<NVButtonState> ButtonState = NVButtonState.Normal;

    /// <summary>Whether what is below the object is meant, too, shown or not.</summary>
    public Var<bool> Recursive = false;

    /// <summary>Leaves out what can't be clicked.</summary>
    public Var<bool> RequireActiveClickable = false;

    protected override void Act()
    {
        if (Button?.Value is not { } target) return;
        var buttons = Recursive.Value ? target.GetAllBelow<NVButton>(withInactive: true) : target.GetAll<NVButton>().ToList();
        if (buttons.Count == 0) Log.Warning("NVButton Visual State As Game Object: Game Object must have an NVButton component");
        foreach (var button in buttons)
            if ((!RequireActiveClickable.Value || button.Get<Clickable>() is { IsOn: true }) && !button.Show(ButtonState.Value))
                ButtonStates.WarnOf(ButtonState.Value, nameof(NVButtonVisualStateAsGameObject));
    }
}

/// <summary>Whether a button shows a state.</summary>
public class NVButtonStateTest : OneShotAction
{
    public Var<SceneObject?>? Button;
    public Var<NVButtonState> CheckState = NVButtonState.Normal;
    [Output] public Var<bool>? Evaluated;

    protected override void Act()
    {
        if (Given(Button)?.Get<NVButton>() is { } button) Evaluated?.Value = button.ButtonState == CheckState.Value;
    }
}

/// <summary>Changes the colour of a state. The normal one is shown at once, others the next time.</summary>
public class NVButtonChangeButtonStateColor : OneShotAction
{
    public Var<NVButton?>? Button;
    public Var<NVButtonState> ButtonState = NVButtonState.Normal;
    public Var<Color> NewColor = Color.White;

    protected override void Act() => Given(Button)?.ChangeColor(ButtonState.Value, NewColor.Value);
}

/// <summary>Changes the colour of a state for the buttons of an object, and for what takes its colour from a button.</summary>
public class NVButtonGameObjectChangeStateColor : OneShotAction
{
    public Var<SceneObject?>? ButtonGameObject;
    public Var<bool> ApplyToChildren = false, ApplyToRelatedButton = false, ApplyToRelatedButtonChildren = false;
    public Var<NVButtonState> ButtonState = NVButtonState.Normal;
    public Var<Color> NewColor = Color.White;

    protected override void Act()
    {
        if (ButtonGameObject?.Value is not { } target)
        {
            Log.Warning("ButtonGameObject is null");
            return;
        }
        foreach (var button in target.FirstAndBelow<NVButton>(ApplyToChildren.Value)) button.ChangeColor(ButtonState.Value, NewColor.Value);
        if (!ApplyToRelatedButton.Value) return;
        foreach (var related in target.FirstAndBelow<RelatedButton>(ApplyToRelatedButtonChildren.Value))
            related.ChangeColor(ButtonState.Value, NewColor.Value);
    }
}

/// <summary>Gives a button new pictures. Without a normal one it has none; the other states then keep theirs.</summary>
public class SetNVButtonSprites : OneShotAction
{
    public Var<SceneObject?>? Button;
    public Var<Picture?>? NormalSprite, HoverSprite, PressSprite, DisabledSprite, SelectedSprite;

    protected override void Act() =>
        Given(Button)?.Get<NVButton>()?.SetSpritesStates(NormalSprite?.Value, HoverSprite?.Value, PressSprite?.Value, DisabledSprite?.Value,
            SelectedSprite?.Value);
}

public class NVButtonGameObjectChangeStateScale : OneShotAction
{
    public Var<SceneObject?>? ButtonGameObject;
    public Var<bool> ApplyToChildren = false;
    public Var<NVButtonState> ButtonState = NVButtonState.Normal;
    public Var<Vector3> NewScale = Vector3.One;

    protected override void Act()
    {
        if (ButtonGameObject?.Value is not { } target)
        {
            Log.Warning("ButtonGameObject is null");
            return;
        }
        var buttons = target.FirstAndBelow<NVButton>(ApplyToChildren.Value);
        if (buttons.Count == 0) Log.Warning("No NVButtons found");
        foreach (var button in buttons) button.SetStateScale(ButtonState.Value, NewScale.Value);
    }
}

static class ButtonStates
{
    public static void WarnOf(NVButtonState state, string where = nameof(NVButtonVisualState)) =>
        Log.Warning($"{where}: Use of unsupported state [{state}]");

    extension(NVButton button)
    {
        /// <summary>Shows the button in a state; false if there is no such one.</summary>
        public bool Show(NVButtonState state)
        {
            switch (state)
            {
                case NVButtonState.Normal: button.NormalState(); break;
                case NVButtonState.Hover: button.HoverState(); break;
                case NVButtonState.Press: button.PressState(); break;
                case NVButtonState.Disable: button.DisabledState(); break;
                case NVButtonState.Selected: button.SelectedState(); break;
                default: return false;
            }
            return true;
        }

        public void ChangeColor(NVButtonState state, Color color)
        {
            switch (state)
            {
                case NVButtonState.Normal: button.ChangeNormalColor(color); break;
                case NVButtonState.Hover: button.ChangeHoverColor(color); break;
                case NVButtonState.Press: button.ChangePressedColor(color); break;
                case NVButtonState.Disable: button.ChangeDisabledColor(color); break;
                default: WarnOf(state); break;
            }
        }
    }

    extension(RelatedButton related)
    {
        /// <summary>The colour counts while its override is switched on.</summary>
        public void ChangeColor(NVButtonState state, Color color)
        {
            switch (state)
            {
                case NVButtonState.Normal: related._normalColorOverride = color; break;
                case NVButtonState.Hover: related._hoverColorOverride = color; break;
                case NVButtonState.Press: related._pressedColorOverride = color; break;
                case NVButtonState.Disable: related._disabledColorOverride = color; break;
                default: WarnOf(state); break;
            }
        }
    }
}
