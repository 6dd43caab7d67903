using Manager;
using NV.Cloud;
using NV.Cloud.DTO;

namespace NV.Rewards;

/// <summary>
/// Spends booster bits on something that the cloud lists in another record. It is the buyer's as soon as the lower balance is stored,
/// which names it; otherwise the buyer has the bits back.
/// </summary>
static class Purchase
{
    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    /// <param name="answered">Whether it is paid. Not called when the student leaves meanwhile, who then keeps the bits.</param>
    public static void Make(BoughtItem item, Action<bool> answered) => NetworkRequestManager.Instance!.HandleRequest(Pay(item, answered));

    /// <summary>The numbers of what the student has paid for.</summary>
    public static IEnumerable<int> Paid(string kind) => Rewards.Bought.Where(item => item.Kind == kind).Select(item => item.Id);

    static IEnumerator<Wait> Pay(BoughtItem item, Action<bool> answered)
    {
        var rewards = Rewards;
        if (!rewards.SuccessfullyDownloaded || rewards.BoosterBits < item.Price)
        {
            answered(false);
            yield break;
        }
        var signIn = SignIn.Number;
        var isStored = false;
        rewards.RemoveBoosterBits(item.Price, BoosterBitsOperation.ItemBought);
        rewards.BeingPaid.Add(item);
        yield return rewards.Save(success => isStored = success);
        if (signIn != SignIn.Number) yield break;
        rewards.BeingPaid.Remove(item);
        if (isStored) rewards.Bought.Add(item);
        else rewards.RefundOldBoosterBits(item.Price, BoosterBitsOperation.GeneralOperation);
        answered(isStored);
    }
}
