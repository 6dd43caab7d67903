namespace NV.Common;

/// <summary>Which highlights are taken away.</summary>
public enum UnHighlightBehavior { All, Blink, Solid, Pulsate, Outline, Text, SpriteOutline }
