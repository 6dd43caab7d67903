namespace NV.Common;

public enum NVButtonState { Normal, Hover, Press, Disable, Selected }

/// <summary>The colour that a button has just taken.</summary>
public class ColorArgs(Color color) : EventArgs
{
    public Color color = color;
}
