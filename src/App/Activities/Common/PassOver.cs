using NV.Actions.Engine;
using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>
/// A question can't be asked, whatever is wrong with it: the log names it, and its steps are gone from the bar. With the last of them the
/// activity fails.
/// </summary>
public sealed class PassOver : MachineAction
{
    public Var<int> QuestionNumber = 0;

    /// <summary>None where others of the same question earn its coin.</summary>
    public Var<int> Steps = 1;

    /// <summary>Others have shared the coin of what can't be asked, and still earn it: with so many misses.</summary>
    public Var<bool> IsShared = false;
    public Var<int> Misses = 0;

    protected override void Enter()
    {
        Log.Warning($"Question {QuestionNumber.Value} of dataset {SessionData.Instance.DataSetNum} can't be asked, and is passed over.");
        if (IsShared.Value) ProgressManager.Instance.Live?.EnterProgress(SetProgressByNumber.StateAfter(Misses.Value), true);
        else if (ProgressManager.Instance is { } progress && Steps.Value > 0)
        {
            for (var i = 0; i < Steps.Value; i++) progress.DropStep();
            if (progress.ProgressElements.Count == 0)
            {
                BeginSteps.FailActivity();
                return;
            }
        }
        Finish();
    }
}
