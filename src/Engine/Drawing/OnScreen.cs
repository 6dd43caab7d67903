namespace NV.Engine;

/// <summary>A visual where the screen shows it.</summary>
/// <param name="Place">What it covers, in pixels from the bottom left.</param>
/// <param name="Seen">What clips and the screen's edges leave to it.</param>
/// <param name="Opacity">Its own and that of all groups around it.</param>
/// <param name="IsFlat">No perspective makes it smaller or larger.</param>
public readonly record struct OnScreen(Visual Visual, Rect Place, Rect Seen, float Opacity, bool IsFlat);
