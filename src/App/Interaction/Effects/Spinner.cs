namespace NV.Effects;

/// <summary>Turns its object for as long as it is on, also while the game stands still.</summary>
public class Spinner : Component
{
    internal float _turnTime = 1.2f;

    protected override void Update() => Object.LocalAngle -= 360 * Clock.RealDelta / _turnTime;
}
