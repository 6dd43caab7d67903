using NV.Input;

namespace NV.Effects;

/// <summary>The colour of an object, whatever it is made of: a picture in the world, one in the interface layer, or text.</summary>
public static class ObjectColor
{
    /// <summary>What carries the colour; none where there is nothing to see on the object itself.</summary>
    public static Visual? CarrierOf(SceneObject target) => target.Get<Sprite>() ?? target.Get<Image>() ?? (Visual?)target.Get<Label>();

    extension(SceneObject target)
    {
        /// <summary>White for an object without a look.</summary>
        public Color LookColor
        {
            get => CarrierOf(target)?.Color ?? Color.White;
            set
            {
                if (CarrierOf(target) is { } carrier) carrier.Color = value;
            }
        }

        /// <summary>
        /// What an effect gives the object for a while. A disabled button keeps its own colour, or it would look enabled.
        /// </summary>
        public Color EffectColor
        {
            get => target.LookColor;
            set
            {
                if (target.Get<NVButton>() is not { ButtonState: NVButtonState.Disable }) target.LookColor = value;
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
}
