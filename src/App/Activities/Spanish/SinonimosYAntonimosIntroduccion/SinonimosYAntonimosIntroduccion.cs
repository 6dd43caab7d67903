namespace NV.Activities.SinonimosYAntonimosIntroduccion;

/// <summary>Two columns of words that belong together.</summary>
public class SinonimosYAntonimosIntroduccion : DatasetScript<SinonimosYAntonimosIntroduccionQuestionData>
{
    /// <summary>Whether two pictures with their words show what the dataset is about.</summary>
    public bool HasGraphics => _datasetData is [{ GraphicLabel1.Length: > 0, GraphicLabel2.Length: > 0 }, ..];

    /// <summary>The words that are seen together. <see cref="Partners"/> has theirs, in the same order.</summary>
    public string[] Words { get; private set; } = [];
    public string[] Partners { get; private set; } = [];

    /// <summary>The place of the present word in <see cref="Words"/>.</summary>
    public int Place { get; private set; }

    /// <summary>What is said before the first of the words that are seen together: whether opposites are looked for.</summary>
    public string Task => Place == 0 ? _leading?.Header ?? "" : "";

    public override int AnswersInAll => Pairs.Length;

    protected internal override string? CountVariable => null;

    (string Word, string Partner)[] Pairs => _leading == null ? []
        : [.. _leading.DragAndDropColumnA.Zip(_leading.DragAndDropColumnB).Where(pair => pair is { First.Length: > 0, Second.Length: > 0 })
            .DistinctBy(pair => pair.First, Wording.Comparer)];

    /// <summary>Takes a pair, from 1 on. Two or three lie there together, so that there is something to choose.</summary>
    /// <returns>1 for the last one of them, which nobody has to choose any more; else 0.</returns>
    public int Take(int number)
    {
        const int AtOnce = 3;
        var (pairs, index) = (Pairs, number - 1);
        var boards = (pairs.Length + AtOnce - 1) / AtOnce;
        var together = Enumerable.Range(0, pairs.Length).Where(i => i * boards / pairs.Length == index * boards / pairs.Length).ToList();
        (Words, Partners, Place) = ([.. together.Select(i => pairs[i].Word)], [.. together.Select(i => pairs[i].Partner)],
            together.IndexOf(index));
        return Place == Words.Length - 1 ? 1 : 0;
    }
}

public class SinonimosYAntonimosIntroduccionQuestionData
{
    [Variable(OfFirst = true)] public string? Header;

    /// <summary>What the two pictures show that come first.</summary>
    [Variable(OfFirst = true)] public string[] GraphicLabel1 = [], GraphicLabel2 = [];
    [Needed, Variable(OfFirst = true)] public string[] DragAndDropColumnA = [];
    [Needed, Variable(OfFirst = true)] public string[] DragAndDropColumnB = [];
}
