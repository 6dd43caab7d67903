namespace NV.Rewards;

/// <summary>Something that an avatar can wear.</summary>
public class ItemData
{
    public string Name = "";
    public int ID;

    /// <summary>What it costs in booster bits; 0 is free.</summary>
    public int Price;

    public int LevelReq;
    public Color Color = Color.White;

    /// <summary>The picture on the item's button; without one, the texture.</summary>
    public Picture? Sprite;

    /// <summary>The texture of a pattern or logo.</summary>
    public Texture? Texture;

    /// <summary>The object for hair or glasses; copies of it are worn.</summary>
    public SceneObject? ObjectTemplate;

    public ItemData() { }

    public ItemData(ItemData other) => (Name, ID, Price, LevelReq, Color, Sprite, Texture, ObjectTemplate) =
        (other.Name, other.ID, other.Price, other.LevelReq, other.Color, other.Sprite, other.Texture, other.ObjectTemplate);
}

public class ItemSortByLevelThenPriceThenNameAscending : IComparer<ItemData>
{
    public int Compare(ItemData? a, ItemData? b)
    {
        if (a == b || a is null || b is null) return 0;
        var order = (a.LevelReq, a.Price).CompareTo((b.LevelReq, b.Price));
        return order != 0 ? order : string.CompareOrdinal(a.Name, b.Name);
    }
}
