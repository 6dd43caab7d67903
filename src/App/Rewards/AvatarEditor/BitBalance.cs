using System.Globalization;

namespace NV.Rewards;

/// <summary>Shows on its text how many booster bits the student has.</summary>
public class BitBalance : Component
{
    protected override void Started()
    {
        Singleton<RewardsData>.Instance.BoosterBitsChanged += Show;
        Show(this, EventArgs.Empty);
    }

    protected override void Destroyed() => Singleton<RewardsData>.Instance.BoosterBitsChanged -= Show;

    void Show(object? sender, EventArgs args) =>
        Get<Label>()!.Text = Singleton<RewardsData>.Instance.BoosterBits.ToString("N0", CultureInfo.InvariantCulture);
}
