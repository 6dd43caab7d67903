using NV.Input;

namespace NV.Activities;

static class Gestures
{
    const float RiseTime = 0.25f, FallTime = 0.6f, ShakeWidth = 0.05f, ShakeTime = 0.3f;

    /// <summary>Lets a thing jump for joy, and come down where it was.</summary>
    public static void Jump(this SceneObject thing, float height)
    {
        var place = HomeOf(thing).Y;
        _ = new Sequence
        {
            Tween.MoveLocal(thing, Axis.Y, place + height, RiseTime), Tween.MoveLocal(thing, Axis.Y, place, FallTime).Ease(Ease.OutBounce),
        };
    }

    /// <summary>Lets a thing shake twice, as what is wrong does.</summary>
    public static void Shake(this SceneObject thing)
    {
        var place = HomeOf(thing).X;
        _ = new Sequence
        {
            Move(-ShakeWidth, 1), Move(ShakeWidth, 2), Move(-ShakeWidth, 2), Move(ShakeWidth, 2), Move(0, 1),
        };

        Tween Move(float aside, float part) => Tween.MoveLocal(thing, Axis.X, place + aside, ShakeTime * part / 8);
    }

    /// <summary>Where it comes to rest: it may jump or shake already, be on its way, or in somebody's hand.</summary>
    static Vector3 HomeOf(SceneObject thing)
    {
        if (Dragable.Selected == thing) thing.Get<Dragable>()?.ReturnToStartPosition(forceReturn: true, withTween: false);
        return Tweens.DestinationOf(thing) is { } end ? thing.Parent?.ToLocal(end) ?? end : thing.LocalPosition;
    }

    /// <summary>Lets a thing fly to a place in an arc, where it comes down in that size.</summary>
    public static Tween Throw(this SceneObject thing, Vector3 place, float size, float seconds)
    {
        const float Above = 1.3f, Rising = 4 / 7f;
        Tween.Move(thing, Axis.X, place.X, seconds).Ease(Ease.Linear);
        Tween.Scale(thing, size, seconds);
        return new Sequence
        {
            Tween.Move(thing, Axis.Y, Math.Max(thing.Position.Y, place.Y) + Above, seconds * Rising).Ease(Ease.OutQuad),
            Tween.Move(thing, Axis.Y, place.Y, seconds * (1 - Rising)).Ease(Ease.InQuad),
        };
    }
}
