using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Rewards;

/// <summary>What a reward screen says, in its own language and in the other one, for students who still learn the first.</summary>
public class OwnLanguage : Component
{
    internal AudioClip[] _clips = [], _others = [];

    /// <summary>The screen says the first one; whoever needs it hears the other.</summary>
    internal AudioClip Add(AudioClip clip, AudioClip other)
    {
        (_clips, _others) = ([.. _clips, clip], [.. _others, other]);
        return clip;
    }

    /// <summary>What the student hears in the place of a clip.</summary>
    public static List<AudioClip> Of(AudioClip? clip, AudioChannel channel = AudioChannel.Instruction)
    {
        var isLearning = SessionData.Instance.SupportLanguage == ProductSetting.Instance.DefaultLanguage.Other();
        var other = isLearning && Scenes.Find<OwnLanguage>() is { } screen
            ? screen._others.ElementAtOrDefault(Array.IndexOf(screen._clips, clip)) : null;
        // however often the next activity was played
        return AudioManager.Instance!.GetLanguageAudioClips([other], [clip], channel, forceL1: true);
    }

    public static Yieldable Say(AudioClip? clip, AudioChannel channel = AudioChannel.Instruction) =>
        AudioManager.Instance!.PlayAudioOnChannel(Of(clip, channel), channel, 1, null, null, 1, true);
}
