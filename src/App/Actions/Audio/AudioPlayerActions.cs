namespace NV.Actions.Audio;

/// <summary>Does something with the player that an object has.</summary>
public abstract class AudioPlayerAction : MachineAction
{
    public Var<SceneObject?>? AudioPlayer;

    protected sealed override void Enter()
    {
        if (AudioPlayer?.Value?.Get<AudioPlayer>() is { } player)
        {
            Act(player);
            return;
        }
        Log.Error("Missing AudioPlayer component in " + Machine!.Name);
        Finish();
    }

    protected abstract void Act(AudioPlayer player);
}

public class SetAudioPlayerAudio : AudioPlayerAction
{
    public Var<AudioClip?>? AudioClip;

    protected override void Act(AudioPlayer player)
    {
        player.Object.GetOrAdd<AudioSource>().Clip = AudioClip?.Value;
        player.Reset();
        Finish();
    }
}

public class PlayAudioPlayerAudio : AudioPlayerAction
{
    public Var<bool> Wait = false;

    AudioPlayer? _player;

    protected override void Act(AudioPlayer player)
    {
        player.Play();
        if (Wait.Value) (_player = player).AudioFinished += AudioFinished;
        else Finish();
    }

    /// <summary>Finishes when the player was put away: that will never tell.</summary>
    protected override void Update()
    {
        if (_player.Live is not { IsWorking: true }) Finish();
    }

    protected override void Exit()
    {
        _player.Live?.AudioFinished -= AudioFinished;
        _player = null;
    }

    void AudioFinished(object? sender, EventArgs args) => Finish();
}

public class PauseAudioPlayerAudio : AudioPlayerAction
{
    protected override void Act(AudioPlayer player)
    {
        player.Pause(true);
        Finish();
    }
}
