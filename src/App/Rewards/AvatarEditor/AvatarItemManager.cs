using Clothes = NV.Rewards.AvatarClothingMaterials;
using UndoType = NV.Rewards.AvatarUndoAction.UndoType;

namespace NV.Rewards;

/// <summary>
/// The avatar editor: changes what the avatar on the screen wears and looks like, with undo, and writes it into a record. The second
/// file has the items that are worn and bought.
/// </summary>
public partial class AvatarItemManager : Component
{
    static readonly PerRun<AvatarItemManager?> _itemMgr = new();

    internal Clothes AvatarClothingMaterials = null!;
    internal List<ItemData> HairList = [], GlassesList = [], PatternList = [], LogoList = [];
    internal SceneObject HairAnchor = null!, GlassesAnchor = null!;

    /// <summary>The second colour of the skin is that of the hair.</summary>
    internal Material SharedSkinMaterial = null!, SharedEyeMaterial = null!, SharedShoeMaterial = null!;

    internal Model Body = null!, Skirt = null!;
    internal Slider BodyThicknessSlider = null!, PantsThicknessSlider = null!;

    /// <summary>The cuts, in the order in which avatars are stored.</summary>
    internal Toggle[] ShirtGroup = [], PantsGroup = [];

    readonly Stack<AvatarUndoAction> _undoStack = [];

    /// <summary>All that were put on so far; what isn't worn is hidden.</summary>
    readonly List<SceneObject> _attachedHair = [], _attachedGlasses = [];

    SceneObject? _currentHair, _currentGlasses;
    StateMachine? _lastHairFsm;
    Color _currentHairColor = Color.White, _colorPickerStartColor;
    Clothes.ShirtType _currentShirtType;
    Clothes.PantsType _currentPantsType;
    Texture? _currentShirtPattern, _currentPantsPattern, _currentLogo;
    float _currentBodyThickness = 0.5f, _currentPantsThickness = 1;
    bool _pickingColor, _undoingShirt, _undoingPants;

    /// <summary>Raised when the avatar looks different now.</summary>
    public event EventHandler? Changed;

    public bool CanUndo => _tried != null || _undoStack.Count > 0;

    static AvatarItemManager Editor => _itemMgr.Value!;

    public void ChangeSkinColor(Color newColor, bool createUndoAction) => ChangeColor(UndoType.Skin, newColor, createUndoAction);
    public void ChangeEyeColor(Color newColor, bool createUndoAction) => ChangeColor(UndoType.Eyes, newColor, createUndoAction);
    public void ChangeMainShirtColor(Color newColor, bool createUndoAction) =>
        ChangeColor(UndoType.ShirtColorMain, newColor, createUndoAction);
    public void ChangeSecondaryShirtColor(Color newColor, bool createUndoAction) =>
        ChangeColor(UndoType.ShirtColorSecondary, newColor, createUndoAction);
    public void ChangeMainPantsColor(Color newColor, bool createUndoAction) =>
        ChangeColor(UndoType.PantsColorMain, newColor, createUndoAction);
    public void ChangeSecondaryPantsColor(Color newColor, bool createUndoAction) =>
        ChangeColor(UndoType.PantsColorSecondary, newColor, createUndoAction);
    public void ChangeShoeColor(Color newColor, bool createUndoAction) => ChangeColor(UndoType.Shoe, newColor, createUndoAction);
    public void ChangeHairColor(Color newColor, bool createUndoAction) => ChangeColor(UndoType.HairColor, newColor, createUndoAction);

    public static void ChangeShirtLogo(Texture? newTex, bool createUndoAction) =>
        Editor.ChangeTexture(UndoType.ShirtLogo, newTex, createUndoAction);
    public static void ChangeShirtPattern(Texture? newTex, bool createUndoAction) =>
        Editor.ChangeTexture(UndoType.ShirtPattern, newTex, createUndoAction);
    public static void ChangePantsPattern(Texture? newTex, bool createUndoAction) =>
        Editor.ChangeTexture(UndoType.PantsPattern, newTex, createUndoAction);

