using System.Globalization;

/// <summary>A number on a badge. Both pulse as it changes, and it never falls below 0.</summary>
public class VocabFruitCounter : Component
{
    const float PulseTime = 0.1f;

    internal SmartText _scoreText = null!;

    /// <summary>What flies off when some are lost.</summary>
    internal Particles? _fruitParticles;

    Sequence? _baseSequence, _scoreSequence;
    int _lastScore;

    /// <summary>How much fruit there is; setting it shows that at once.</summary>
    public int Score
    {
        get => _lastScore;
        set
        {
            _lastScore = value;
            _scoreText.SetText(value.ToString(CultureInfo.InvariantCulture), true);
        }
    }

    public void IncreaseScore(int value)
    {
        PulseBadge(1.1f);
        SetScore(value);
    }

    /// <param name="value">Less than 0.</param>
    public void DecreaseScore(int value, bool particles)
    {
        PulseBadge(0.9f);
        if (_lastScore == 0) return;
        if (particles) _fruitParticles.Live?.Play();
        SetScore(value);
    }

    void SetScore(int value)
    {
        var score = Math.Max(0, _lastScore + value);
        if (score == _lastScore) return;
        Score = score;
        _scoreSequence?.Stop();
        _scoreSequence = Pulse(_scoreText.Object, 1.5f);
    }

    void PulseBadge(float scale)
    {
        _baseSequence?.Finish();
        _baseSequence = Pulse(Object, scale);
    }

    static Sequence Pulse(SceneObject target, float scale) => [Tween.Scale(target, scale, PulseTime), Tween.Scale(target, 1, PulseTime)];
}
