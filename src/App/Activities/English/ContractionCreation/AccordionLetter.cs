using NV.Input;

namespace NV.Activities.ContractionCreation;

/// <summary>A letter that waits on a tile, stands large on the paper of its fold, and flies off as a note when nobody needs it.</summary>
public class AccordionLetter : Component
{
    const float PlacedSize = 1.22f, FlightTime = 1.5f;

    internal SceneObject[] _tile = [];
    internal SceneObject _letter = null!, _note = null!;

    /// <summary>Whether the letter lies on a fold.</summary>
    public bool IsPlaced { get; set; }

    public void Begin()
    {
        Tweens.Stop(Object);
        (Object.LocalScale, Object.LocalAngle, IsPlaced, _note.IsActive) = (Vector3.One, 0, false, false);
        Update();
    }

    /// <summary>Lets the letter fly up and out of the picture.</summary>
    /// <param name="aside">To the right, in units.</param>
    public void FlyOff(float aside)
    {
        const float Up = 3.2f, Turn = 14, Swing = FlightTime / 3;
        _note.IsActive = true;
        Tween.MoveLocal(Object, Axis.X, Object.LocalPosition.X + aside, FlightTime).Ease(Ease.OutSine);
        Tween.MoveLocal(Object, Axis.Y, Object.LocalPosition.Y + Up, FlightTime).Ease(Ease.InQuad).Then(() => Object.IsActive = false);
        _ = new Sequence
        {
            Tween.RotateLocal(Object, new(0, 0, Turn), Swing), Tween.RotateLocal(Object, new(0, 0, -Turn), Swing),
            Tween.RotateLocal(Object, default, Swing),
        };
    }

    protected override void Update()
    {
        var isOnItsWay = ReferenceEquals(Dragable.Selected, Object) || Tweens.DestinationOf(Object) != null;
        var isLarge = IsPlaced && !isOnItsWay;
        foreach (var part in _tile) part.IsActive = !isLarge && !_note.IsActive;
        _letter.LocalScale = isLarge ? new(PlacedSize, PlacedSize, 1) : Vector3.One;
    }
}
