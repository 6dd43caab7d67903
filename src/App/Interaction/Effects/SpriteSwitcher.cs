namespace NV.Effects;

/// <summary>Shows one of three pictures; scenes and animations call it by name.</summary>
public class SpriteSwitcher : Component
{
    public Sprite spriteRenderer;
    public Picture? correctSprite, wrongSprite, neutralSprite;

    public enum SpriteState { CORRECT, WRONG, NEUTRAL }

    public void SwitchSprite(SpriteState state)
    {
        if (!Enum.IsDefined(state)) return;
        spriteRenderer.Picture = state switch
        {
            SpriteState.CORRECT => correctSprite,
            SpriteState.WRONG => wrongSprite,
            _ => neutralSprite,
        };
    }
}
