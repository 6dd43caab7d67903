namespace NV.Baker;

/// <summary>The colours of a course, by the time of day.</summary>
/// <param name="Above">The colour over the sky.</param>
/// <param name="Plants">What the colours of palms and ferns are multiplied by.</param>
sealed record DashLight(string Sky, string Hills, Color Above, Color Haze, Color Grass, Color Stripes, Color Border, Color Way,
    Color Plants)
{
    public static readonly DashLight
        Day = new("run-sky", "run-hills", "#64BEF2", "#B9E8C6", "#5CCB8C", "#52BF81", "#D9A567", "#FFE9B0", Color.White),
        Evening = new("run-sky-evening", "run-hills-evening", "#5A4C9C", "#E7A9A4", "#4E9488", "#458A80", "#A8745F", "#F0C9A0", "#C8A9D0");
}
