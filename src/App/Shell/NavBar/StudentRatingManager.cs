namespace NV.Managers;

/// <summary>Asks now and then how many stars an activity was worth. No prompt is due yet.</summary>
public class StudentRatingManager : Component
{
    static readonly PerRun<int> _rateFrequency = new(() => 6);

    public static int RateFrequency { get => _rateFrequency.Value; set => _rateFrequency.Value = value; }

    public bool ShouldRateThisTime(string previousActivity, bool devMode) => false;
    public void OpenStudentRatingModule(Action? callback) => Callbacks.Run(callback);
    public void ResetToDefaultState() { }
}
