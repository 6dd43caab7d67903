using NV.Activities;

/// <summary>Words with their sounds.</summary>
public class SoundChase : DatasetScript<SoundChase.SoundChaseWordData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    /// <summary>Sets the sounds of a word. An unknown one leaves them as they are.</summary>
    public void SetCurrentWordData(string targetWord)
    {
        if (Array.Find(_datasetData, word => word.Word == targetWord) is { } found) Carry(found, 0);
    }

    protected override IEnumerable<SoundChaseWordData> Read(int dataset) =>
        JSONHelper.GetDatasetRecord<SoundChaseDataSetData>(_json.Text, dataset).Words;

    public class SoundChaseDataSetData
    {
        public List<SoundChaseWordData> Words = [];
    }

    public class SoundChaseWordData
    {
        [Variable("WordsArray", OfAll = true)] public string Word = "";

        /// <summary>The sounds as they are written, and the name of each one's clip.</summary>
        [Variable("SoundsText")] public string[] Sounds = [];
        [Variable("SoundAudioNames")] public string[] SoundAudioNames = [];
    }
}
