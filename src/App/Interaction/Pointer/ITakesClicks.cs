namespace NV.Input;

/// <summary>
/// A component that acts on the clicks of its object by itself. One that it leaves unused has missed, and goes to what lies behind.
/// </summary>
public interface ITakesClicks
{
    void OnClick(PointerEvent eventData);
}
