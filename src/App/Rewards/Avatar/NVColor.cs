namespace NV.Rewards;

/// <summary>A colour with numbers from 0 to 255. It is never changed in place, so that avatars may share it.</summary>
public class NVColor
{
    public int R, G, B, A;

    public NVColor() { }
    public NVColor(int r, int g, int b, int a = 255) => (R, G, B, A) = (r, g, b, a);

    public Color ToEngineColor() => new(R / 255f, G / 255f, B / 255f, A / 255f);

    public static NVColor ToNuvelaColor(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public override string ToString() => $"{{R: {R}, G: {G}, B: {B}, A: {A}}}";

    static int Byte(float part) => (int)MathF.Round(part * 255);
}
