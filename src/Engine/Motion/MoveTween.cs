/*
 * Moves an object to a fixed place in world, parent or anchored coordinates. Place hides which of
 * them is read and written, so the steps are alike for all; EndFrom translates the goal into world
 * coordinates for Destination.
 */
namespace NV.Engine;

enum Space { World, Local, Anchored }

/// <summary>Brings an object somewhere, on some axes or all.</summary>
sealed class MoveTween(SceneObject target, Space space, Axis axes, Vector3 to, float seconds) : Tween(seconds)
{
    Vector3 _from;

    public override Vector3? Destination => EndFrom(target.Position);

    /// <summary>
    /// Corner is zero unless the place is anchored. With anchored x 10 at local x 110 it is -100; a
    /// goal of 50 then ends at local x 150.
    /// </summary>
    private protected override Vector3 EndFrom(Vector3 place)
    {
        if (space == Space.World) return place.With(axes, to);
        var local = target.Parent is { } parent ? parent.ToLocal(place) : place;
        var corner = Place - target.LocalPosition; // from where an anchored place counts
        return InParent((local + corner).With(axes, to) - corner);
    }

    private protected override (SceneObject?, Axis) Moves => (target, axes);
    private protected override float Distance => Vector3.Distance(Place, Place.With(axes, to));
    private protected override void Begin() => _from = Place;
    /// <summary>
    /// Other axes are read afresh at each step, so something else may move them meanwhile. The end
    /// is set exactly, without rounding from Lerp.
    /// </summary>
    private protected override void Show(double part) => Place = Place.With(axes, part == 1 ? to : Vector3.Lerp(_from, to, Eased(part)));

    /// <summary>
    /// Anchored places have no depth: z reads as 0 and is dropped when written. Without a
    /// rectangle, anchored means local.
    /// </summary>
    Vector3 Place
    {
        get => space switch
        {
            Space.World => target.Position,
            Space.Anchored when target.Rectangle is { } rectangle => new(rectangle.AnchoredPosition, 0),
            _ => target.LocalPosition,
        };
        set
        {
            if (space == Space.World) target.Position = value;
            else if (space == Space.Anchored && target.Rectangle is { } rectangle) rectangle.AnchoredPosition = new(value.X, value.Y);
            else target.LocalPosition = value;
        }
    }

    Vector3 InParent(Vector3 local) => target.Parent is { } parent ? parent.ToWorld(local) : local;
}
