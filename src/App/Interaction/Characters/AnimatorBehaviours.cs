namespace NV.Animation;

/// <summary>Plays a sound whenever an animator enters the state, at once or some time later.</summary>
public class PlayAudioAnimatorStateBehavior : AnimationBehaviour
{
    public AudioClip? clipToPlay;
    public float volume = 1;
    internal float _pitch = 1;
    public AudioChannel audioChannel = AudioChannel.Instruction;
    public PlayCondition playCondition;

    /// <summary>After how many game seconds it begins.</summary>
    public float delay;

    float _delayTime;
    bool _audioPlayed;

    public enum PlayCondition { ON_ENTER, AFTER_DELAY }

    protected internal override void Entered(Animator animator)
    {
        (_delayTime, _audioPlayed) = (0, false);
        if (playCondition == PlayCondition.ON_ENTER) Play();
    }

    protected internal override void Updated(Animator animator)
    {
        if (!_audioPlayed && (_delayTime += Clock.Delta) > delay) Play();
    }

    void Play()
    {
        _audioPlayed = true;
        AudioManager.Instance?.PlayAudioOnChannel(clipToPlay, audioChannel, volume, pitch: _pitch);
    }
}

/// <summary>Gives a parameter a value by chance whenever an animator enters the state.</summary>
public class SetFloatParameterOnEnter : AnimationBehaviour
{
    internal string _controllerParameterName = "";
    internal float _minValue, _maxValue;
    internal bool _roundToNearestInt;

    protected internal override void Entered(Animator animator)
    {
        var value = Chance.Float(_minValue, _maxValue);
        animator.SetFloat(_controllerParameterName, _roundToNearestInt ? MathF.Round(value) : value);
    }
}
