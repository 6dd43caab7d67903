using NV.Actions.Input;
using NV.Input;

namespace NV.Actions.Audio;

/// <summary>Gives an object a clip of its own.</summary>
public class AssociateAudioWithGameObject : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<AudioClip?>? AudioClip;
    public Var<InteractionStates> Mode = InteractionStates.PointerClick;
    public Var<AudioChannel> Channel = AudioChannel.SingleSound;
    public Var<bool> StopAllAudioOnClick = false;

    protected override void Act() => Given(GameObject)?.Associate(AudioClip?.Value, Mode.Value, Channel.Value, StopAllAudioOnClick.Value);
}

public class AssociateAudiosWithGameObjects : OneShotAction
{
    public Var<SceneObject?[]>? GameObjects;
    public Var<AudioClip?[]>? AudioClips;
    public Var<InteractionStates> Mode = InteractionStates.PointerClick;
    public Var<AudioChannel> Channel = AudioChannel.SingleSound;
    public Var<bool> StopAllAudioOnClick = false;

    protected override void Act()
    {
        SceneObject?[] targets = GameObjects?.Value ?? [];
        AudioClip?[] clips = AudioClips?.Value ?? [];
        if (targets.Length != clips.Length) Log.Error("array lengths do not match!");
        else
            for (var i = 0; i < targets.Length; i++)
                targets[i].Live?.Associate(clips[i], Mode.Value, Channel.Value, StopAllAudioOnClick.Value);
    }
}

/// <summary>Plays all clips that an object has of its own.</summary>
public class PlayAssociatedAudio : SoundAction
{
    public Var<SceneObject?>? GameObject;
    public Var<float> Volume = 1;
    public Var<AudioChannel> Channel = AudioChannel.SingleSound;

    protected virtual IEnumerable<PlayAudioOnClick> Sources => GameObject?.Value?.GetAll<PlayAudioOnClick>() ?? [];

    protected override void Enter()
    {
        var clips = Sources.Select(static source => source.AudioClip.Live).Where(static clip => clip is not null).ToList();
        if (clips.Count > 0) Play(clips, Channel.Value, Volume.Value);
        else FinishWithout("Could not find audio clip in " + Place);
    }
}

/// <summary>Plays the first clip that an object has of its own.</summary>
public class PlayAssociatedAudioInChannel : PlayAssociatedAudio
{
    protected override IEnumerable<PlayAudioOnClick> Sources => base.Sources.Take(1);
}

public class GetAssociatedAudio : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    [Output] public Var<AudioClip?>? StoreResult;

    protected override void Act()
    {
        if (GameObject?.Value?.Get<PlayAudioOnClick>() is { } audio) StoreResult?.Value = audio.AudioClip;
        else Log.Warning("There is no audio associated with this game object");
    }
}

static class AudioOfObjects
{
    public static void Associate(this SceneObject target, AudioClip? clip, InteractionStates mode, AudioChannel channel, bool stopsAll)
    {
        var audio = target.GetOrAdd<PlayAudioOnClick>();
        (audio.AudioClip, audio.Mode, audio.Channel, audio.StopAllAudioOnClick) = (clip, mode, channel, stopsAll);
    }

    /// <summary>Takes over what there is; empty places are left out.</summary>
    public static void Fill<T>(this List<T?> list, IEnumerable<Var<T?>> slots, bool clearsFirst) where T : Asset
    {
        if (clearsFirst) list.Clear();
        list.AddRange(slots.Select(static slot => slot.Value).Where(static item => item is { IsDestroyed: false }));
    }
}
