namespace NV.Activities.PalabrasFrecuentesPractica;

/// <summary>Carries dishes to the right. Each that leaves the belt comes in again on the left; what is taken stays where it is.</summary>
public class SushiBelt : Component
{
    internal ChoiceCard[] _dishes = [];

    /// <summary>Units per second, the place where a dish is gone, and how far it is from there back to the beginning.</summary>
    internal float _speed, _end, _length;

    protected override void Update()
    {
        foreach (var dish in _dishes.Where(dish => dish is { Object.IsActive: true, IsHeld: false }))
        {
            var place = dish.Object.LocalPosition;
            var x = place.X + _speed * Clock.Delta;
            dish.Object.LocalPosition = place with { X = x < _end ? x : x - _length };
        }
    }
}
