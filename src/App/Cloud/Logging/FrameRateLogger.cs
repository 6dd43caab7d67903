namespace NV.Logging;

/// <summary>Measures how many frames a second are shown.</summary>
public class FrameRateLogger : Component
{
    static readonly ManagerInstance<FrameRateLogger> _instance = new();

    int _numFramesThisSecond, _numSamples;
    float _currentTime, _avgFrameRate, _peakFrameRate, _lowestFrameRate = float.MaxValue;

    public static FrameRateLogger? Instance => _instance.Value;

    public float AverageFrameRate => _avgFrameRate;
    public float PeakFrameRate => _peakFrameRate;
    public float LowestFrameRate => _lowestFrameRate;

    public string GetFrameRateStats() =>
        $"Average Frame Rate: {_avgFrameRate:G3}, Peak Frame Rate: {_peakFrameRate:G3}, Lowest Frame Rate: {_lowestFrameRate:G3}";

    protected override void Created() => _instance.Claim(this);

    protected override void Update()
    {
        _numFramesThisSecond++;
        _currentTime += Clock.Delta;
        if (_currentTime < 1) return;
        var sample = _numFramesThisSecond / _currentTime;
        _avgFrameRate += (sample - _avgFrameRate) / ++_numSamples;
        _peakFrameRate = Math.Max(_peakFrameRate, sample);
        _lowestFrameRate = Math.Min(_lowestFrameRate, sample);
        _numFramesThisSecond = 0;
        _currentTime = 0;
    }
}
