namespace NV.Activities.FreeTheAliens;

/// <summary>Free the aliens that carry a letter of the alphabet, in capitals or small.</summary>
public class FreeTheAliens : AlienGame
{
    const int LettersCount = 26;

    /// <summary>In the order in which children learn them.</summary>
    const string _letterOrder = "AMDSTPBONHCFVIURGKELJYWZQX";

    /// <summary>Chooses the letters. Datasets 1 to 26 are capitals, 27 to 52 small letters.</summary>
    public override void Setup(int dataset)
    {
        if (dataset is < 1 or > 2 * LettersCount)
        {
            Log.Error($"Free the aliens has no dataset {dataset}.");
            dataset = 1;
        }
        var isSmall = dataset > LettersCount;
        _correctLetter = _letterOrder[isSmall ? dataset - LettersCount - 1 : dataset - 1].ToString();
        var first = DrawOther(_correctLetter, _correctLetter);
        _letters = [_correctLetter, _correctLetter, first, DrawOther(_correctLetter, first)];
        if (!isSmall) return;
        _letters = [.. _letters.Select(letter => letter.ToLowerInvariant())];
        _correctLetter = _letters[0];
    }

    static string DrawOther(string first, string second)
    {
        while (true)
            if (_letterOrder[Chance.Int(0, LettersCount)].ToString() is var letter && letter != first && letter != second) return letter;
    }
}