    /// <summary>Changes the colour of one kind.</summary>
    public void ChangeColor(UndoType kind, Color newColor, bool createUndoAction)
    {
        if (createUndoAction) _undoStack.Push(CreateColorPickerUndoAction(kind));
        switch (kind)
        {
            case UndoType.Skin: SharedSkinMaterial.Color = newColor; break;
            case UndoType.Eyes: SharedEyeMaterial.Color = newColor; break;
            case UndoType.Shoe: SharedShoeMaterial.Color = newColor; break;
            case UndoType.ShirtColorMain or UndoType.ShirtColorSecondary:
                AvatarClothingMaterials.ShirtColor(newColor, kind == UndoType.ShirtColorMain);
                break;
            case UndoType.PantsColorMain or UndoType.PantsColorSecondary:
                AvatarClothingMaterials.PantsColor(newColor, kind == UndoType.PantsColorMain);
                break;
            case UndoType.HairColor:
                SharedSkinMaterial.SecondColor = _currentHairColor = newColor;
                _lastHairFsm.Live?.Set("HairColor", newColor);
                _lastHairFsm.Live?.Send("Clicked");
                break;
        }
        Tell();
    }

    public Color ColorOf(UndoType kind) => kind switch
    {
        UndoType.Skin => SharedSkinMaterial.Color,
        UndoType.Eyes => SharedEyeMaterial.Color,
        UndoType.Shoe => SharedShoeMaterial.Color,
        UndoType.HairColor => SharedSkinMaterial.SecondColor,
        UndoType.ShirtColorMain or UndoType.ShirtColorSecondary => AvatarClothingMaterials.GetShirtColor(kind == UndoType.ShirtColorMain),
        UndoType.PantsColorMain or UndoType.PantsColorSecondary => AvatarClothingMaterials.GetPantsColor(kind == UndoType.PantsColorMain),
        _ => _colorPickerStartColor,
    };

    /// <summary>Notes the present colour before another one is picked: undo leads back to it, whatever is tried meanwhile.</summary>
    public void SetColorPickerStartColor(UndoType colorPickerType)
    {
        _pickingColor = true;
        _colorPickerStartColor = ColorOf(colorPickerType);
    }

    public AvatarUndoAction CreateColorPickerUndoAction(UndoType undoType)
    {
        if (!_pickingColor) SetColorPickerStartColor(undoType);
        _pickingColor = false;
        return new(undoType) { ColorToUndo = _colorPickerStartColor };
    }

    /// <summary>Changes how heavy the body is. Without an undo step it is only tried: the record keeps the value before.</summary>
    public void ChangeBodyThickness(float newValue, bool createUndoAction)
    {
        if (createUndoAction)
        {
            _undoStack.Push(new(UndoType.BodyThickness) { FloatToUndo = _currentBodyThickness });
            _currentBodyThickness = newValue;
        }
        Body.SetWeight(Body.Mesh!.ShapeIndex("BodyHeavy"), newValue * 100);
        Skirt.SetWeight(0, newValue * 100);
        Tell();
    }

    public void ChangePantsThickness(float newValue, bool createUndoAction)
    {
        if (createUndoAction)
        {
            _undoStack.Push(new(UndoType.PantsThickness) { FloatToUndo = _currentPantsThickness });
            _currentPantsThickness = newValue;
        }
        Body.SetWeight(Body.Mesh!.ShapeIndex("BodyPants"), newValue * 100);
        Tell();
    }

    /// <summary>Called when a toggle of the shirts was touched.</summary>
    public void ChangeShirtType(int sType)
    {
        var cut = Clothes.ShirtAt(sType);
        if (!ShirtGroup[sType].IsChecked || _undoingShirt || cut == _currentShirtType) return;
        _undoStack.Push(new(UndoType.ShirtType) { ShirtType = _currentShirtType });
        Wear(cut);
    }

    public void ChangePantsType(int pType)
    {
        var cut = Clothes.PantsAt(pType);
        if (!PantsGroup[pType].IsChecked || _undoingPants || cut == _currentPantsType) return;
        _undoStack.Push(new(UndoType.PantsType) { PantsType = _currentPantsType });
        Wear(cut);
    }

    public void UndoShirtType(Clothes.ShirtType shirtType)
    {
        _undoingShirt = true;
        Choose(ShirtGroup, Clothes.ShirtType.LongSleeve - shirtType);
        _undoingShirt = false;
        Wear(shirtType);
    }

    public void UndoPantsType(Clothes.PantsType pantsType)
    {
        _undoingPants = true;
        Choose(PantsGroup, (int)pantsType);
        _undoingPants = false;
        Wear(pantsType);
    }

