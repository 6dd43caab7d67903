namespace NV.Engine;

/// <summary>One of the first four; <see cref="Focused"/> comes on top while keys go to the control and people should see it.</summary>
[Flags]
public enum ControlState { None, Normal = 1, Hovered = 2, Pressed = 4, Disabled = 8, Focused = 16, Any = 31 }
