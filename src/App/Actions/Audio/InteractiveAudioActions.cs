using NV.Actions.Input;

namespace NV.Actions.Audio;

/// <summary>Gives an object something to say.</summary>
public class AddAudioClipsToGameObject : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> ClearThenAdd = false;
    public Var<AudioClip?>[] AudioClips = [];

    protected override void Act()
    {
        if (Given(GameObject)?.GetOrAdd<InteractiveAudio>() is { } audio) audio.AudioClips.Fill(AudioClips, ClearThenAdd.Value);
    }
}

public class AddClipsToInteractiveAudio : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> ClearThenAdd = true;
    public Var<AudioClip?>[] AudioClips = [], L2AudioClips = [];

    protected override void Act()
    {
        if (GameObject?.Value is not { } target)
        {
            Log.Warning($"Cannot add audio clips to interactive audio.GameObject is null in {Machine!.Name} ({Machine.ActiveStateName})");
            return;
        }
        var audio = target.GetOrAdd<InteractiveAudio>();
        audio.AudioClips.Fill(AudioClips, ClearThenAdd.Value);
        audio.L2Audio.Fill(L2AudioClips, ClearThenAdd.Value);
    }
}

/// <summary>Gives an object something to say, and says when.</summary>
public class SetupInteractiveAudio : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<InteractionStates> InteractionMode = InteractionStates.PointerClick;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;
    public Var<float> Volume = 1;
    public Var<bool> StopAllAudioOnInteraction = false;
    public Var<AudioClip?>[] AudioClips = [], L2AudioClips = [];
    public Var<TextAsset?>[] CuePoints = [], L2CuePoints = [];

    protected override void Act()
    {
        if (GameObject?.Value is not { } target)
        {
            Log.Warning($"Cannot setup InteractiveAudio component. GameObject is null in {Machine!.Name} ({Machine.ActiveStateName})");
            return;
        }
        var audio = target.GetOrAdd<InteractiveAudio>();
        audio.AudioClips.Fill(AudioClips, true);
        audio.L2Audio.Fill(L2AudioClips, true);
        audio.CuePoints.Fill(CuePoints, true);
        audio.L2CuePoints.Fill(L2CuePoints, true);
        (audio.StopAllAudioOnInteraction, audio.Channel, audio.Volume) = (StopAllAudioOnInteraction.Value, Channel.Value, Volume.Value);
        audio.InteractionMode = InteractionMode.Value;
    }
}

/// <summary>Gives several objects something to say, each in one or both languages.</summary>
public class SetupMultipleInteractiveAudios : OneShotAction
{
    public Var<SceneObject?[]>? GameObjects;
    public Var<InteractionStates> InteractionMode = InteractionStates.PointerClick;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;
    public Var<float> Volume = 1;
    public Var<bool> StopAllAudioOnInteraction = false;
    public Var<AudioClip?[]>? AudioClips, L2AudioClips;

    protected override void Act()
    {
        var place = $"{Machine!.Name} ({Machine.ActiveStateName})";
        AudioClip?[] clips = AudioClips?.Value ?? [], taught = L2AudioClips?.Value ?? [];
        if (GameObjects?.Value is not { Length: > 0 } targets)
            Log.Warning("Cannot setup InteractiveAudio component. GameObject is null in " + place);
        else if (targets.Length != clips.Length) Log.Error("GameObjects / AudioClips array lengths do not match in " + place);
        else
            for (var i = 0; i < targets.Length; i++)
            {
                if (targets[i].Live?.GetOrAdd<InteractiveAudio>() is not { } audio) continue;
                audio.AudioClips.Fill([clips[i]], true);
                audio.L2Audio.Fill([taught.ElementAtOrDefault(i)], true);
                (audio.Channel, audio.Volume) = (Channel.Value, Volume.Value);
                audio.StopAllAudioOnInteraction = StopAllAudioOnInteraction.Value;
                audio.InteractionMode = InteractionMode.Value;
            }
    }
}

