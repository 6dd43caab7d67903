namespace NV.FSMActions.Accessibility;

/// <summary>Gives an element its turn.</summary>
public class SetTraversalOrder : OneShotAction
{
    public Var<SceneObject?>? ElementGameobject;
    public Var<int> traversalOrder = -1;

    protected override void Act() => ElementGameobject?.Value?.Get<ScreenReaderElement>()?.ManualPositionOrder = traversalOrder.Value;
}

/// <summary>Lets buttons be read as they stand on the screen, from a number on.</summary>
public abstract class OrderAction : OneShotAction
{
    public Var<int> startTraversalOrder = 0, incrementBetweenElements = 1;

    /// <summary>Whether things follow from left to right instead of from top to bottom.</summary>
    public Var<bool> isHorizontal = false;

    /// <summary>Whether the scene has them in that order, too.</summary>
    public Var<bool> isReorderOptions = false;

    protected void Order(IEnumerable<AccessibleButton_3D> buttons)
    {
        var order = startTraversalOrder.Value;
        foreach (var button in buttons.ToList())
        {
            button.ManualPositionOrder = order;
            order += incrementBetweenElements.Value;
            if (isReorderOptions.Value && button.Object.Parent is { } parent) button.Object.Index = parent.Children.Count - 1;
        }
    }

    protected IEnumerable<AccessibleButton_3D> InLine(IEnumerable<AccessibleButton_3D> buttons) =>
        isHorizontal.Value ? buttons.OrderBy(static button => button.Object.Position.X)
            : buttons.OrderByDescending(static button => button.Object.Position.Y);
}

/// <summary>Orders all buttons below an object.</summary>
public class SetVerticalTraversalOrder : OrderAction
{
    public Var<SceneObject?>? ElementParentGameobject;

    protected override void Act() => Order(InLine(ElementParentGameobject?.Value?.GetAllBelow<AccessibleButton_3D>(withInactive: true)
        ?? []));
}

/// <summary>Orders the buttons on several objects.</summary>
public class SetTraversalOrderOfArray : OrderAction
{
    public Var<SceneObject?[]> ElementGameObjects = Array.Empty<SceneObject?>();

    /// <summary>Whether things follow row by row.</summary>
    public Var<bool> isBoth = false;

    protected override void Act()
    {
        var buttons = ElementGameObjects.Value.Select(static target =>
            target.Live?.Get<AccessibleButton_3D>()).OfType<AccessibleButton_3D>();
        Order(isBoth.Value ? buttons.OrderByDescending(static button => button.Object.Position.Y).ThenBy(static button =>
            button.Object.Position.X)
            : InLine(buttons));
    }
}

/// <summary>Keeps what has the focus in the part of a scroll view that is seen.</summary>
public class AutoScrollVertical : OneShotAction
{
    public Var<SceneObject?>? AccessibleElementsParent;

    /// <summary>Has no effect: where an element is is always looked up anew.</summary>
    public Var<bool> RecalculateOnHighlight = false;

    protected override void Act()
    {
        if (AccessibleElementsParent?.Value is not { } parent || parent.GetAbove<ScrollView>() == null) return;
        foreach (var element in parent.GetAllBelow<ScreenReaderElement>(withInactive: true))
        {
            if (ReferenceEquals(element.Object, parent)) continue;
            element.Highlighted -= OnHighlighted; // of an earlier visit
            element.Highlighted += OnHighlighted;
        }
    }

    static void OnHighlighted(object? sender, HighlightArgs args)
    {
        if (args.IsHighlighted && sender is ScreenReaderElement { Object: { Rectangle: { } place } element })
            element.GetAbove<ScrollView>()?.Reveal(place, 0);
    }
}
