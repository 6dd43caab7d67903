namespace NV.Activities;

static class Jumping
{
    const float RiseTime = 0.25f, FallTime = 0.6f;

    /// <summary>Lets a thing jump for joy, and come down where it was.</summary>
    public static void Jump(this SceneObject thing, float height)
    {
        var place = (Tweens.DestinationOf(thing) is { } end ? thing.Parent?.ToLocal(end) ?? end : thing.LocalPosition).Y;
        _ = new Sequence
        {
            Tween.MoveLocal(thing, Axis.Y, place + height, RiseTime), Tween.MoveLocal(thing, Axis.Y, place, FallTime).Ease(Ease.OutBounce),
        };
    }
}
