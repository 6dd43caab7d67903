namespace NV.Animation;

/// <summary>Lets eyes look at a thing or the pointer: the farther away that is, the nearer are the pupils to the rim.</summary>
public class Pupil_Controller : Component
{
    public SceneObject[] Pupils = [];
    public SceneObject? PupilTarget;
    public bool PupilsTrackMouse;

    /// <summary>How far a pupil can go.</summary>
    public float DistanceToEdgeOfEye;

    /// <summary>What is nearer than this leaves the pupils in the middle.</summary>
    public float CloseTrackingRange = 0.5f;

    /// <summary>How much farther away something has to be for the pupils to be at the rim.</summary>
    public float FarTrackingRange = 1.5f;

    Vector3[] _bases = [];

    public void LookAtPosition(Vector3 position)
    {
        for (var i = 0; i < _bases.Length; i++)
        {
            if (Pupils[i] == null) continue;
            var way = position - Pupils[i].Position;
            var distance = way.Length();
            var part = Math.Clamp((distance - CloseTrackingRange) / FarTrackingRange, 0, 1);
            Pupils[i].LocalPosition = _bases[i] + (distance > 1e-5f ? way / distance : default) * DistanceToEdgeOfEye * part;
        }
    }

    public void ResetPupils()
    {
        for (var i = 0; i < _bases.Length; i++) Pupils[i].Live?.LocalPosition = _bases[i];
    }

    protected override void Started() => _bases = [.. Pupils.Select(pupil => pupil.LocalPosition)];

    protected override void Update()
    {
        if (PupilsTrackMouse && Camera.Main is { } camera) LookAtPosition(camera.ScreenToWorld(Pointer.Position));
        else if (!PupilsTrackMouse && PupilTarget.Live is { } target) LookAtPosition(target.Position);
        else ResetPupils();
    }

    protected override void SwitchedOff() => ResetPupils();
}
