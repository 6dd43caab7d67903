namespace NV.Rewards.Cannon;

/// <summary>Lets a background that repeats pass as fast as the game says.</summary>
public class NibbitCannon_Scroller : Component
{
    /// <summary>The part of the background that passes in a second for each unit of speed.</summary>
    const float PartPerUnit = 0.05f;

    internal StateMachine _gameStateFsm = null!;
    internal string _xSpeedName = "xSpeed";

    /// <summary>The same picture twice, side by side.</summary>
    internal SceneObject scrollerMat = null!;

    /// <summary>How wide one of them is, in units.</summary>
    internal float _width;

    internal float _speedMultiplier = 1;

    Var<float>? _xSpeed;
    float _totalMultiplier;

    /// <summary>The part of the background that has passed, from 0 to 1.</summary>
    public float Offset { get; private set; }

    public void Reset() => Show(0);

    protected override void Started()
    {
        _xSpeed = _gameStateFsm.Find<float>(_xSpeedName);
        _totalMultiplier = _speedMultiplier * PartPerUnit;
    }

    protected override void Update()
    {
        var offset = Offset + (_xSpeed?.Value ?? 0) * _totalMultiplier * Clock.Delta;
        Show(offset > 1 ? offset - 1 : offset);
    }

    void Show(float offset)
    {
        Offset = offset;
        scrollerMat.LocalPosition = scrollerMat.LocalPosition with { X = -offset * _width };
    }
}
