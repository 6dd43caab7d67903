namespace NV.Engine;

/// <summary>
/// Buttons beside the work, such as those of a bar: a pointer that presses one leaves the focus to the text that somebody writes.
/// </summary>
public sealed class LeavesTyping : Component;
