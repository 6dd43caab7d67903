/// <summary>The numbers of the items that a student has bought; one list serves the patterns of shirts and pants.</summary>
public class AvatarPurchases
{
    public int[] Hair = [], Glasses = [], Pattern = [], Logo = [];

    public void UpdateHair(List<int> newList) => Update(out Hair, newList);
    public void UpdateGlasses(List<int> newList) => Update(out Glasses, newList);
    public void UpdatePattern(List<int> newList) => Update(out Pattern, newList);
    public void UpdateLogo(List<int> newList) => Update(out Logo, newList);

    /// <summary>Stores all of it, unless that would write over purchases that could not be read.</summary>
    public void SavePurchases()
    {
        if (SessionDataManager.Instance.Live is not { } session || !session.MaySave(StudentDataKey.AvatarPurchases)) return;
        session.AvatarPurchases = this;
        session.Save(StudentDataKey.AvatarPurchases, JsonRecord.Write(this));
    }

    void Update(out int[] items, List<int> newList)
    {
        items = [.. newList];
        SavePurchases();
    }
}
