namespace NV.Common;

/// <summary>Lets a pupil follow a thing, within its eye. It holds still while the game does.</summary>
public class SpriteCharacterEyeMovement : Component
{
    public SceneObject Pupil;

    /// <summary>Marks the middle of the eye; without it, that is where the pupil begins.</summary>
    public SceneObject? EyeCenterPosition;

    /// <summary>How far the pupil can go from the middle.</summary>
    public float YLookMaximum, xLookMaximum;

    SceneObject? _target;
    Vector3 _startPosition, _centerPosition;

    public SceneObject? LookAtTarget { set => SetLookAtTarget(value); }

    /// <summary>Makes the eye look at something; none leaves it as it is.</summary>
    public void SetLookAtTarget(SceneObject? target) => _target = target.Live ?? _target;

    public void ClearLookAtTarget()
    {
        _target = null;
        Rest();
    }

    /// <summary>Makes the pupil's present place the one where it rests.</summary>
    public void ResetPositions()
    {
        _startPosition = Pupil.LocalPosition;
        _centerPosition = EyeCenterPosition.Live?.LocalPosition ?? _startPosition;
    }

    protected override void Started() => ResetPositions();

    protected override void LateUpdate()
    {
        if (_target == null || Pupil == null || Clock.Delta <= 0) return;
        var place = Pupil.Parent?.ToLocal(_target.Position) ?? _target.Position;
        var way = new Vector2(place.X - _centerPosition.X, place.Y - _centerPosition.Y);
        var distance = way.Length();
        Pupil.LocalPosition = _centerPosition
            + new Vector3(Limit(way.X, distance, xLookMaximum), Limit(way.Y, distance, YLookMaximum), 0);
    }

    protected override void SwitchedOff() => Rest();

    /// <summary>Brings the pupil back to its place. Before it has started, it is there already.</summary>
    void Rest()
    {
        if (IsStarted) Pupil.Live?.LocalPosition = _startPosition;
    }

    static float Limit(float way, float distance, float most) => distance > most ? most * way / distance : way;
}

/// <summary>Moves all eyes of a character.</summary>
public class SpriteCharacterEyeManager : Component
{
    internal SpriteCharacterEyeMovement[] _spriteCharacterEyeMovements = [];

    public void SetLookAtTargetForAllEyes(SceneObject? target)
    {
        foreach (var eye in _spriteCharacterEyeMovements) eye.SetLookAtTarget(target);
    }

    public void ClearLookAtTargetForAllEyes()
    {
        foreach (var eye in _spriteCharacterEyeMovements) eye.ClearLookAtTarget();
    }
}
