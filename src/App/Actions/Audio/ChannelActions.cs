namespace NV.Actions.Audio;

/// <summary>Cuts all that sounds on a channel; whoever waits for it goes on.</summary>
public class StopAudioInChannel : OneShotAction
{
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    protected override void Act()
    {
        Log.Info($"Stopping *ALL* audio on channel {Channel.Value}");
        AudioManager.Instance!.StopAudioClipOnChannel(Channel.Value);
    }
}

/// <summary>Cuts everything but the music.</summary>
public class StopAllAudio : OneShotAction
{
    protected override void Act()
    {
        Log.Info($"Stopping *ALL* audio on *ALL* channels. Total to stop: {AudioManager.Instance!.ActiveYieldables.Count}");
        AudioManager.Instance!.Interupt();
    }
}

public class PauseMusic : OneShotAction
{
    protected override void Act() => AudioManager.Instance!.PauseMusic();
}

public class UnPauseMusic : OneShotAction
{
    protected override void Act() => AudioManager.Instance!.ResumeMusic();
}

public class StopMusic : OneShotAction
{
    protected override void Act() => AudioManager.Instance!.StopMusic();
}

public class WaitForAudioInChannel : MachineAction
{
    public Var<AudioChannel> Channel = AudioChannel.Instruction;

    protected override void Enter() => Update();

    protected override void Update()
    {
        if (!AudioManager.Instance!.IsAudioPlayingInChannel(Channel.Value)) Finish();
    }
}

public class IsAudioPlayingInChannel : OneShotAction
{
    public Var<AudioChannel> Channel = AudioChannel.Instruction;
    [Output] public Var<bool>? IsPlaying;

    protected override void Act() => IsPlaying?.Value = AudioManager.Instance!.IsAudioPlayingInChannel(Channel.Value);
}

/// <summary>Lets the mouths of an object follow the voice of the instructions, or rest.</summary>
public class SpriteLipSyncing : OneShotAction
{
    public Var<SceneObject?>? LipSyncObject;
    public Var<bool> LipSyncEnabled = true;

    protected override void Act()
    {
        var voice = LipSyncEnabled.Value ? AudioManager.Instance!.InstructionAndSingleSource : null;
        foreach (var mouth in Given(LipSyncObject)?.GetAll<SpriteLipSync>() ?? []) mouth.SetSource(voice);
    }
}

public class SetAudioClip : OneShotAction
{
    public Var? Source;
    [Output] public Var? Target;

    protected override void Act()
    {
        if (Target == null) Log.Warning("The target variable is not specified.");
        else Target.Boxed = Source?.Boxed;
    }
}

/// <summary>Finds out how many seconds a clip takes.</summary>
public class GetAudioClipLength : OneShotAction
{
    public Var<AudioClip?>? TargetAudioClip;
    [Output] public Var<float>? ClipLength;

    protected override void Act()
    {
        if (ClipLength == null) Log.Warning("The target clip variable is not specified.");
        else if (TargetAudioClip?.Value is { } clip) ClipLength.Value = clip.Length;
    }
}
