namespace NV.Activities.PalabrasFrecuentesPractica;

/// <summary>Carries dishes to the right. Each that leaves it comes in again on the left. While one is taken, the belt rests.</summary>
public class SushiBelt : Component
{
    internal ChoiceCard[] _dishes = [];

    /// <summary>Units per second, the place where a dish is gone, and how far it is from there back to the beginning.</summary>
    internal float _speed, _end, _length;

    protected override void Update()
    {
        var dishes = _dishes.Where(dish => dish.Object.IsActive).ToList();
        if (dishes.Exists(dish => dish.IsHeld)) return;
        foreach (var dish in dishes)
        {
            var place = dish.Object.LocalPosition;
            var x = place.X + _speed * Clock.Delta;
            dish.Object.LocalPosition = place with { X = x < _end ? x : x - _length };
        }
    }
}
