namespace NV.Input;

public class PointerEventArgs : EventArgs
{
    /// <summary>What the pointer did; null for a press that repeats because it is held.</summary>
    public PointerEvent? EventData;
    public bool Force;
}
