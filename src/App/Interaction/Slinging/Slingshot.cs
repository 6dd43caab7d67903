namespace NV.Input;

/// <summary>
/// A sling for scenes that place their answers themselves: it puts a zone for each where the sling has to be pulled to hit it, and aims
/// to the other side of the pull.
/// </summary>
public class Slingshot : Component
{
    internal Dragable _slingDragable;
    internal SceneObject _rotationPoint;
    internal ProjectilePath _projectilePath;

    /// <summary>The answers, each of which is shot at through the zone of the same number.</summary>
    internal List<SceneObject> _answers = [], _dropzones = [];

    /// <summary>Whether the force is such that a shot comes down at the height of the places where it lands.</summary>
    internal bool _autoAdjustForceForAimLocations = true;

    /// <summary>The farthest pull to a side.</summary>
    internal float _slingMaxX = 4;

    /// <summary>How much the farthest pull changes the aim.</summary>
    internal float _sliderResistance = 0.5f;

    /// <summary>Where the sling points at rest.</summary>
    internal Vector3 _baseAimDirection = new(0, 0.5f, 0);

    /// <summary>The places where shots land.</summary>
    public SceneObject[] AimLocations = [];

    Vector3 _aimDirection;
    Dictionary<SceneObject, SceneObject> _dropZoneAnswers = [];

    public SceneObject? GetAnswerFromDropZone(SceneObject dropZone) => _dropZoneAnswers.GetValueOrDefault(dropZone);

    /// <summary>The nearest place, as one looks from above.</summary>
    public SceneObject? GetAimLocationFromAnswer(SceneObject answer) =>
        AimLocations.MinBy(place => Math.Abs(place.Position.X - answer.Position.X));

    public float DragableToSlingX() =>
        _sliderResistance * Math.Clamp(_slingDragable.Object.Position.X, -_slingMaxX, _slingMaxX) / _slingMaxX;

    /// <summary>Finds the force, and puts each zone where the sling has to be pulled for its answer.</summary>
    public void ResetDropZones()
    {
        var time = _projectilePath.Duration;
        if (_autoAdjustForceForAimLocations && AimLocations.Length > 0)
        {
            var height = AimLocations.Average(place => place.Position.Y) - _projectilePath.Object.Position.Y;
            _projectilePath.Force = height / (time * _baseAimDirection.Y) - time * _projectilePath.Gravity;
        }
        var pivot = _rotationPoint.Position;
        var pull = _slingMaxX / (time * _projectilePath.Force * _sliderResistance);
        foreach (var (zone, answer) in _dropzones.Zip(_answers))
            zone.Position = new(2 * pivot.X - answer.Position.X * pull, pivot.Y, _slingDragable.Object.Position.Z + 0.1f);
    }

    protected override void Started()
    {
        _dropzones.RemoveAll(zone => zone == null);
        _answers.RemoveAll(answer => answer == null);
        _dropZoneAnswers = _dropzones.Zip(_answers).ToDictionary();
        var clickable = _slingDragable.Clickable;
        clickable.DragStart += (_, _) => _projectilePath.IsOn = true;
        clickable.Drag += (_, _) => Aim();
        clickable.DragEnd += (_, _) => _projectilePath.IsOn = false;
        ResetDropZones();
    }

    void Aim()
    {
        _aimDirection = _baseAimDirection + new Vector3(_rotationPoint.Position.X - DragableToSlingX(), 0, 0);
        _projectilePath.SetDirection(_aimDirection);
    }
}
