namespace NV.Activities;

/// <summary>One letter, and a word that begins with it.</summary>
public class LasLetrasYSusSonidos : DatasetScript<LasLetrasYSusSonidos.LasLetrasYSusSonidosQuestionData>
{
    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        SetupQuestion();
    }

    public void SetupQuestion()
    {
        if (_datasetData.Length > 0) SetupQuestion(FirstQuestion);
    }

    /// <summary>A picture whose word begins with the letter, then two others; where there is none, that of its own word.</summary>
    /// <param name="pictures">Such words, with '|' between them.</param>
    /// <param name="turn">How many were asked for before.</param>
    public string[] Begun(string[] pictures, int turn)
    {
        string letter = _datasetData[0].TargetLetter, word = _datasetData[0].TargetWord;
        var known = pictures.Select(set => set.Split('|')).Where(set => set[0].StartsWith(letter, StringComparison.OrdinalIgnoreCase))
            .ToList();
        if (known.Count > 0) return known[turn % known.Count];
        return [word, .. pictures.Select(set => set.Split('|')[0])
            .Where(other => !other.StartsWith(word[..1], StringComparison.OrdinalIgnoreCase)).Skip(turn).Take(2)];
    }

    public class LasLetrasYSusSonidosQuestionData
    {
        public string TargetLetter = "", TargetWord = "";
    }
}
