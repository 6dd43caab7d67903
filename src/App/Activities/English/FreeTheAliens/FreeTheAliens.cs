namespace NV.Activities.FreeTheAliens;

/// <summary>Free the aliens that carry a letter of the alphabet, in capitals or small.</summary>
public class FreeTheAliens : AlienGame
{
    public override void Setup(int dataset)
    {
        if (dataset < 1 || dataset > LearnedLetters.Datasets)
        {
            Log.Error($"Free the aliens has no dataset {dataset}.");
            dataset = 1;
        }
        var letters = LearnedLetters.Choose(dataset, LearnedLetters.Datasets);
        _correctLetter = letters[0];
        _letters = [_correctLetter, _correctLetter, .. letters.Skip(1).Where(letter => FitsBeside("", letter)).Take(2)];
    }
}