    /// <summary>Undoes the last step because the student wants it, and says so.</summary>
    public void Undo()
    {
        var canUndo = CanUndo;
        UndoAction();
        ScreenReader.Tell(canUndo ? "undone" : "nothing to undo");
    }

    public void UndoAction()
    {
        if (_tried != null)
        {
            PutBack();
            return;
        }
        if (!_undoStack.TryPop(out var step)) return;
        switch (step.Type)
        {
            case UndoType.ShirtLogo or UndoType.ShirtPattern or UndoType.PantsPattern:
                ChangeTexture(step.Type, step.TextureToUndo, false);
                break;
            case UndoType.ShirtType: UndoShirtType(step.ShirtType); break;
            case UndoType.PantsType: UndoPantsType(step.PantsType); break;
            case UndoType.Hair: AttachHair(step.ObjectToUndo, false); break;
            case UndoType.Glasses: AttachGlasses(step.ObjectToUndo, false); break;
            case UndoType.BodyThickness: SetBodyThickness(step.FloatToUndo); break;
            case UndoType.PantsThickness: SetPantsThickness(step.FloatToUndo); break;
            default: ChangeColor(step.Type, step.ColorToUndo, false); break;
        }
        TakeBackRefused();
    }

    public void UndoAllActions()
    {
        while (CanUndo) UndoAction();
    }

    /// <summary>Shows an avatar, with nothing to undo. Items that don't exist are left out.</summary>
    public static void LoadAvatar(NVAvatar nvAvatar) => Editor.Load(nvAvatar);

    /// <summary>Writes what is shown into a record.</summary>
    public static void SaveAvatar(NVAvatar nvAvatar) => Editor.Save(nvAvatar);

    protected override void Created()
    {
        _itemMgr.Value = this;
        Singleton<RewardsData>.Instance.BoosterBitsChanged += UpdateBitsAndLevel;
        ImportPurchases();
    }

    protected override void Started()
    {
        BodyThicknessSlider.Changed += (_, value) => ChangeBodyThickness(value, false);
        BodyThicknessSlider.Released += (_, _) =>
            ChangeBodyThickness(BodyThicknessSlider.Value, createUndoAction: BodyThicknessSlider.Value != _currentBodyThickness);
        PantsThicknessSlider.Changed += (_, value) =>
        {
            if (_currentPantsType == Clothes.PantsType.Pants) ChangePantsThickness(value, false); // others have a width of their own
        };
        PantsThicknessSlider.Released += (_, _) =>
            ChangePantsThickness(PantsThicknessSlider.Value, createUndoAction: PantsThicknessSlider.Value != _currentPantsThickness);
        for (var i = 0; i < ShirtGroup.Length; i++)
        {
            var cut = i;
            ShirtGroup[i].Changed += (_, _) => ChangeShirtType(cut);
            PantsGroup[i].Changed += (_, _) => ChangePantsType(cut);
        }
        Load(AvatarCustomization.GetCurrentAvatar());
        Start(ReadPurchases());
    }

    protected override void Destroyed()
    {
        Singleton<RewardsData>.Instance.BoosterBitsChanged -= UpdateBitsAndLevel;
        if (_itemMgr.Value == this) _itemMgr.Value = null;
    }

    void Load(NVAvatar avatar)
    {
        _tried = null;
        ChangeSkinColor(avatar.SkinColor.ToEngineColor(), false);
        ChangeEyeColor(avatar.EyeColor.ToEngineColor(), false);
        ChangeMainShirtColor(avatar.ShirtColor.ToEngineColor(), false);
        ChangeSecondaryShirtColor(avatar.ShirtColor2.ToEngineColor(), false);
        ChangeMainPantsColor(avatar.PantsColor.ToEngineColor(), false);
        ChangeSecondaryPantsColor(avatar.PantsColor2.ToEngineColor(), false);
        ChangeShoeColor(avatar.ShoeColor.ToEngineColor(), false);
        ChangeTexture(UndoType.ShirtLogo, Find(LogoList, avatar.Logo)?.Texture, false);
        ChangeTexture(UndoType.ShirtPattern, Find(PatternList, avatar.ShirtPattern)?.Texture, false);
        ChangeTexture(UndoType.PantsPattern, Find(PatternList, avatar.PantsPattern)?.Texture, false);
        AttachHair(Find(HairList, avatar.Hair)?.ObjectTemplate, false);
        ChangeHairColor(avatar.HairColor.ToEngineColor(), false);
        AttachGlasses(Find(GlassesList, avatar.Glasses)?.ObjectTemplate, false);
        SetBodyThickness(avatar.BodyThickness);
        UndoShirtType(Clothes.ShirtAt(avatar.ShirtType));
        UndoPantsType(Clothes.PantsAt(avatar.PantsType));
        SetPantsThickness(avatar.PantsThickness); // whoever wears others keeps it for later
        TakeBackRefused();
        _undoStack.Clear();
        Tell();

        static ItemData? Find(List<ItemData> items, int id) => items.Find(item => item.ID == id);
    }

