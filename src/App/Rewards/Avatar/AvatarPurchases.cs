using NV.Cloud;

namespace NV.Rewards;

/// <summary>The numbers of the items that a student has bought; one list serves the patterns of shirts and pants.</summary>
public class AvatarPurchases
{
    public int[] Hair = [], Glasses = [], Pattern = [], Logo = [];

    /// <param name="payment">It is stored only if that is made.</param>
    public void UpdateHair(List<int> newList, Parcel? payment = null) => Update(nameof(Hair), ref Hair, newList, payment);
    public void UpdateGlasses(List<int> newList, Parcel? payment = null) => Update(nameof(Glasses), ref Glasses, newList, payment);
    public void UpdatePattern(List<int> newList, Parcel? payment = null) => Update(nameof(Pattern), ref Pattern, newList, payment);
    public void UpdateLogo(List<int> newList, Parcel? payment = null) => Update(nameof(Logo), ref Logo, newList, payment);

    /// <summary>Adds all purchases to what the student has in the cloud, unless that could not be read.</summary>
    public void SavePurchases(Parcel? payment = null) => Save(payment, (nameof(Hair), Hair), (nameof(Glasses), Glasses),
        (nameof(Pattern), Pattern), (nameof(Logo), Logo));

    /// <summary>Takes an item away that could not be paid for after all.</summary>
    internal void Remove(string kind, int item)
    {
        ref var items = ref kind == nameof(Hair) ? ref Hair : ref kind == nameof(Glasses) ? ref Glasses
            : ref kind == nameof(Logo) ? ref Logo : ref Pattern;
        items = [.. items.Where(other => other != item)];
    }

    /// <summary>Adds what is new, with its payment: what came before it may still turn out not to be paid.</summary>
    void Update(string list, ref int[] items, List<int> newList, Parcel? payment)
    {
        int[] added = [.. newList.Except(items)];
        items = [.. newList];
        Save(payment, (list, added));
    }

    void Save(Parcel? payment, params (string List, int[] Items)[] added)
    {
        if (SessionDataManager.Instance.Live is not { } session || !session.MaySave(StudentDataKey.AvatarPurchases)) return;
        session.AvatarPurchases = this;
        var change = RecordChange.To(StudentDataKey.AvatarPurchases, new AvatarPurchases());
        foreach (var (list, items) in added)
            foreach (var item in items) change.Include(list, item);
        if (change.Edits.Count > 0) Outbox.Instance.Change(change, payment);
    }
}