public class SetInteractiveAudioMode : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public InteractionStates InteractionState = InteractionStates.PointerClick;
    public Var<bool> Recursive = true;

    protected override void Act()
    {
        foreach (var audio in Given(GameObject)?.FirstAndBelow<InteractiveAudio>(Recursive.Value) ?? [])
            audio.InteractionMode = InteractionState;
    }
}

/// <summary>Says what an object would say when it is touched.</summary>
public class PlayInteractiveAudio : CueChainAction
{
    public Var<SceneObject?>? GameObject;

    protected override void Enter()
    {
        var target = GameObject?.Value;
        if (target?.Get<InteractiveAudio>() is not { } audio)
            FinishWithout($"No InteractiveAudio components have been added to {target?.Name} ({Machine!.ActiveStateName})");
        else if (audio.AudioClips.Concat(audio.L2Audio).All(static clip => clip == null))
            FinishWithout($"No audio clips found in InteractiveAudio component on {target.Name}({Machine!.ActiveStateName})");
        else Play(audio);
    }

    protected virtual void Play(InteractiveAudio audio) => FinishAfter(audio.L2Audio.Count > 0
        ? AudioManager.Instance!.PlayLanguageAudio(audio.AudioClips, audio.L2Audio, Channel.Value, false, null)
        : AudioManager.Instance!.PlayAudioOnChannel(audio.AudioClips, Channel.Value, Volume.Value, null, null, 1, false),
        WaitForCompletion.Value);
}

/// <summary>Says what an object would say when it is touched, clip by clip, each with its cue file.</summary>
public class PlayInteractiveAudioWithCuePoints : PlayInteractiveAudio
{
    public TextAsset?[] CuePointJsons { get; private set; } = [];

    protected override void Play(InteractiveAudio audio)
    {
        if (audio.CuePoints.Count + audio.L2CuePoints.Count == 0)
        {
            base.Play(audio);
            return;
        }
        IReadOnlyList<AudioClip?> clips = audio.AudioClips;
        var cues = audio.CuePoints.ToArray();
        if (audio.L2Audio.Count > 0)
            clips = AudioManager.Instance!.GetLanguageAudioClipsWithCuePoints(audio.AudioClips, audio.L2Audio, audio.CuePoints,
                audio.L2CuePoints, out cues, Channel.Value, false);
        Play(clips, CuePointJsons = cues);
    }
}

public class PlayAudioClipsFromGameObject : SoundAction
{
    public Var<SceneObject?>? GameObject;
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    protected override void Enter()
    {
        if (GameObject?.Value?.Get<InteractiveAudio>() is { } audio) Play(audio.AudioClips, Channel.Value, Volume.Value);
        else FinishWithout("No InteractiveAudios have been added to " + Place);
    }
}

public class GetAudiosFromGameObject : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    [Output] public Var<AudioClip?[]>? StoreResult;

    protected override void Act()
    {
        if (GameObject?.Value?.Get<InteractiveAudio>() is { } audio) StoreResult?.Value = [.. audio.AudioClips];
        else Log.Warning("There is no audio associated with this game object");
    }
}

public class GetInteractiveAudio : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    [Output] public Var<AudioClip?[]>? StoreAudio, StoreL2Audio;

    protected override void Act()
    {
        if (Given(GameObject)?.Get<InteractiveAudio>() is not { } audio) return;
        StoreAudio?.Value = [.. audio.AudioClips];
        StoreL2Audio?.Value = [.. audio.L2Audio];
    }
}

public class GetFirstClipInInteractiveAudio : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    [Output] public Var<AudioClip?>? StoreAudio, StoreL2Audio;

    protected override void Act()
    {
        if (Given(GameObject)?.Get<InteractiveAudio>() is not { } audio) return;
        if (audio.AudioClips.Count > 0) StoreAudio?.Value = audio.AudioClips[0];
        if (audio.L2Audio.Count > 0) StoreL2Audio?.Value = audio.L2Audio[0];
    }
}
