namespace NV.Common;

/// <summary>What a draggable does once it was dropped on a zone.</summary>
public enum DropZoneBehavior { RETURN_TO_START_POSITION, INSTANTLY_CENTER_ON_DROP_ZONE, TWEEN_TO_CENTER_OF_DROP_ZONE, STAY_WHERE_DROPPED }
