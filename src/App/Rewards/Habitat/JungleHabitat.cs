using NV.Cloud;
using NV.Cloud.DTO;
using NV.Input;

namespace NV.Activities.JungleHabitat;

/// <summary>A thing on the island, as it is stored: x is its first column, z its first row.</summary>
public class Item
{
    public string itemID = "";
    public float xPosition, yPosition, zPosition;
    public int rotationSetting;

    public bool IsSame(Item other) =>
        (itemID, xPosition, zPosition, rotationSetting) == (other.itemID, other.xPosition, other.zPosition, other.rotationSetting);
}

public class JungleHabitatDataSerializable
{
    public Item[] items = [];
}

/// <summary>
/// The student's own island. Each thing that is bought, moved or sold is a change of its own to what is stored, so that nothing has to be
/// saved at the end.
/// </summary>
public class JungleHabitat : Component
{
    /// <summary>How many seconds it takes until the next thing comes alive, and how long that lasts.</summary>
    const float Calm = 6, Lively = 2;

    internal ItemSpawner _itemSpawner = null!;

    /// <summary>The airship that opens the shop.</summary>
    internal Clickable _airship = null!;

    internal Clickable _back = null!;

    /// <summary>Loads the island. Without the stored one nothing is sold: it would stand on what is there already.</summary>
    public IEnumerator<Wait> LoadStudentData()
    {
        _airship.Object.IsActive = false;
        if (TokenData.Instance.id != "")
        {
            var loading = Start(LoadItems());
            yield return Start(YieldableHelpers.WaitShortly(() => loading.IsDone));
        }
        Start(Enliven());
    }

    public bool IsSelling() => _airship.Object.IsActive;

    protected override void Created()
    {
        _airship.PointerClick += (_, _) => _itemSpawner.OpenShop();
        _back.PointerClick += (_, _) => _itemSpawner.CloseShop();
    }

    IEnumerator<Wait> LoadItems()
    {
        var request = CloudCommunication.GetStudentDataValue<JungleHabitatDataSerializable>(nameof(StudentDataKey.MonkeyBusiness));
        yield return request;
        foreach (var item in request.Result?.items ?? []) _itemSpawner.InstantiateAndForcePlaceByID(item);
        _itemSpawner._held._monkey.StandAside();
        _airship.Object.IsActive = request.Success;
    }

    IEnumerator<Wait> Enliven()
    {
        while (true)
        {
            yield return Wait.Seconds(Calm);
            var able = _itemSpawner.Placed.Where(static item => item is { _lively: not null, IsPlacing: false }).ToList();
            if (able.Count > 0) Start(able[Chance.Int(0, able.Count)].ComeAlive(Lively));
        }
    }
}
