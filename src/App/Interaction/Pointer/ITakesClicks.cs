namespace NV.Input;

/// <summary>A component that handles the clicks on its object itself. If it doesn't use a click, that goes to the thing behind.</summary>
public interface ITakesClicks
{
    void OnClick(PointerEvent eventData);
}
