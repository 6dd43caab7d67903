using System.Globalization;

namespace NV.Rewards;

/// <summary>What a shop sells, as its text says it.</summary>
public class ShopPOCO
{
    /// <summary>Whether there are several kinds of things; otherwise there is only the first.</summary>
    public bool UseTabs;
    public List<ShopTabData> Tabs = [];
}

/// <summary>Lists the things of one kind.</summary>
public class ShopTabData : IAfterDeserialize
{
    public string Name = "", Image = "", Id = "";
    public int Priority, Level;
    public List<ShopItemData> Items = [];

    /// <summary>The number of a view that is shown in place of things; empty for none.</summary>
    public string CustomInterface = "";

    [NonSerialized] public int CustomInterfaceIndex = -1;

    public void AfterDeserialize() =>
        CustomInterfaceIndex = int.TryParse(CustomInterface, CultureInfo.InvariantCulture, out var index) ? index : -1;
}

public class ShopItemData
{
    public string Name = "", Image = "", Id = "";
    public int Priority, Level;

    /// <summary>What it costs in booster bits.</summary>
    public int Cost;
}
