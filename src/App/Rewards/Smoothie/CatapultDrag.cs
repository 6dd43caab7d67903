using NV.Input;

namespace NV.Rewards.Smoothie;

/// <summary>Lets the catapult be pulled to its place at first. From wherever it is let go it rolls on, as it does after a tap.</summary>
public class CatapultDrag : Component
{
    const float RollTime = 0.7f;

    internal Clickable _handle = null!;
    internal float LeftMaxDragDistance = -2.35f;

    /// <summary>The spoon throws only once it stands there; until then the reader knows one catapult.</summary>
    internal ScreenReaderElement _spoon = null!;

    /// <summary>The machine that has "catapultInPosition".</summary>
    internal StateMachine _gameplayFsm = null!;

    float _startXPosition, _offset;

    public bool CanDrag { get; private set; }

    public void EnableDrag() => CanDrag = true;

    protected override void Started()
    {
        _startXPosition = Object.Position.X;
        KeyboardTapping.Reach(_handle);
        _handle.PointerDown += (_, args) => _offset = Object.Position.X - PlaceOf(args);
        _handle.Drag += (_, args) =>
        {
            var x = Math.Clamp(PlaceOf(args) + _offset, LeftMaxDragDistance, _startXPosition);
            if (CanDrag) Object.Position = Object.Position with { X = x };
        };
        _handle.DragEnd += (_, _) => Roll();
        _handle.PointerClick += (_, _) => Roll();
    }

    protected override void Update()
    {
        if (!CanDrag || Object.Position.X > LeftMaxDragDistance + 0.001f) return;
        CanDrag = _handle.Object.IsActive = false;
        _spoon.IsOn = true;
        _gameplayFsm.Set("catapultInPosition", true);
    }

    void Roll()
    {
        if (CanDrag) Tween.Move(Object, Axis.X, LeftMaxDragDistance, RollTime).Ease(Ease.InOutQuad);
    }

    static float PlaceOf(PointerEventArgs args) => Camera.Main!.ScreenToWorld(args.EventData!.Position).X;
}
