using NV.Network.Cloud.Session;

namespace NV.Actions.Data;

/// <summary>Changes what the sequencer sent along for the activity.</summary>
public class SetActivitySpecificDatas : OneShotAction
{
    public Var<string> Key = "", Value = "";
    public Var<bool> Overwrite = true;

    protected override void Act()
    {
        var data = SessionData.Instance.ActivitySpecificData;
        if (Overwrite.Value || !data.ContainsKey(Key.Value)) data[Key.Value] = Value.Value;
    }
}

/// <summary>Reads what the sequencer sent along; what it did not send leaves the variable as it is.</summary>
public class GetActivitySpecificDatas : OneShotAction
{
    public Var<string> Key = "";
    [Output] public Var<string>? Value;

    protected override void Act()
    {
        if (SessionData.Instance.ActivitySpecificData.TryGetValue(Key.Value, out var value)) Value?.Value = value;
    }
}

/// <summary>Has something kept for the student, together with the activity's progress.</summary>
public class SetActivitySaveData : OneShotAction
{
    public Var<string> Key = "", Value = "";
    public Var<bool> Overwrite = true;

    protected override void Act()
    {
        var data = SessionData.Instance.ActivitySaveData;
        if (Overwrite.Value || !data.ContainsKey(Key.Value))
        {
            data[Key.Value] = Value.Value;
            Log.Info($"Added '{Key.Value}: {Value.Value}' to student save data.");
        }
    }
}
