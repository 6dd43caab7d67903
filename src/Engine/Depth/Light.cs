namespace NV.Engine;

/// <summary>Shines on the models of its <see cref="Diorama"/> in the direction in which its object looks, softly around edges.</summary>
public sealed class Light : Component
{
    internal float _intensity = 1;

    /// <summary>
    /// How strong it is: at 1, colours are seen as they are where it falls straight on them. Several lights add up, but to no more than
    /// that.
    /// </summary>
    public float Intensity { get => _intensity; set => _intensity = value; }
}
