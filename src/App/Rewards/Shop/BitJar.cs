namespace NV.Rewards;

/// <summary>A jar in which a student's booster bits lie: a layer for each hundred, as many as find room.</summary>
public class BitJar : Component
{
    const int Layer = 100;

    /// <summary>The pictures from the empty jar to the full one.</summary>
    internal Picture[] _layers = [];

    protected override void Started()
    {
        Singleton<RewardsData>.Instance.BoosterBitsChanged += Show;
        Show(this, EventArgs.Empty);
    }

    protected override void Destroyed() => Singleton<RewardsData>.Instance.BoosterBitsChanged -= Show;

    /// <summary>Shows how full it is. Only a student who has nothing sees an empty one.</summary>
    void Show(object? sender, EventArgs args) => Get<Sprite>()!.Picture =
        _layers[Math.Clamp((Singleton<RewardsData>.Instance.BoosterBits + Layer - 1) / Layer, 0, _layers.Length - 1)];
}
