using NV.Animation;

namespace NV.Common;

/// <summary>
/// Moves a mouth with a voice: the louder that is, the wider it opens, by one picture at a time. In silence it rests.
/// </summary>
public class SpriteLipSync : Component
{
    const float UPDATE_INTERVAL = 0.05f, VOICE_RANGE_LOW = 200, VOICE_RANGE_HIGH = 800;

    /// <summary>The object's own picture if left out.</summary>
    public Sprite? TargetSpriteRenderer;

    /// <summary>The pictures of the mouth, from shut to wide open; one that is missing shows nothing.</summary>
    internal Picture?[] _sprites = [];

    /// <summary>How far the mouth is open for a loudness.</summary>
    internal Ease _syncMap = Ease.InOutSine;

    AudioSource? _source;
    int _index;
    float _time;

    /// <summary>Moves the mouth with a sound; none ends it, with the next frame.</summary>
    public void SetSource(AudioSource? source) => (_source, _time, IsOn) = (source, 0, source != null);

    public void SetSourceToIntructionalChannel() => SetSource(AudioManager.Instance?.InstructionAndSingleSource);
    public void ClearSource() => SetSource(null);

    /// <summary>The picture for a loudness from 0 to 1.</summary>
    public int Evaluate(float volume) => float.IsNaN(volume) ? _index
        : Math.Clamp((int)MathF.Round(_syncMap.At(volume) * (_sprites.Length - 1)), 0, _sprites.Length - 1);

    public float AverageVoiceBandVolume() => AverageBandVolume(VOICE_RANGE_LOW, VOICE_RANGE_HIGH);

    /// <summary>How loud a range of pitches is now, from 0 to 1.</summary>
    public float AverageBandVolume(float fLow, float fHigh) => _source.Live is { } source ? VoiceBand.LoudnessOf(source, fLow, fHigh) : 0;

    protected override void Created() => TargetSpriteRenderer = TargetSpriteRenderer.Live ?? Get<Sprite>();

    protected override void SwitchedOff() => Rest();

    protected override void Update()
    {
        if (_source.Live is not { } source || TargetSpriteRenderer == null) IsOn = false;
        else if (!source.IsPlaying) Rest();
        else if ((_time += Clock.Delta) >= UPDATE_INTERVAL)
        {
            _time = 0;
            _index += Math.Sign(Evaluate(AverageVoiceBandVolume()) - _index);
            TargetSpriteRenderer.Picture = _sprites[_index];
        }
    }

    void Rest()
    {
        if (_sprites.Length > 0) TargetSpriteRenderer.Live?.Picture = _sprites[Evaluate(0)];
    }
}

/// <summary>Moves all mouths of a character.</summary>
public class SpriteCharacterLipSyncManager : Component
{
    internal SpriteLipSync[] _spriteCharacterLipSyncScripts = [];

    public void SetAudioSourceToInstructionalChannel()
    {
        foreach (var mouth in _spriteCharacterLipSyncScripts) mouth.SetSourceToIntructionalChannel();
    }

    public void ClearAudioSource()
    {
        foreach (var mouth in _spriteCharacterLipSyncScripts) mouth.ClearSource();
    }
}
