namespace NV.FSMActions.Accessibility;

/// <summary>Switches the elements of an object, so that the reader stops there or passes by.</summary>
public class EnableAccessibilityElements : OneShotAction
{
    public Var<SceneObject?>? Gameobject;
    public Var<bool> DoChildButtons = false, SetEnabled = true;

    protected override void Act()
    {
        if (Gameobject?.Value is not { } target) return;
        foreach (var element in DoChildButtons.Value ? target.GetAllBelow<ScreenReaderElement>(withInactive: true)
            : target.GetAll<ScreenReaderElement>()) element.IsOn = SetEnabled.Value;
    }
}

public class EnableAccessibilityElementsArray : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public Var<bool> SetEnabled = true;

    protected override void Act()
    {
        foreach (var target in GameObjects.Value)
            foreach (var element in target.Live?.GetAll<ScreenReaderElement>() ?? []) element.IsOn = SetEnabled.Value;
    }
}

/// <summary>Switches what the reader says of objects on or off, also while it is off: it may be switched on later.</summary>
public class EnableOrDisableAccessibilityElement : OneShotAction
{
    public Var<SceneObject?>? ElementToDisable;
    public Var<bool> ShouldBeEnabled = false;

    protected override void Act()
    {
        if (ElementToDisable?.Value?.Get<ScreenReaderElement>() is { } element) element.IsOn = ShouldBeEnabled.Value;
        else Log.Warning(ElementAction.Missing);
    }
}

/// <summary>Switches all elements below an object at once.</summary>
public class EnableAccessibilityGroup : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> SetEnabled = true;

    protected override void Act()
    {
        if (GameObject?.Value?.Get<ScreenReaderGroup>() is { } group)
        {
            group.IsOn = SetEnabled.Value;
            group.Refresh();
        }
        else Log.Error($"'{GameObject?.Value?.Name}' has no screen-reader group root");
    }
}

/// <summary>Lets a group notice that one of its elements has changed.</summary>
public class RefreshUIGroupElement : OneShotAction
{
    public Var<SceneObject?>? ElementToRefresh;

    protected override void Act()
    {
        if (ElementToRefresh?.Value is not { } target) return;
        if (target.GetAbove<ScreenReaderGroup>() is not { } group)
            Log.Warning("This element should have an accessible UI group root Element");
        else if (target.Get<ScreenReaderElement>() is { } element) group.Refresh(element);
    }
}

/// <summary>Moves the reader's focus.</summary>
public class SelectAccessibilityElement : OneShotAction
{
    public Var<SceneObject?>? GameObject;

    protected override void Act() => ScreenReader.Select(GameObject?.Value);
}

/// <summary>Sets something of an object's element, if it has one.</summary>
public abstract class ElementTextAction : OneShotAction
{
    public Var<SceneObject?>? GameObject;

    protected abstract void Act(ScreenReaderElement element);

    protected override void Act()
    {
        if (GameObject?.Value?.Get<ScreenReaderElement>() is { } element) Act(element);
    }
}

public class SetAccessibilityText : ElementTextAction
{
    public Var<string> Text = "";

    protected override void Act(ScreenReaderElement element) => element.Text = Text.Value;
}

public class SetAccessibilityPrefixText : ElementTextAction
{
    public Var<string> Text = "";

    protected override void Act(ScreenReaderElement element) => element.Prefix = Text.Value;
}

public class SetAccessibilityHint : ElementTextAction
{
    public Var<string> HintText = "";

    protected override void Act(ScreenReaderElement element) => (element.HasCustomHint, element.HintText) = (true, HintText.Value);
}

public class ResetAccessibilityHint : ElementTextAction
{
    protected override void Act(ScreenReaderElement element) => element.HasCustomHint = false;
}

/// <summary>Says what a picture shows.</summary>
public class SetAltText : ElementTextAction
{
    public Var<string> AltText = "";

    protected override void Act()
    {
        if (GameObject?.Value is { } target && target.Get<ScreenReaderElement>() == null)
            Log.Error($"'{target.Name}' has no screen-reader element");
        base.Act();
    }

    protected override void Act(ScreenReaderElement element) => element.Text = AltText.Value;
}

/// <summary>Lets the reader say of each choice whether it is the chosen one.</summary>
public class UpdateSelectedUnselectedStatus : OneShotAction
{
    public Var<SceneObject?>? SelectedGameObject;
    public Var<SceneObject?[]> SelectedElementGameobjects = Array.Empty<SceneObject?>(),
        UnselectecdElementGameobjects = Array.Empty<SceneObject?>();
    public string SelectedText = "selected", UnSelectedText = "unselected";
    public bool PrefixIsPostfix = true, SelectedCustomHint = true, UnselectedCustomHint;

    protected override void Act()
    {
        Mark(UnselectecdElementGameobjects.Value, UnSelectedText, UnselectedCustomHint);
        Mark(SelectedElementGameobjects.Value, SelectedText, SelectedCustomHint);
        Mark([SelectedGameObject?.Value], SelectedText, SelectedCustomHint);
    }

    void Mark(SceneObject?[] targets, string text, bool hasHint)
    {
        foreach (var target in targets)
            if (target.Live?.Get<ScreenReaderElement>() is { } element)
                (element.PrefixIsPostfix, element.Prefix, element.HasCustomHint) = (PrefixIsPostfix, text, hasHint);
    }
}
