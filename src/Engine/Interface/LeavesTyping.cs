namespace NV.Engine;

/// <summary>
/// What lies beside the work, such as the buttons of a bar, a checklist or a text to look into: a pointer that presses it leaves the focus
/// to the text that somebody writes.
/// </summary>
public sealed class LeavesTyping : Component;