    void Save(NVAvatar avatar)
    {
        PutBack();
        avatar.SkinColor = Stored(UndoType.Skin);
        avatar.EyeColor = Stored(UndoType.Eyes);
        avatar.ShoeColor = Stored(UndoType.Shoe);
        avatar.HairColor = Stored(UndoType.HairColor);
        (avatar.ShirtColor, avatar.ShirtColor2) = (Stored(UndoType.ShirtColorMain), Stored(UndoType.ShirtColorSecondary));
        (avatar.PantsColor, avatar.PantsColor2) = (Stored(UndoType.PantsColorMain), Stored(UndoType.PantsColorSecondary));
        avatar.Logo = IdOf(LogoList, _currentLogo);
        avatar.ShirtPattern = IdOf(PatternList, _currentShirtPattern);
        avatar.PantsPattern = IdOf(PatternList, _currentPantsPattern);
        avatar.ShirtType = Clothes.ShirtType.LongSleeve - _currentShirtType;
        avatar.PantsType = (int)_currentPantsType;
        avatar.Hair = IdOfWorn(HairList, _currentHair);
        avatar.Glasses = IdOfWorn(GlassesList, _currentGlasses);
        (avatar.BodyThickness, avatar.PantsThickness) = (_currentBodyThickness, _currentPantsThickness);

        NVColor Stored(UndoType kind) => NVColor.ToNuvelaColor(ColorOf(kind));
        static int IdOf(List<ItemData> items, Texture? texture) => items.Find(item => item.Texture == texture)?.ID ?? 0;
    }

    void ChangeTexture(UndoType kind, Texture? texture, bool createUndoAction)
    {
        ref var current = ref _currentLogo;
        if (kind == UndoType.ShirtPattern) current = ref _currentShirtPattern;
        else if (kind == UndoType.PantsPattern) current = ref _currentPantsPattern;
        if (createUndoAction) _undoStack.Push(new(kind) { TextureToUndo = current });
        current = texture;
        if (kind == UndoType.ShirtLogo) AvatarClothingMaterials.SetShirtLogo(texture);
        else if (kind == UndoType.ShirtPattern) AvatarClothingMaterials.SetShirtPattern(texture);
        else AvatarClothingMaterials.SetPantsPattern(texture);
        Tell();
    }

    void Wear(Clothes.ShirtType cut)
    {
        _currentShirtType = cut;
        AvatarClothingMaterials.ShirtTypeSet(cut);
        Tell();
    }

    /// <summary>Puts pants on, as full as they were before others were worn.</summary>
    void Wear(Clothes.PantsType cut)
    {
        _currentPantsType = cut;
        AvatarClothingMaterials.PantsTypeSet(cut);
        PantsThicknessSlider.Object.Parent!.IsActive = cut == Clothes.PantsType.Pants;
        SetPantsThickness(_currentPantsThickness);
        Tell();
    }

    void SetBodyThickness(float value)
    {
        ChangeBodyThickness(value, false);
        BodyThicknessSlider.Value = _currentBodyThickness = value;
    }

    void SetPantsThickness(float value)
    {
        _currentPantsThickness = value;
        PantsThicknessSlider.Value = value;
        if (_currentPantsType == Clothes.PantsType.Pants) ChangePantsThickness(value, false);
    }

    void Tell() => Changed.RaiseEvent(this, EventArgs.Empty);

    static void Choose(Toggle[] group, int chosen)
    {
        foreach (var toggle in group) toggle.IsChecked = false;
        group[chosen].IsChecked = true;
    }
}
