namespace NV.Common;

/// <summary>How choices get into slots, or out of them.</summary>
[Flags]
public enum MultiChoiceInputInteractionMode { None = 0, Click = 1, Drag = 2, ClickAndDrag = Click | Drag }
