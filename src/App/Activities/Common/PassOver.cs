using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>A question can't be asked, whatever is wrong with it: the log names it, and its steps are gone from the bar.</summary>
public sealed class PassOver : OneShotAction
{
    public Var<int> QuestionNumber = 0;

    /// <summary>None where others of the same question earn its coin.</summary>
    public Var<int> Steps = 1;

    protected override void Act()
    {
        Log.Warning($"Question {QuestionNumber.Value} of dataset {SessionData.Instance.DataSetNum} can't be asked, and is passed over.");
        for (var i = 0; i < Steps.Value; i++) ProgressManager.Instance.Live?.DropStep();
    }
}
