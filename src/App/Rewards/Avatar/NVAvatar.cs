using System.Globalization;
using System.Reflection;

namespace NV.Rewards;

/// <summary>What a student's avatar looks like; a new one is the default avatar. It is stored with its fields in this order.</summary>
public class NVAvatar
{
    public const int Patterns = 34, Hairs = 30, GlassesKinds = 14, Logos = 74;

    public NVColor SkinColor = new(123, 100, 78), HairColor = new(255, 255, 255), EyeColor = new(120, 124, 125),
        ShirtColor = new(106, 172, 233), ShirtColor2 = new(0, 0, 0), PantsColor = new(29, 32, 53), PantsColor2 = new(0, 0, 0),
        ShoeColor = new(0, 0, 0), HatColor = new(255, 255, 255), HatColor2 = new(0, 0, 0);

    /// <summary>The numbers of items; 1 is no hair, or no glasses.</summary>
    public int ShirtPattern = Patterns, PantsPattern = Patterns;

    /// <summary>The types of clothes: long, short or no sleeves; leggings with a skirt, shorts or pants.</summary>
    public int ShirtType = 1, PantsType = 2;

    public int Hair = 10, Glasses = 1, Logo = Logos;
    public float BodyThickness = 0.5f, PantsThickness = 1;

    static readonly FieldInfo[] _fields = typeof(NVAvatar).GetFields(BindingFlags.Instance | BindingFlags.Public);

    public NVAvatar() { }

    public NVAvatar(NVAvatar other)
    {
        foreach (var field in _fields) field.SetValue(this, field.GetValue(other));
    }

    public static NVAvatar RandomAvatar()
    {
        var avatar = new NVAvatar
        {
            ShirtPattern = Chance.Int(1, Patterns + 1), PantsPattern = Chance.Int(1, Patterns + 1),
            ShirtType = Chance.Int(0, 3), PantsType = Chance.Int(0, 3),
            Hair = Chance.Int(1, Hairs + 1), Glasses = Chance.Int(1, GlassesKinds + 1), Logo = Chance.Int(1, Logos + 1),
            BodyThickness = Chance.Float(0, 1), PantsThickness = Chance.Float(0, 1),
        };
        foreach (var field in _fields)
            if (field.FieldType == typeof(NVColor))
                field.SetValue(avatar, new NVColor(Chance.Int(0, 256), Chance.Int(0, 256), Chance.Int(0, 256)));
        return avatar;
    }

    public static bool IsColorEqual(NVColor color1, NVColor color2) =>
        (color1.R, color1.G, color1.B, color1.A) == (color2.R, color2.G, color2.B, color2.A);

    public bool IsEqual(NVAvatar other) => _fields.All(field => (field.GetValue(this), field.GetValue(other)) switch
    {
        (NVColor a, NVColor b) => IsColorEqual(a, b),
        (float a, float b) => MathF.Abs(a - b) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon),
        var (a, b) => Equals(a, b),
    });

    public override string ToString() => "NVAvatar:\n"
        + string.Concat(_fields.Select(field => string.Create(CultureInfo.InvariantCulture, $"{field.Name} : {field.GetValue(this)}\n")));
}
