namespace NV.Rewards;

/// <summary>An avatar's body with all that it can wear. It looks like the record that it was given last.</summary>
public class AvatarFigure : Component
{
    internal AvatarClothingMaterials _avatarClothingMaterials = null!;
    internal List<ItemData> _hairList = [], _glassesList = [], _patternList = [], _logoList = [];

    /// <summary>The second colour of the skin is that of the hair, for the brows.</summary>
    internal Material _sharedSkinMaterial = null!, _sharedEyeMaterial = null!, _sharedShoeMaterial = null!;

    internal SceneObject _hairAnchor = null!, _glassesAnchor = null!;
    internal Model? _body, _skirt;

    public void LoadAvatar(NVAvatar nvAvatar)
    {
        _sharedSkinMaterial.Color = nvAvatar.SkinColor.ToEngineColor();
        _sharedSkinMaterial.SecondColor = nvAvatar.HairColor.ToEngineColor();
        _sharedEyeMaterial.Color = nvAvatar.EyeColor.ToEngineColor();
        _sharedShoeMaterial.Color = nvAvatar.ShoeColor.ToEngineColor();

        var clothes = _avatarClothingMaterials;
        clothes.ShirtColor(nvAvatar.ShirtColor.ToEngineColor(), true);
        clothes.ShirtColor(nvAvatar.ShirtColor2.ToEngineColor(), false);
        clothes.PantsColor(nvAvatar.PantsColor.ToEngineColor(), true);
        clothes.PantsColor(nvAvatar.PantsColor2.ToEngineColor(), false);
        clothes.SetShirtPattern(Find(_patternList, nvAvatar.ShirtPattern)?.Texture);
        clothes.SetPantsPattern(Find(_patternList, nvAvatar.PantsPattern)?.Texture);
        clothes.SetShirtLogo(Find(_logoList, nvAvatar.Logo)?.Texture);
        clothes.ShirtTypeSet(AvatarClothingMaterials.ShirtAt(nvAvatar.ShirtType));
        clothes.PantsTypeSet(AvatarClothingMaterials.PantsAt(nvAvatar.PantsType));
        if (AvatarClothingMaterials.PantsAt(nvAvatar.PantsType) == AvatarClothingMaterials.PantsType.Pants)
            SetWeight(_body, "BodyPants", nvAvatar.PantsThickness);
        SetWeight(_body, "BodyHeavy", nvAvatar.BodyThickness);
        _skirt.Live?.SetWeight(0, nvAvatar.BodyThickness * 100);

        if (Attach(_hairAnchor, Find(_hairList, nvAvatar.Hair)) is { } worn && worn.Get<StateMachine>() is { } hair)
        {
            worn.Get<AvatarHair>()?.Show(nvAvatar.HairColor.ToEngineColor()); // while the figure wakes, its machine can't yet
            hair.Set("HairColor", nvAvatar.HairColor.ToEngineColor());
            hair.Send("Clicked");
        }
        Attach(_glassesAnchor, Find(_glassesList, nvAvatar.Glasses));
    }

    static ItemData? Find(List<ItemData> items, int id) => items.Find(item => item.ID == id);

    static void SetWeight(Model? body, string shape, float part) => body.Live?.SetWeight(body!.Mesh!.ShapeIndex(shape), part * 100);

    /// <summary>Puts on a copy of an item, in place of what was worn there.</summary>
    static SceneObject? Attach(SceneObject anchor, ItemData? item)
    {
        foreach (var worn in anchor.Children.ToList()) worn.DestroyNow();
        if (item?.ObjectTemplate.Live is not { } template) return null;
        var copy = template.Copy(anchor, name: template.Name);
        copy.IsActive = true;
        return copy;
    }
}
