namespace NV.Managers;

/// <summary>Asks now and then how many stars an activity was worth; so far only how often.</summary>
public class StudentRatingManager : Component
{
    static readonly PerRun<int> _rateFrequency = new(() => 6);

    public static int RateFrequency { get => _rateFrequency.Value; set => _rateFrequency.Value = value; }
}
