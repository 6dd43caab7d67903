public class SoundChase : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    SoundChaseDataSetData? _data;

    public void Setup(int datasetNum)
    {
        _data = ParseJson(datasetNum);
        _gameplayFSM.Set<string[]>("WordsArray", [.. _data.Words.Select(word => word.Word)]);
    }

    /// <summary>An unknown word leaves the sounds as they are.</summary>
    public void SetCurrentWordData(string targetWord)
    {
        if (_data?.Words.Find(word => word.Word == targetWord) is not { } found) return;
        _gameplayFSM.Set("SoundsText", found.Sounds);
        _gameplayFSM.Set("SoundAudioNames", found.SoundAudioNames);
    }

    SoundChaseDataSetData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<SoundChaseDataSetData>(_json.Text, dataset);

    public class SoundChaseDataSetData
    {
        public List<SoundChaseWordData> Words = [];
    }

    public class SoundChaseWordData
    {
        public string Word = "";

        /// <summary>As they are written, and the clip of each.</summary>
        public string[] Sounds = [], SoundAudioNames = [];
    }
}
