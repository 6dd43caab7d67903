namespace NV.Recording;

/// <summary>A microphone of the scene that has the buttons of the bar's panel, which stays away then.</summary>
public class StandingMicrophone : Component
{
    /// <summary>Where the buttons are that record, and that play what was recorded, from its middle.</summary>
    internal Vector2 _record, _replay;

    /// <summary>The sound waves, as large as the voice is loud.</summary>
    internal SceneObject _waves = null!;

    public Vector3 RecordPlace => Object.ToWorld(new(_record, 0));
    public Vector3 ReplayPlace => Object.ToWorld(new(_replay, 0));

    protected override void SwitchedOn() => NavBarManager.Instance.Live?.RecordModuleManager.Microphone = this;

    protected override void SwitchedOff()
    {
        if (NavBarManager.Instance is { RecordModuleManager: var panel } && panel.Microphone == this) panel.Microphone = null;
    }

    protected override void Update()
    {
        const float Least = 0.9f, Most = 0.25f;
        var recording = RecordingManager.Instance;
        _waves.IsActive = recording is { IsRecording: true };
        if (_waves.IsActive) _waves.LocalScale = new Vector3(Least + Most * recording!.CurrentNormalizedVolume) with { Z = 1 };
    }
}
