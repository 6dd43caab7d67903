namespace NV.Activities.UnderwaterAdventure;

/// <summary>
/// A letter to be found among others: first each of the dataset's in its order, then any of them for as long as a game asks.
/// </summary>
public abstract class DataSetLoader<T> : DatasetScript<T> where T : new()
{
    int randQuestionIndex;

    /// <summary>Writes the next letters as "AnswerValues", the right one first.</summary>
    public void GetRandomQuestion()
    {
        if (_datasetData.Length == 0) return;
        SetupQuestion(FirstQuestion + (randQuestionIndex < _datasetData.Length ? randQuestionIndex++ : Chance.Int(0, _datasetData.Length)));
    }

    protected abstract string[] LettersOf(T question);

    protected override void Carry(T question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Write("AnswerValues", LettersOf(question).Where(letter => !string.IsNullOrEmpty(letter)).ToArray());
    }

    /// <summary>There may be fewer of them.</summary>
    protected override bool MayLack(string field) => field.StartsWith("Distractor", StringComparison.Ordinal);
}
