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
    /// Buys a thing; null if the student can't afford it or has it already. Otherwise it is the student's from now on. What belongs to it
    /// in other records goes along with the parcel: it is dropped with the purchase, if the bits turn out to have been spent on another
    /// machine.
    /// </summary>
    public static Parcel? Make(string kind, int id, int price) => Tell(Rewards.Buy(new() { Kind = kind, Id = id, Price = price }));

    /// <summary>Buys a thing of which a student can have many: it gets a number of its own.</summary>
    /// <param name="along">What another record says of it.</param>
    public static Parcel? Make(ShopItemData thing, RecordChange? along = null) =>
        Tell(Rewards.Buy(new() { Kind = thing.Id, Id = Chance.Int(1, int.MaxValue), Price = thing.Cost }, along));

    /// <summary>Takes back a thing of which a student can have many, for its whole price.</summary>
    /// <param name="from">Takes it out of another record. Without that nothing is paid.</param>
    public static void Undo(ShopItemData thing, RecordChange from) => Rewards.Refund(thing.Id, thing.Cost, from);

    /// <summary>Whether a thing could not be paid for after all. What was bought on another machine, too, stays the student's.</summary>
    public static bool IsLost(Parcel payment, string kind, int id) => payment.IsRefused && !Paid(kind).Contains(id);

    /// <summary>Lets what comes after it be done only if the student hasn't bought a thing on another machine, either.</summary>
    public static RecordChange Lacks(string kind, int id) => RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable())
        .Lack(nameof(RewardsDataSerializable.BoughtItems), new() { [nameof(BoughtItem.Kind)] = kind, [nameof(BoughtItem.Id)] = id });

    /// <summary>Tells those who can't see the balance that it was paid.</summary>
    static Parcel? Tell(Parcel? payment)
    {
        if (payment != null) ScreenReader.TellFirst("bought");
        return payment;
    }

    /// <summary>The numbers of what the student has paid for.</summary>
    public static IEnumerable<int> Paid(string kind) => Rewards.Bought.Where(item => item.Kind == kind).Select(static item => item.Id);
}
