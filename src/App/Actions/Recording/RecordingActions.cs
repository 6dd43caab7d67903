using NV.Recording;

namespace NV.FSMActions
{
    /// <summary>Records from now on.</summary>
    public class StartRecording : MachineAction
    {
        public Var<string> RecordingName = "";

        /// <summary>Whether the student sees that it is being recorded, if it is.</summary>
        public Var<bool> TurnOnRecordOverlay = false;

        protected override void Enter()
        {
            if (RecordingManager.Instance is { } manager) Start(Record(manager));
            else Finish();
        }

        IEnumerator<Wait> Record(RecordingManager manager)
        {
            yield return manager.Start(manager.StartRecording(RecordingName.Value));
            if (TurnOnRecordOverlay.Value && Microphone.IsRecording)
                NavBarManager.Instance.Live?.RecordModuleManager.EnableRecordingOverlay(true);
            Finish();
        }
    }

    /// <summary>Ends the recording, and keeps it.</summary>
    public class StopRecording : MachineAction
    {
        /// <summary>The state waits for the clip if somebody wants it.</summary>
        [Output] public Var<AudioClip?>? SaveTo;

        /// <summary>Whether it can only be played, and is never sent.</summary>
        public Var<bool> DontSave = false;
        public Var<bool> TurnOffRecordOverlay = true;

        protected override void Enter()
        {
            if (TurnOffRecordOverlay.Value) NavBarManager.Instance.Live?.RecordModuleManager.EnableRecordingOverlay(false);
            if (RecordingManager.Instance is not { } manager)
            {
                Finish();
                return;
            }
            manager.StopRecording(SaveTo == null ? null : Store, !DontSave.Value);
            if (SaveTo == null) Finish();
        }

        void Store(AudioClip? clip)
        {
            SaveTo!.Value = clip;
            Finish();
        }
    }

    public class GetRecordingByName : OneShotAction
    {
        public Var<string> RecordingName = "";
        [Output] public Var<AudioClip?>? SaveTo;

        protected override void Act() => SaveTo?.Value = RecordingManager.Instance?.GetSavedRecording(RecordingName.Value);
    }

    /// <summary>How loud the student is, from 0 to 1.</summary>
    public class GetRecordingVolume : OneShotAction
    {
        [Output] public Var<float>? SaveTo;

        protected override void Act() => SaveTo?.Value = RecordingManager.Instance?.CurrentNormalizedVolume ?? 0;
    }
}

namespace NV.FSMActions.Data
{
    public class UploadRecordings : OneShotAction
    {
        protected override void Act() => RecordingManager.Instance?.UploadRecordings();
    }

    /// <summary>Sends a text that the student has written.</summary>
    public class UploadWriting : OneShotAction
    {
        public Var<string> Writing = "", Instructions = "";

        protected override void Act() => Cloud.WrittenWork.HandIn(Writing.Value, Instructions.Value);
    }
}
