using NV.Network.Cloud.Session;

namespace NV.Actions.Data;

/// <summary>Which dataset the student plays, and how often before. An activity that runs by itself gets the defaults.</summary>
public class GetDataset : OneShotAction
{
    [Output] public Var<int>? Dataset, TimesPlayed;
    public Var<int> DefaultDataset = 1, DefaultTimesPlayed = 0;

    protected override void Act()
    {
        var session = SessionData.Instance;
        var (dataset, timesPlayed) = session.Activity == ""
            ? (DefaultDataset.Value, DefaultTimesPlayed.Value) : (session.DataSetNum, session.TimesThrough);
        session.SetDataset(dataset);
        session.TimesThrough = timesPlayed;
        Dataset?.Value = dataset;
        TimesPlayed?.Value = timesPlayed;
    }
}
