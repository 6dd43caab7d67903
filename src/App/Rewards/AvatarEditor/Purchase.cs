using NV.Cloud;
using Manager;

namespace NV.Rewards;

/// <summary>
/// Spends booster bits on something that the cloud keeps in another record: the buyer gets it once the lower balance is stored, or the
/// bits back.
/// </summary>
static class Purchase
{
    /// <param name="answered">Whether it is paid. Not called when the student leaves meanwhile, who then keeps the bits.</param>
    public static void Make(int price, Action<bool> answered) => NetworkRequestManager.Instance!.HandleRequest(Pay(price, answered));

    static IEnumerator<Wait> Pay(int price, Action<bool> answered)
    {
        var rewards = Singleton<RewardsData>.Instance;
        if (!rewards.SuccessfullyDownloaded || rewards.BoosterBits < price)
        {
            answered(false);
            yield break;
        }
        var signIn = SignIn.Number;
        var isStored = false;
        rewards.RemoveBoosterBits(price, BoosterBitsOperation.ItemBought);
        rewards.Reserved += price;
        yield return rewards.Save(success => isStored = success);
        if (signIn != SignIn.Number) yield break;
        rewards.Reserved -= price;
        if (!isStored) rewards.RefundOldBoosterBits(price, BoosterBitsOperation.GeneralOperation);
        answered(isStored);
    }
}
