using System.Globalization;

namespace NV.Activities;

/// <summary>
/// Finds the number by which records know the next answer. That is the question's own number in the data, in whatever order questions are
/// asked. Each further answer to the same question adds a hundred: 4, 104, 204.
/// </summary>
public class NumberAnswer : OneShotAction
{
    internal const int Step = 100;

    /// <summary>The question's own number, from 1 on.</summary>
    public Var<int> Question = 0;
    [Output] public Var<int> SaveTo = 0;

    protected override void Act()
    {
        var number = Question.Value;
        while (TrackingManager.Instance.Live?.IsKnown(number.ToString(CultureInfo.InvariantCulture)) == true) number += Step;
        SaveTo.Value = number;
    }
}
