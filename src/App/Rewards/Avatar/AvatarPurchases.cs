using NV.Cloud;

/// <summary>The numbers of the items that a student has bought; one list serves the patterns of shirts and pants.</summary>
public class AvatarPurchases
{
    public int[] Hair = [], Glasses = [], Pattern = [], Logo = [];

    /// <param name="payment">It is stored only if that is made.</param>
    public void UpdateHair(List<int> newList, Parcel? payment = null) => Update(out Hair, newList, payment);
    public void UpdateGlasses(List<int> newList, Parcel? payment = null) => Update(out Glasses, newList, payment);
    public void UpdatePattern(List<int> newList, Parcel? payment = null) => Update(out Pattern, newList, payment);
    public void UpdateLogo(List<int> newList, Parcel? payment = null) => Update(out Logo, newList, payment);

    /// <summary>Adds all of it to what the student has in the cloud, unless that could not be read.</summary>
    public void SavePurchases(Parcel? payment = null)
    {
        if (SessionDataManager.Instance.Live is not { } session || !session.MaySave(StudentDataKey.AvatarPurchases)) return;
        session.AvatarPurchases = this;
        var change = RecordChange.To(StudentDataKey.AvatarPurchases, new AvatarPurchases());
        foreach (var (list, items) in new[] { (nameof(Hair), Hair), (nameof(Glasses), Glasses), (nameof(Pattern), Pattern),
            (nameof(Logo), Logo) })
            foreach (var item in items) change.Include(list, item);
        Outbox.Instance.Change(change, payment);
    }

    void Update(out int[] items, List<int> newList, Parcel? payment)
    {
        items = [.. newList];
        SavePurchases(payment);
    }
}
