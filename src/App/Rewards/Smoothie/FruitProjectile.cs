namespace NV.Rewards.Smoothie;

/// <summary>A fruit that the catapult throws. Each kind has its own way to start, to be tapped while it flies, and to land.</summary>
public abstract class FruitProjectile : Component
{
    internal FruitType fruitType;

    /// <summary>The body that flies; it is off until it is thrown.</summary>
    internal Weight rb = null!;

    internal Color SplashEffectColor = Color.White;
    internal float SplashEffectScale = 0.5f;
    internal JuiceSplash? splashEffect;
    internal AudioClip? _splashSound;

    public enum FruitType { Lime, Pomegranate, Banana, Watermelon, Coconut, Ice, Target, Potion, Timer }

    /// <summary>Whether a tap while it flies is for it.</summary>
    public virtual bool TakesClicks => false;

    public virtual void ClickAction() { }

    /// <summary>Does what follows when it has come to the ground.</summary>
    public virtual void Hit() => HitAction();

    public virtual void LaunchAction() { }

    public virtual void ShowSplashEffect()
    {
        splashEffect.Live?.Show(Object.Position, SplashEffectColor, SplashEffectScale);
        AudioManager.PlayEffect(_splashSound);
    }

    public void HitAction()
    {
        ShowSplashEffect();
        AudioManager.PlayEffect(_splashSound);
        Object.Destroy();
    }

    /// <summary>Throws a copy of a fruit from a place.</summary>
    internal static FruitProjectile Throw(FruitProjectile template, SceneObject? world, Vector3 from, Vector2 speed, JuiceSplash? splash)
    {
        var fruit = template.Object.Copy(world, from).Get<FruitProjectile>()!;
        fruit.splashEffect = splash;
        fruit.Object.IsActive = fruit.rb.IsOn = true;
        (fruit.rb.Speed, fruit.rb.Spin) = (speed, -90);
        return fruit;
    }
}

/// <summary>The juice that bursts out of a fruit.</summary>
public class JuiceSplash : Component
{
    const float Burst = 0.15f, Stay = 0.25f;

    internal Sprite _juice = null!;

    Tween? _growing, _fading;

    public Color Color => _juice.Color.WithAlpha(1);

    public void Show(Vector3 place, Color color, float scale)
    {
        _growing?.Stop();
        _fading?.Stop();
        Object.Position = place with { Z = Object.Position.Z };
        Object.LocalScale = new(scale * 0.3f, scale * 0.3f, 1);
        _juice.Color = color;
        Object.IsActive = true;
        _growing = Tween.Scale(Object, new Vector3(scale, scale, 1), Burst).Ease(Ease.OutBack);
        _fading = Tween.Fade(_juice, 0, 0.1f).Delay(Burst + Stay).Then(() => Object.IsActive = false);
    }
}
