using NV.Input;

namespace NV.Effects;

/// <summary>
/// The colour of an object, whatever it is made of: a picture in the world, one in the interface layer, text, or something solid, of which
/// a button says how much it colours.
/// </summary>
public static class ObjectColor
{
    /// <summary>What carries the colour; none where there is nothing to see on the object itself.</summary>
    public static Visual? CarrierOf(SceneObject target) => target.Get<Sprite>() ?? target.Get<Image>() ?? (Visual?)target.Get<Label>();

    extension(SceneObject target)
    {
        /// <summary>Whether there is something to be coloured.</summary>
        public bool HasLook => CarrierOf(target) != null || SolidsOf(target).Exists(static solid => solid.Materials.Length > 0);

        /// <summary>White for an object without a look. Something solid that gets its own again is as it was in all its parts.</summary>
        public Color LookColor
        {
            get => CarrierOf(target)?.Color ?? FirstOf(target).Seen?.Color ?? Color.White;
            set
            {
                if (CarrierOf(target) is { } carrier) carrier.Color = value;
                else if (SolidsOf(target) is { Count: > 0 } solids)
                {
                    var isOwn = FirstOf(target).Own?.Color == value;
                    foreach (var solid in solids) solid.Tint(isOwn ? default(Color?) : value, PartOf(target, solid));
                }
            }
        }

        /// <summary>The picture that the object shows.</summary>
        public Picture? LookPicture
        {
            get => target.Get<Sprite>() is { } sprite ? sprite.Picture : target.Get<Image>()?.Picture;
            set
            {
                if (target.Get<Sprite>() is { } sprite) sprite.Picture = value;
                else if (target.Get<Image>() is { } image) image.Picture = value;
            }
        }
    }

    static List<Model> SolidsOf(SceneObject target) => target.Get<NVButton>() is { _includeChildMeshRenderers: true }
        ? target.GetAllBelow<Model>(withInactive: true) : [.. target.GetAll<Model>()];

    /// <summary>The part of something solid that a button colours, or −1 for all.</summary>
    static int PartOf(SceneObject target, Model solid) =>
        target.Get<NVButton>() is { _materialIndex: var part } && part < solid.Materials.Length ? part : -1;

    /// <summary>What tells the colour of something solid, as it is seen and as it was made.</summary>
    static (Material? Seen, Material? Own) FirstOf(SceneObject target)
    {
        if (SolidsOf(target).Find(static solid => solid.Materials.Length > 0) is not { } first) return default;
        var part = Math.Max(0, PartOf(target, first));
        return (first.Seen(part), first.Materials[part]);
    }
}
