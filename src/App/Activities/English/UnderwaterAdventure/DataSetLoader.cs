namespace NV.Activities.UnderwaterAdventure;

/// <summary>
/// A letter to be found among others: first each of the dataset's in its order, then any of them for as long as a game asks.
/// </summary>
public abstract class DataSetLoader<T> : DatasetScript<T> where T : new()
{
    /// <summary>How many questions a game has at least.</summary>
    const int LeastCatches = 8;

    int randQuestionIndex;

    /// <summary>How many letters are to be found: all, and in a small dataset some of them again.</summary>
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : Math.Max(LeastCatches, _datasetData.Length);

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
        string[] letters = [.. LettersOf(question).Where(letter => !string.IsNullOrEmpty(letter))];
        if (letters.Length < 2) Lacks("it needs two letters, or nobody could catch a wrong one");
        Write("AnswerValues", letters);
    }

    /// <summary>Whether a field may be empty: there may be fewer wrong answers.</summary>
    protected override bool MayLack(string field) => field.StartsWith("Distractor", StringComparison.Ordinal);
}
