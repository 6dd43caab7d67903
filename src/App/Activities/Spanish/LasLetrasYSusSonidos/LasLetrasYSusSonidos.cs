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
        var known = pictures.Select(set => set.Split('|')).Where(set => set[0].StartsWith(Letter, StringComparison.OrdinalIgnoreCase))
            .ToList();
        if (known.Count > 0) return known[turn % known.Count];
        return [Word, .. pictures.Select(set => set.Split('|')[0])
            .Where(other => LetterIn(other) < 0 && !other.StartsWith(Word[..1], StringComparison.OrdinalIgnoreCase)).Skip(turn).Take(2)];
    }

    /// <summary>Where the letter stands in the word. No word begins with "ñ".</summary>
    public int LetterPlace => Math.Max(0, LetterIn(Word));
    public int LetterLength => Math.Max(1, Letter.Length);

    /// <summary>Tells what a word has: 1 if the letter is in it, but doesn't begin it.</summary>
    public int HasInside(string word) => LetterIn(word) > 0 ? 1 : 0;

    string Letter => _datasetData[0].TargetLetter;
    string Word => _datasetData[0].TargetWord;

    int LetterIn(string word) => word.IndexOf(Letter, StringComparison.OrdinalIgnoreCase);

    public class LasLetrasYSusSonidosQuestionData
    {
        public string TargetLetter = "", TargetWord = "";
    }
}
