namespace NV.Activities.PalabrasFrecuentesPractica;

/// <summary>Carries dishes to the right. Each that leaves it comes in again on the left. While one is taken, the belt rests.</summary>
public class SushiBelt : Component
{
    internal ChoiceCard[] _dishes = [];

    /// <summary>How fast dishes move, in units a second, and how far beside the screen they are gone.</summary>
    internal float _speed, _reach;

    protected override void Update()
    {
        var dishes = _dishes.Where(dish => dish.Object.IsActive).ToList();
        if (dishes.Exists(dish => dish.IsHeld)) return;
        var end = Math.Max(16 / 3f, Camera.Main?.ViewportToWorld(Vector2.One).X ?? 0) + _reach; // a wide window shows more of the belt
        foreach (var dish in dishes)
        {
            var place = dish.Object.LocalPosition;
            var x = place.X + _speed * Clock.Delta;
            dish.Object.LocalPosition = place with { X = x < end ? x : x - 2 * end };
        }
    }
}
