using NV.Input;

namespace NV.Activities.JungleHabitat;

/// <summary>Enter takes a thing of the island, arrows move it tile by tile, and Enter puts it there.</summary>
public class KeyboardFurnishing : KeyboardTarget
{
    HeldItem? _held;
    PlaceableItem? _item;

    protected override bool CanUse => Get<Clickable>() is { Enabled: true };

    bool IsHeld => _item.Live != null && _held.Live?.Item == _item;

    public void Begin(HeldItem held, PlaceableItem item) => (_held, _item) = (held, item);

    protected override void Use()
    {
        if (IsHeld) _held!.Place();
        else _held!.Hold(_item!);
        Focus.Set(Object);
    }

    protected override bool Move(Vector2 direction)
    {
        if (IsHeld) _held!.Step((int)direction.X, -(int)direction.Y);
        return IsHeld;
    }
}
