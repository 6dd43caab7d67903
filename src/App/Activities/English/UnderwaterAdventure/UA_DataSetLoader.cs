namespace NV.Activities.UnderwaterAdventure;

/// <summary>Reads the letter sets of a dataset, each at its number.</summary>
public class UA_DataSetLoader : DataSetLoader<LetterSet>
{
    protected override IEnumerable<LetterSet> Read(int dataset) => JSONHelper.Read<LetterSetFile>(_json.Text).Datasets
        .FirstOrDefault(sets => sets.DatasetNum == dataset)?.LetterSets.OrderBy(set => set.LetterSetNum) ?? Enumerable.Empty<LetterSet>();

    protected override string[] LettersOf(LetterSet question) =>
        [question.TargetLetter, question.Distractor1, question.Distractor2, question.Distractor3, question.Distractor4];
}

public class LetterSetFile
{
    public DatasetOfLetters[] Datasets = [];
}

public class DatasetOfLetters
{
    [Place] public int DatasetNum;
    public LetterSet[] LetterSets = [];
}

public class LetterSet
{
    public int LetterSetNum;
    [Needed] public string TargetLetter = "";
    public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";
}
