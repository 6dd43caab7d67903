namespace NV.Activities.ApplicationStation;

/// <summary>Shows how much time the first countdown still has.</summary>
public class TimeLeft : Component
{
    const float Minute = 60;

    internal Slider _bar = null!;
    internal Label _minutes = null!;

    /// <summary>How many seconds the countdown has in all.</summary>
    internal float _whole;

    protected override void Update()
    {
        var left = TimerManager.Instance.Live?.GetTimeToShow(0) ?? 0;
        _bar.Value = left / _whole;
        _minutes.Text = $"{Math.Ceiling(left / Minute):0} min";
    }
}
