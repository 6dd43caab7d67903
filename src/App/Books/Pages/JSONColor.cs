/// <summary>A colour whose parts go from 0 to 255.</summary>
public class JSONColor
{
    public float R, G, B, A;

    public Color ToColor() => new(R / 255, G / 255, B / 255, A / 255);
}
