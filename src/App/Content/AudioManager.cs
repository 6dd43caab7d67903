namespace NV.Common
{
    public enum AudioChannel { Instruction, LoopingSound, MultiSound, SingleSound }
}

namespace NV.Managers
{
    /// <summary>The one place that plays sound; so far it plays none.</summary>
    public class AudioManager : Component
    {
        static readonly ManagerInstance<AudioManager> _instance = new();

        public static AudioManager? Instance => _instance.Value;

        public void PlayAudioOnChannel(AudioClip clip, AudioChannel channel, float volume, Action? callback, Action<AudioSource>? audioSourceCallback, float pitch) { }

        /// <summary>New scenes begin with sources that nothing plays on.</summary>
        public void RecreateAudioSources() { }

        protected override void Created() => _instance.Claim(this);
    }
}
