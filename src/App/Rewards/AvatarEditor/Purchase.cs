using NV.Cloud;
using NV.Cloud.DTO;

namespace NV.Rewards;

/// <summary>
/// Spends booster bits. One change to the student's record takes the price and gives the thing, so that nobody ever has one without the
/// other, whatever happens to machine and connection.
/// </summary>
static class Purchase
{
    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    /// <summary>
    /// Null if the student can't afford it or has it already. Otherwise it is the student's from now on. What belongs to it in other
    /// records goes along with the parcel: it is dropped with the purchase, if the bits turn out to have been spent on another machine.
    /// </summary>
    public static Parcel? Make(string kind, int id, int price) => Rewards.Buy(new() { Kind = kind, Id = id, Price = price });

    /// <summary>The numbers of what the student has paid for.</summary>
    public static IEnumerable<int> Paid(string kind) => Rewards.Bought.Where(item => item.Kind == kind).Select(static item => item.Id);
}
