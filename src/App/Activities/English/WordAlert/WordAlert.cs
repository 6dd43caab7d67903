using NV.Activities;

/// <summary>Two words with their meanings and parts of speech.</summary>
public class WordAlert : DatasetScript<WordAlert.WordAlertData>
{
    protected internal override string? CountVariable => null;

    /// <summary>Reads a dataset. The number of a record says which of the two words it is.</summary>
    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [{ QuestionNumber: 1 or 2 } first, var second, ..]) return;
        Write(first, first.QuestionNumber);
        Write(second, 3 - first.QuestionNumber);
    }

    void Write(WordAlertData word, int number)
    {
        _gameplayFSM.Set($"target{number}", word.Word);
        _gameplayFSM.Set($"target{number}_def", word.Definition);
        _gameplayFSM.Set($"target{number}_speech", word.PartOfSpeech);
    }

    public class WordAlertData
    {
        public int QuestionNumber;
        public string Word = "", Definition = "", PartOfSpeech = "";
    }
}
