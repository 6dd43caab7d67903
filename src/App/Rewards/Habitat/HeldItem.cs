using NV.Input;
using NV.Rewards;

namespace NV.Activities.JungleHabitat;

/// <summary>The thing that the student holds, with buttons below it: one at a time. A new one is paid for when it stays.</summary>
public class HeldItem : Component
{
    /// <summary>How far the buttons reach to each side, and down to the lower edge of the screen with the bar.</summary>
    const float HalfRow = 164 / 120f, Lowest = 250 / 120f;

    internal ItemSpawner _spawner = null!;
    internal Monkey _monkey = null!;
    internal Clickable _left = null!, _right = null!, _done = null!;

    /// <summary>The buttons to give back what is new, and to sell what has been paid for.</summary>
    internal Clickable _giveBack = null!, _sell = null!;

    /// <summary>The row of buttons below the thing.</summary>
    internal SceneObject _buttons = null!;

    /// <summary>The airship, which can't be used meanwhile.</summary>
    internal Clickable _airship = null!;

    internal AudioClip? _noSound;

    /// <summary>The help that says how to put a thing down.</summary>
    internal IslandHelp _help = null!;

    /// <summary>The two taps before it stays, and before it is sold: nobody may do that by chance, whatever else was tapped.</summary>
    readonly DoubleTap _tap = new(), _sale = new();

    public PlaceableItem? Item { get; private set; }

    public void Listen(PlaceableItem item)
    {
        var handle = item.Handle;
        handle.Get<KeyboardFurnishing>()!.Begin(this, item);
        handle.PointerClick += (_, _) => Hold(item);
        handle.DragStart += (_, args) =>
        {
            Hold(item);
            if (Item == item) item.BeginDrag(args);
        };
        handle.Drag += (_, args) =>
        {
            if (Item == item) item.DoPlacing(args);
            Show();
        };
        handle.DragEnd += (_, _) =>
        {
            if (Item == item) item.EndDrag();
            Show();
        };
    }

    public void Hold(PlaceableItem item)
    {
        if (Item.Live != null) return;
        Item = item;
        item.SelectItem();
        _tap.Begin();
        _sale.Begin();
        _monkey.SetMonkeyActive(false);
        _airship.Enabled = false;
        Show();
        _help.TakeOver();
    }

    public void Step(int columns, int rows) => Change(item => item.Step(columns, rows));

    public void Place()
    {
        if (Item.Live is not { } item || !_tap.IsOver || !item.AttemptPlace()) return;
        if (item.PIData != null) _spawner.MoveItem(item);
        else if (!_spawner.BuyItem(item))
        {
            AudioManager.PlayEffect(_noSound);
            _spawner.SellItem(item);
        }
        LetGo();
    }

    /// <summary>Sells the thing, or just gives it back if it hasn't been paid for.</summary>
    public void Sell()
    {
        if (!_sale.IsOver) return;
        if (Item.Live is { } item) _spawner.SellItem(item);
        LetGo();
    }

    protected override void Created()
    {
        _left.PointerClick += (_, _) => Change(static item => item.RotateLeft());
        _right.PointerClick += (_, _) => Change(static item => item.RotateRight());
        _left._countsEachTap = _right._countsEachTap = true;
        _done.PointerClick += (_, _) => Place();
        _giveBack.PointerClick += (_, _) => Sell();
        _sell.PointerClick += (_, _) => Sell();
        _spawner._grid.TileInGridClicked += (_, args) => Change(item => item.MoveTo(new(args.Tile.Column, args.Tile.Row)));
        _buttons.IsActive = false;
        GlobalEventManager.Instance!.OnLeave += KeepMoved;
    }

    protected override void Destroyed() => GlobalEventManager.Instance.Live?.OnLeave -= KeepMoved;

    /// <summary>The buttons stay with a thing that flies back, and go with one that was taken back.</summary>
    protected override void Update()
    {
        if (Item.Live is { } item) PlaceButtons(item.Object.Position);
        else if (_buttons.IsActive) LetGo();
    }

    /// <summary>Keeps what was moved where the student saw it last, when it leaves; what is new hasn't been bought.</summary>
    void KeepMoved(object? sender, EventArgs args)
    {
        if (Item.Live is { PIData: not null, IsInValidLocation: true } item) _spawner.MoveItem(item);
    }

    /// <summary>Places the buttons near a thing, so that all of them are on the screen.</summary>
    void PlaceButtons(Vector3 place)
    {
        var (corner, opposite) = (Camera.Main!.ViewportToWorld(Vector2.Zero), Camera.Main.ViewportToWorld(Vector2.One));
        place.X = Math.Clamp(place.X, corner.X + HalfRow, opposite.X - HalfRow);
        _buttons.Position = place with { Y = Math.Max(place.Y, corner.Y + Lowest) };
    }

    void Change(Action<PlaceableItem> change)
    {
        if (Item.Live is not { } item) return;
        change(item);
        if (item.PIData != null) _tap.Use(); // what is new has still to be paid for, and may have been changed by chance
        Show();
    }

    void LetGo()
    {
        Item = null;
        _buttons.IsActive = false;
        _monkey.SetMonkeyActive(true);
        _airship.Enabled = true;
        _help.GiveBack();
    }

    void Show()
    {
        if (Item.Live is not { } item) return;
        _buttons.IsActive = true;
        Update();
        _giveBack.Object.IsActive = item.PIData == null;
        _sell.Object.IsActive = item.PIData != null;
        _done.Enabled = item.IsInValidLocation;
        _done.Get<PressButton>()!.IsInteractable = item.IsInValidLocation;
    }
}
