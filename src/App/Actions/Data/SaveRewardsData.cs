namespace NV.Actions.Data;

/// <summary>Writes the student's rewards to the cloud. A record that was never read is not written over the stored one.</summary>
public class SaveRewardsData : MachineAction
{
    public Var<bool> Wait = false;
    [Output] public Var<bool>? SaveSuccessful;

    protected override void Enter()
    {
        var rewards = Singleton<RewardsData>.Instance;
        if (rewards.SuccessfullyDownloaded)
        {
            Start(Save(rewards));
            if (Wait.Value) return;
        }
        else
        {
            Log.Warning("Original download of StudentData failed--skipping the save to avoid overwriting.");
            SaveSuccessful?.Value = false;
        }
        Finish();
    }

    IEnumerator<NV.Engine.Wait> Save(RewardsData rewards)
    {
        yield return rewards.Save(isStored => SaveSuccessful?.Value = isStored);
        Finish();
    }
}
