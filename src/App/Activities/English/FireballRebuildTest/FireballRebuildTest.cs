using NV.Activities.Fireball;

namespace NV.Activities.FireballRebuildTest;

/// <summary>Words are put together from parts on three cards that the scene has.</summary>
public class FireballRebuildTest : WordPartGame
{
    protected override void SetClip(SceneObject card, AudioClip? clip) => card.Get<InteractiveAudio>()!.AudioClips[0] = clip;
}
