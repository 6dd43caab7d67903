namespace NV.Rewards.Cannon;

/// <summary>Lets a thing of the scenery pass as fast as the game says, a little faster or slower each time.</summary>
public class NibbitCannon_Mover : Component
{
    internal StateMachine _gameStateFsm = null!;

    /// <summary>The game's speed to the right, and how fast all sinks: units a second.</summary>
    internal string _xSpeedName = "xSpeed", _heightDifferentialName = "heightDifferential";

    internal Sprite? _spriteRenderer;
    internal float _speedMultiplier = 1, _xLimit, _speedVariance;
    internal bool _lockY, _applyMultiplierToY;

    /// <summary>Whether it goes away past the left edge; otherwise it stays there.</summary>
    internal bool turnOffAtLimit;

    Var<float>? _xSpeed, _heightDifferential;
    Color _originalColor = Color.White;
    float _originalSpeedMultipler, _totalMultipler, _totalYMultipler;

    public void SetSpeedMultiplier(float multiplier)
    {
        _speedMultiplier = multiplier;
        var total = multiplier + multiplier * Chance.Float(-_speedVariance, _speedVariance);
        (_totalMultipler, _totalYMultipler) = (-total, total);
    }

    public void Reset()
    {
        SetSpeedMultiplier(_originalSpeedMultipler);
        _spriteRenderer.Live?.Color = _originalColor;
    }

    protected override void Created()
    {
        _heightDifferential = _gameStateFsm.Find<float>(_heightDifferentialName);
        _originalSpeedMultipler = _speedMultiplier;
        if (_spriteRenderer.Live is { } sprite) _originalColor = sprite.Color;
        SetSpeedMultiplier(_speedMultiplier);
    }

    protected override void Started() => _xSpeed = _gameStateFsm.Find<float>(_xSpeedName);

    protected override void SwitchedOff() => Reset();

    protected override void Update()
    {
        if (Object.Position.X < _xLimit)
        {
            if (turnOffAtLimit) Object.IsActive = false;
            else Reset();
            return;
        }
        var sinks = _lockY ? 0 : (_heightDifferential?.Value ?? 0) * (_applyMultiplierToY ? _totalYMultipler : 1);
        Object.Position += new Vector3((_xSpeed?.Value ?? 0) * _totalMultipler, sinks, 0) * Clock.Delta;
    }
}
