namespace NV.Recording;

/// <summary>What the machine "Recording Module" does beside its actions.</summary>
public class RecordingSteps : Component
{
    /// <summary>After how many silent seconds it tells how a recording ends. It may still be about to begin.</summary>
    const float LongestPause = 5;

    /// <summary>How loud a pause is at most, compared with everything that was heard.</summary>
    const float Quiet = 0.15f;

    float _quiet;

    /// <summary>Lets the student use the panel's buttons, or not.</summary>
    public void Allow(bool record, bool replay)
    {
        if (NavBarManager.Instance is not { RecordModuleManager: var panel }) return;
        panel._recordButton.Live?.Enabled = record;
        panel._replayRecordingButton.Live?.Enabled = replay;
    }

    /// <summary>Says clips in the student's own language, or else in the product's.</summary>
    public IEnumerator<Wait> Tell(AudioClip?[] own, AudioClip?[] taught, bool isSilent)
    {
        if (!isSilent && own.Length + taught.Length > 0 && AudioManager.Instance is { } audio)
            yield return audio.PlayLanguageAudio(own, taught, AudioChannel.Instruction, false, null);
    }

    /// <summary>Lets the student hear the recording, who need not wait for its end.</summary>
    public void Play(AudioClip? clip)
    {
        if (clip != null) AudioManager.Instance?.PlayAudioOnChannel(clip, AudioChannel.SingleSound);
    }

    public void StopPlaying() => AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.SingleSound);

    /// <summary>
    /// Whether there is anything to be heard on a recording. There isn't without a microphone, or with one that is off: then nobody can say
    /// how the student has read.
    /// </summary>
    public bool HasSound(AudioClip? clip) => clip is { Samples: > 1 };

    /// <summary>The skill for which a recording counts. If nothing can be heard on it, it counts for none.</summary>
    public string PractisedIn(AudioClip? clip, string skill) => HasSound(clip) ? skill : "";

    /// <summary>The name of a recording: the title of the text, or its first words if there is no title.</summary>
    public string NameOf(string title, string text) => title != "" ? title : string.Join(' ', text.Split(' ').Take(5));

    /// <summary>The button that ends the recording lights up in a long pause.</summary>
    protected override void Update()
    {
        var isRecording = RecordingManager.Instance is { IsRecording: true };
        var wasLong = _quiet > LongestPause;
        _quiet = isRecording && RecordingManager.Instance!.CurrentNormalizedVolume < Quiet ? _quiet + Clock.Delta : 0;
        if (_quiet > LongestPause != wasLong && NavButtons.RecordAndStop.Find() is { } button) button.Pulse(!wasLong);
    }

    /// <summary>Hands the recording to the machine that has asked for it.</summary>
    public void Return(SceneObject? caller, string machine, string variable, string finishingEvent, AudioClip? clip)
    {
        if (caller?.GetAll<StateMachine>().FirstOrDefault(found => found.Name == machine) is not { } asking) return;
        if (variable != "") asking.Set(variable, clip);
        asking.Send(finishingEvent);
    }
}
