using System.Globalization;

namespace NV.Rewards.Cannon;

/// <summary>Shows the way to the student's record, and the room for balloons, above the flight.</summary>
public class FlightBar : Component
{
    internal SceneObject _flyer = null!;
    internal Sprite _fill = null!;

    /// <summary>How long the way is from the cannon to the flag, in units.</summary>
    internal float _length;

    internal Sprite[] _places = [];
    internal Picture _empty = null!;

    float _start;

    /// <summary>A distance in whole metres.</summary>
    public static string Write(float distance) => ((int)distance).ToString(CultureInfo.InvariantCulture);

    public void Show(float distance, float best, ClippedBalloons balloons)
    {
        var way = Math.Clamp(distance / Math.Max(1, best), 0, 1) * _length;
        _flyer.IsActive = distance > 0;
        _flyer.LocalPosition = _flyer.LocalPosition with { X = _start + way };
        _fill.Object.IsActive = way > 0.1f;
        _fill.Size = _fill.Size with { X = way };
        _fill.Object.LocalPosition = _fill.Object.LocalPosition with { X = _start + way / 2 };
        var step = Math.Min(0.42f, 1.45f / balloons.Capacity);
        for (var i = 0; i < _places.Length; i++)
        {
            var place = _places[i];
            place.Object.IsActive = i < balloons.Capacity;
            place.Object.LocalPosition = place.Object.LocalPosition with { X = (i - (balloons.Capacity - 1) / 2f) * step };
            place.Picture = i < balloons.Count ? balloons.Held[i] : _empty;
        }
    }

    protected override void Created() => _start = _fill.Object.LocalPosition.X;
}
