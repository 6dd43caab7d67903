namespace NV.Rewards.Smoothie;

public class LimeProjectile : FruitProjectile;

/// <summary>Flies until it is tapped: then it stops and falls straight down.</summary>
public class PomProjectile : FruitProjectile
{
    internal SceneObject? pomParticleEffect;
    internal AudioClip? bombSound;
    internal float dropSpeedMultiplier = 1.5f;

    public override bool TakesClicks => true;

    public override void ClickAction()
    {
        rb.Speed = new(0, -dropSpeedMultiplier);
        pomParticleEffect.Live?.IsActive = true;
        AudioManager.PlayEffect(bombSound);
    }
}

/// <summary>Becomes several when it is tapped, of which one flies on as before.</summary>
public class BananaProjectile : FruitProjectile
{
    /// <summary>The template of a single banana.</summary>
    internal FruitProjectile banana = null!;

    internal int numBananas = 3;
    internal float _multiplier = 2;
    internal AudioClip? bananaSplitSound;

    public override bool TakesClicks => true;

    public override void ClickAction()
    {
        for (var i = 0; i < numBananas; i++)
            Throw(banana, Object.Parent, Object.Position, rb.Speed + new Vector2(Math.Min(i - 1, 1) * _multiplier, 0), splashEffect);
        AudioManager.PlayEffect(bananaSplitSound);
        Object.Destroy();
    }
}

/// <summary>Grows while it flies.</summary>
public class WatermelonProjectile : FruitProjectile
{
    internal Vector3 watermelonSize = new(1.8f, 1.8f, 1);

    public override void LaunchAction() => Tween.Scale(Object, watermelonSize, 0.5f);
}

/// <summary>Bounces off the sand, and bursts some time later.</summary>
public class CoconutProjectile : FruitProjectile
{
    const float RollTime = 4;

    internal AudioClip? coconutBounceSound;

    bool hit;

    public IEnumerator<Wait> WaitToDestroy()
    {
        hit = true;
        yield return Wait.Seconds(RollTime);
        HitAction();
    }

    protected override void Created() => rb.Hit += (_, _) =>
    {
        AudioManager.PlayEffect(coconutBounceSound);
        if (!hit) Start(WaitToDestroy());
    };
}

/// <summary>Leaves ice on the ground.</summary>
public class IceProjectile : FruitProjectile
{
    /// <summary>After how many seconds the ice melts if the monkey doesn't come by.</summary>
    const float MeltTime = 20;

    /// <summary>The ice that is copied; it lies where it belongs, but for its x.</summary>
    internal SceneObject iceColliderPrefab = null!;

    public override void Hit()
    {
        AudioManager.PlayEffect(_splashSound);
        var place = iceColliderPrefab.Position with { X = Object.Position.X };
        var ice = iceColliderPrefab.Copy(iceColliderPrefab.Parent, place, MonkeyController.GroundIce);
        ice.IsActive = true;
        ice.Destroy(MeltTime);
        Object.Destroy();
    }
}

/// <summary>Lets the monkey grow.</summary>
public class PotionProjectile : FruitProjectile;

/// <summary>Tells fruit that falls onto it that it has landed.</summary>
public class GroundCollider : Component
{
    protected override void TriggerEnter(Collider other) => other.Object.Get<FruitProjectile>()?.Hit();
}
