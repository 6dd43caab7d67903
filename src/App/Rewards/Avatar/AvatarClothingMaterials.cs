namespace NV.Rewards;

/// <summary>
/// Dresses an avatar's body: a cut decides which material covers sleeves and legs, and what shape the body takes. Its materials are
/// shared with whatever else wears them.
/// </summary>
public class AvatarClothingMaterials : Component
{
    public enum ShirtType { TankTop, ShortSleeve, LongSleeve }
    public enum PantsType { Leggings, Shorts, Pants }

    /// <summary>The parts of the body's mesh.</summary>
    public enum MaterialSlot
    {
        Skin, Shorts, TankTop, ShortSleeve, LongSleeve, Shoes, Pants, Mouth, Tongue, Teeth, EyeWhite, EyeIris, EyePupil,
    }

    /// <summary>The first colour of each is its own, the second one that of its pattern. A logo is the shirt's picture.</summary>
    internal Material SkinMat = null!, ShirtMat = null!, PantsMat = null!, LeggingsMat = null!, CollarMat = null!;

    internal SceneObject? Skirt;
    internal List<MaterialSlot> _materialSlots = [.. Enum.GetValues<MaterialSlot>()];

    Model? _renderer;

    /// <summary>The type of shirt by its number in stored avatars: 0 is the longest.</summary>
    public static ShirtType ShirtAt(int stored) =>
        stored switch { 0 => ShirtType.LongSleeve, 1 => ShirtType.ShortSleeve, _ => ShirtType.TankTop };

    public static PantsType PantsAt(int stored) => stored switch { 0 => PantsType.Leggings, 1 => PantsType.Shorts, _ => PantsType.Pants };

    public void ShirtTypeSet(ShirtType typeToSet)
    {
        if (_renderer.Live is null) return;
        if (!Enum.IsDefined(typeToSet))
        {
            Log.Warning($"Unknown ShirtType detected: {(int)typeToSet}");
            return;
        }
        Cover((MaterialSlot.ShortSleeve, typeToSet == ShirtType.TankTop ? SkinMat : ShirtMat),
            (MaterialSlot.LongSleeve, typeToSet == ShirtType.LongSleeve ? ShirtMat : SkinMat));
        Shape(("BodyShirt", typeToSet == ShirtType.ShortSleeve), ("BodyLongSleeveShirt", typeToSet == ShirtType.LongSleeve),
            ("BodyGirlShirt", typeToSet == ShirtType.TankTop));
    }

    public void PantsTypeSet(PantsType typeToSet)
    {
        if (_renderer.Live is null) return;
        if (!Enum.IsDefined(typeToSet))
        {
            Log.Warning($"Unknown PantsType detected: {(int)typeToSet}");
            return;
        }
        Cover((MaterialSlot.Shorts, typeToSet == PantsType.Leggings ? LeggingsMat : PantsMat),
            (MaterialSlot.Pants, typeToSet switch { PantsType.Leggings => LeggingsMat, PantsType.Shorts => SkinMat, _ => PantsMat }));
        Shape(("BodyPants", typeToSet == PantsType.Pants), ("BodyShorts", typeToSet == PantsType.Shorts),
            ("BodyTights", typeToSet == PantsType.Leggings));
        Skirt.Live?.IsActive = typeToSet == PantsType.Leggings;
    }

    /// <summary>The second colour shows on the collar, too.</summary>
    public void ShirtColor(Color colorToSet, bool mainColor)
    {
        Paint(ShirtMat, colorToSet, mainColor);
        if (!mainColor) CollarMat.Color = colorToSet;
    }

    public Color GetShirtColor(bool mainColor) => mainColor ? ShirtMat.Color : ShirtMat.SecondColor;

    /// <summary>Colours the pants. Leggings are plain, in the second colour.</summary>
    public void PantsColor(Color colorToSet, bool mainColor)
    {
        Paint(PantsMat, colorToSet, mainColor);
        if (!mainColor) LeggingsMat.Color = LeggingsMat.SecondColor = colorToSet;
    }

    public Color GetPantsColor(bool mainColor) => mainColor ? PantsMat.Color : PantsMat.SecondColor;

    public void SetShirtPattern(Texture? texToSet) => ShirtMat.Pattern = texToSet;
    public void SetPantsPattern(Texture? texToSet) => PantsMat.Pattern = texToSet;
    public void SetShirtLogo(Texture? texToSet) => ShirtMat.Picture = texToSet;

    protected override void Created() => _renderer = Get<Model>();

    void Cover(params ReadOnlySpan<(MaterialSlot Slot, Material Material)> parts)
    {
        Material[] materials = [.. _renderer!.Materials];
        foreach (var (slot, material) in parts) materials[_materialSlots.IndexOf(slot)] = material;
        _renderer.Materials = materials;
    }

    void Shape(params ReadOnlySpan<(string Name, bool IsTaken)> shapes)
    {
        foreach (var (name, isTaken) in shapes) _renderer!.SetWeight(_renderer.Mesh!.ShapeIndex(name), isTaken ? 100 : 0);
    }

    static void Paint(Material material, Color color, bool isMain)
    {
        if (isMain) material.Color = color;
        else material.SecondColor = color;
    }
}
