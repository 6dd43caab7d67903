/// <summary>Finds the picture of each phrase that is to be recorded.</summary>
public class RockNRecord : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _fsm = null!;

    /// <summary>The pictures of all phrases.</summary>
    internal Picture[] _stills = [];

    /// <param name="datasetNum">Its place in the list, from 1.</param>
    public void ParseJSON(int datasetNum)
    {
        var dataset = JSONHelper.Read<RockNRecordData>(_json.Text).Datasets[datasetNum - 1];
        _fsm.Set("Data/Phrase Stills", Array.ConvertAll(dataset.PhraseDatas, phrase => GetPhraseSprite(phrase.PhraseStillShot)));
    }

    public Picture? GetPhraseSprite(string desiredSprite)
    {
        var still = Array.Find(_stills, still => still.Name.Equals(desiredSprite, StringComparison.OrdinalIgnoreCase));
        if (still == null) Log.Warning($"There is no picture '{desiredSprite}' for a phrase.");
        return still;
    }

    public class RockNRecordData
    {
        public RockNRecordDatasetData[] Datasets = [];
    }

    public class RockNRecordDatasetData
    {
        public RockNRecordPhraseData[] PhraseDatas = [];
    }

    public class RockNRecordPhraseData
    {
        public string PhraseStillShot = "";
    }
}
