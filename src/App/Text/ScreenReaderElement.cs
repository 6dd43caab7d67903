namespace NV.Managers;

/// <summary>What the screen reader says of an object.</summary>
public class ScreenReaderElement : Component
{
    public string Text = "";

    /// <summary>Its turn among those around it: lower ones are read first.</summary>
    public int ManualPositionOrder;
}
