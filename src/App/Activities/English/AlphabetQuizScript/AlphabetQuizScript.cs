namespace NV.Activities.AlphabetQuizScript;

/// <summary>Letters that are to be told from others.</summary>
public class AlphabetQuizScript : Component
{
    internal TextAsset _json = null!;

    string[][] _targets = [];

    public int TargetCount => _targets.Length;

    /// <summary>All letters of a dataset, each followed by those that are wrong beside it.</summary>
    public string[] RetrieveLettersFromJson(int dataset)
    {
        _targets = [.. JSONHelper.Read<AlphabetQuizData>(_json.Text).Datasets.Find(data => data.Dataset == dataset)?.Targets
            .Select(target => (string[])[target.TargetLetter, .. target.Distractors]) ?? []];
        return [.. _targets.SelectMany(letters => letters)];
    }

    /// <summary>The letters of one question, from 0 on: the right one, and those that are wrong beside it.</summary>
    public string[] LettersOf(int question) => _targets[question];
}

public class AlphabetQuizData
{
    public List<AlphabetQuizDataset> Datasets = [];
}

public class AlphabetQuizDataset
{
    [Place] public int Dataset;
    public List<AlphabetQuizTarget> Targets = [];
}

public class AlphabetQuizTarget
{
    public string TargetLetter = "";
    public List<string> Distractors = [];
}
