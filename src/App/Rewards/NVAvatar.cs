/// <summary>0 to 255 each.</summary>
public class NVColor
{
    public int R, G, B, A;

    public NVColor() { }
    public NVColor(int r, int g, int b) => (R, G, B, A) = (r, g, b, 255);
}

/// <summary>What a student's avatar looks like; a new one is the default avatar.</summary>
public class NVAvatar
{
    public NVColor SkinColor = new(123, 100, 78), HairColor = new(255, 255, 255), EyeColor = new(120, 124, 125),
        ShirtColor = new(106, 172, 233), ShirtColor2 = new(0, 0, 0), PantsColor = new(29, 32, 53), PantsColor2 = new(0, 0, 0),
        ShoeColor = new(0, 0, 0), HatColor = new(255, 255, 255), HatColor2 = new(255, 255, 255);
    public int ShirtPattern = 34, PantsPattern = 34, ShirtType = 1, PantsType = 2, Hair = 10, Glasses = 1, Logo = 74;
    public float BodyThickness = 0.5f, PantsThickness = 1;
}

/// <summary>The numbers of the items that a student has bought.</summary>
public class AvatarPurchases
{
    public int[] Hair = [], Glasses = [], Pattern = [], Logo = [];
}
