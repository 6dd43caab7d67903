namespace NV.Common;

/// <summary>What can happen to a thing that is dragged.</summary>
public enum DragInteractionStates { DragIntoZone, DragOutOfZone, DropOnZone, DropOutOfZone }
