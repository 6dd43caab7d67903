using System.Globalization;

namespace NV.Rewards;

/// <summary>What a shop sells, as its text says it.</summary>
public class ShopPOCO
{
    /// <summary>Otherwise there is one kind of things only: the first.</summary>
    public bool UseTabs;
    public List<ShopTabData> Tabs = [];
}

/// <summary>Things of one kind.</summary>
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

    /// <summary>Booster bits.</summary>
    public int Cost;
}
