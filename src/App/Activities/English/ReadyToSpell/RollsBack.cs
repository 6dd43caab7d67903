using NV.Input;

namespace NV.Activities.ReadyToSpell;

/// <summary>Turns once around itself on its way back to where it was taken from.</summary>
public class RollsBack : Component
{
    const float Round = 360;

    /// <summary>How long the way back is, from the moment in which it begins.</summary>
    float _way;

    protected override void Update()
    {
        var dragged = Get<Dragable>()!;
        if (dragged.InReturnTween)
        {
            var left = Vector3.Distance(Object.Position, dragged.StartPosition);
            if (_way == 0) _way = left;
            Object.LocalAngle = _way > 0 ? Round * left / _way : 0;
        }
        else if (_way > 0) (Object.LocalAngle, _way) = (0, 0);
    }
}
