namespace NV.Managers;

/// <summary>What the screen reader says of an object.</summary>
public class ScreenReaderElement : Component
{
    public string Text = "";
}
