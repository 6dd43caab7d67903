namespace NV.Rewards;

/// <summary>Holds one change of an avatar that can be taken back; only the field of its kind is filled.</summary>
public class AvatarUndoAction(AvatarUndoAction.UndoType type)
{
    public enum UndoType
    {
        Skin, Eyes, ShirtColorMain, ShirtColorSecondary, PantsColorMain, PantsColorSecondary, ShirtLogo, ShirtPattern, PantsPattern,
        ShirtType, PantsType, Hair, HairColor, Glasses, BodyThickness, PantsThickness, Shoe,
    }

    public UndoType Type = type;

    /// <summary>The hair or glasses that were worn.</summary>
    public SceneObject? ObjectToUndo;

    public Color ColorToUndo;
    public Texture? TextureToUndo;
    public AvatarClothingMaterials.ShirtType ShirtType;
    public AvatarClothingMaterials.PantsType PantsType;
    public float FloatToUndo;
}
