using NV.Recording;

namespace NV.Activities.ThinkAloud;

/// <summary>The thought that a child says aloud: it grows in the first seconds, and its bars follow the voice.</summary>
public class GrowingThought : Component
{
    const float Growth = 5, Least = 0.5f;

    internal SceneObject _cloud = null!;
    internal SceneObject[] _bars = [];

    /// <summary>What the question is about, in its frame.</summary>
    internal WordPicture _picture = null!;

    float _time;

    /// <param name="picture">Without one there is no frame.</param>
    public IEnumerator<Wait> Begin(string picture)
    {
        _time = 0;
        _cloud.IsActive = false;
        _picture.Object.IsActive = picture != "";
        if (picture != "") yield return Start(_picture.Show(picture));
    }

    protected override void Update()
    {
        if (RecordingManager.Instance is not { IsRecording: true } recording) return;
        _cloud.IsActive = true;
        _time += Clock.Delta;
        _cloud.LocalScale = new Vector3(Math.Min(1, Least + (1 - Least) * _time / Growth)) with { Z = 1 };
        foreach (var (i, bar) in _bars.Index())
            bar.LocalScale = new(1, 0.2f + recording.CurrentNormalizedVolume * (0.5f + 0.3f * MathF.Sin(9 * _time + 2 * i)), 1);
    }
}
