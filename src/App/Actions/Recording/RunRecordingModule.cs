namespace NV.FSMActions;

/// <summary>
/// Lets the machine "Recording Module" of another object record the student. It sends an event to this machine when it has finished.
/// </summary>
public class RunRecordingModule : OneShotAction
{
    public Var<SceneObject?>? RecordingModule;
    public string? FinishingEvent;

    /// <summary>Gets the clip; it has to be a variable.</summary>
    public Var<AudioClip?>? StoreRecording;
    public Var<string> RecordingName = "";
    public Var<bool> AllowRerecording = true, CloseWhenFinished = true, SkipInstructions = false;

    /// <summary>How many seconds a recording takes at most and at least.</summary>
    public Var<float> MaximumRecordTime = 10, MinimumRecordTime = 2;
    public Var<AudioClip?[]> RecordInstructions_L1 = None, RecordInstructions_L2 = None, RerecordInstructions_L1 = None,
        RerecordInstructions_L2 = None, PlaybackInstructions_L1 = None, PlaybackInstructions_L2 = None, SubmitInstructions_L1 = None,
        SubmitInstructions_L2 = None;

    static AudioClip?[] None => [];

    protected override void Act()
    {
        if (RecordingModule?.Value?.GetAll<StateMachine>().FirstOrDefault(machine => machine.Name == "Recording Module") is not { } module)
        {
            Log.Info("Recording Module not found on reference Game Object. RunRecordingModule action failed.");
            return;
        }
        module.Set(".Return Recording FSM GO", Object);
        module.Set(".Return Recording FSM Name", Machine!.Name);
        module.Set(".Return Recording Store Variable Name", StoreRecording?.Name ?? "");
        module.Set(".Finishing Event", FinishingEvent ?? "");
        module.Set(".Recording Name", RecordingName.Value);
        module.Set(".Allow Rerecording", AllowRerecording.Value);
        module.Set(".Close Module When Finished", CloseWhenFinished.Value);
        module.Set(".Skip Instructions", SkipInstructions.Value);
        module.Set(".Maximum Record Time", MaximumRecordTime.Value);
        module.Set(".Minimum Record Time", MinimumRecordTime.Value);
        (string Name, Var<AudioClip?[]> First, Var<AudioClip?[]> Second)[] instructions =
        [
            ("Recording", RecordInstructions_L1, RecordInstructions_L2), ("Record Again", RerecordInstructions_L1, RerecordInstructions_L2),
            ("Playback", PlaybackInstructions_L1, PlaybackInstructions_L2), ("Submit", SubmitInstructions_L1, SubmitInstructions_L2),
        ];
        foreach (var (name, first, second) in instructions)
        {
            module.Set($"{name} Instructions L1", first.Value);
            module.Set($"{name} Instructions L2", second.Value);
        }
        module.IsOn = true;
        module.Force(module.States[0].Name);
    }
}
