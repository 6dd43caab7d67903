using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Settings;

namespace NV.App.Tests;

/// <summary>A run with the audio manager, and clips of silence.</summary>
sealed class AudioFixture : IDisposable
{
    public readonly SteppedRun Run = new();
    public readonly List<string> Logged = [];
    public readonly AudioManager Manager = new();
    public readonly CuePointManager Cues = new();
    public readonly Scene Scene;

    public AudioFixture()
    {
        ProductSetting.Instance.Product = Product.NVW;
        Log.Written += line => Logged.Add(line.Message);
        Scene = Scenes.Create("audio");
        Scene.Add(new SceneObject("Managers") { new GlobalEventManager(), Manager, Cues });
        Run.Frame();
    }

    /// <summary>Names of the clips that sound, by source; what overlaps has none.</summary>
    public string Playing => string.Join(' ', Manager.Object.Children.Select(child => child.Get<AudioSource>()!)
        .Where(source => source.IsPlaying).Select(source => source.Clip?.Name ?? "?"));

    public static AudioClip Clip(string name, float seconds = 1) => new(name, (int)(seconds * 8000), 1, 8000);

    public Yieldable Play(string name, AudioChannel channel = AudioChannel.Instruction, Action? callback = null) =>
        Manager.PlayAudioOnChannel(Clip(name), channel, callback: callback);

    public void Dispose() => Run.Dispose();
}
