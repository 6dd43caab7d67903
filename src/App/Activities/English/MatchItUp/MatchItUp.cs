using NV.Input;

namespace NV.Activities.MatchItUp;

/// <summary>Words, and example sentences that each fit one of them.</summary>
public class MatchItUp : DatasetScript<MatchItUpWord>
{
    /// <summary>Recordings of the examples, in their order, in English and in the student's own language.</summary>
    internal List<AudioClip> _exampleAudioClips = [], _exampleAudioClipsL1 = [];

    public List<string> WordExamples { get; } = [];
    protected internal override string? CountVariable => null;

    public void ParseJson(int dataset)
    {
        SetupDataset(dataset);
        foreach (var word in _datasetData.Where(IsWord))
            foreach (var (i, _) in ExamplesOf(word).Index().Where(example => example.Item == ""))
                Log.Warning($"'{_json.Name}', '{word.Word}': 'WordExamples{i + 1}' is missing.");
        WordExamples.AddRange(_datasetData.Where(IsWord).SelectMany(ExamplesOf));
    }

    /// <summary>Reads a dataset; comes before the first example.</summary>
    public void Begin(int dataset)
    {
        ParseJson(dataset);
        ShuffleArrays(NumWordsInDataset());
    }

    /// <summary>The example's place in the data, from 1 on.</summary>
    public int NumberOfExample(string exampleText) => WordExamples.IndexOf(exampleText) + 1;

    public int GetNumberOfExamples() => WordExamples.Count;
    public string[] GetWords() => [.. _datasetData.Select(word => word.Word)];

    /// <summary>What stands on balloons: the words, without those that only keep a place free.</summary>
    public string[] Offered => [.. AllTexts(nameof(MatchItUpWord.Word)).Where(word => word != NoWord)];
    public string GetWordDefinition(int index) => _datasetData[index].WordDefinition;

    /// <summary>Marks a wrong balloon, and tells what its word means.</summary>
    public IEnumerator<Wait> Explain(ChoiceBoard balloons, SceneObject? balloon)
    {
        yield return balloons.Start(balloons.ShowWrong(balloon));
        if (balloon.Live?.Get<ChoiceCard>() is { } card && Array.FindIndex(GetWords(), card.Word.Says) is >= 0 and var index)
            yield return Start(SpokenText.Say(GetWordDefinition(index)));
    }

    public string? GetExampleSkillName(string exampleText) =>
        Array.Find(_datasetData, word => ExamplesOf(word).Contains(exampleText))?.WordSkillName;
    public int NumWordsInDataset() => _datasetData.Count(IsWord);
    public int GetIndexOfCorrectWord(string exampleText) => Array.FindIndex(_datasetData, word => ExamplesOf(word).Contains(exampleText));

    /// <summary>Brings the examples and their recordings into one new order.</summary>
    public void ShuffleArrays(int numWords)
    {
        var count = WordExamples.Count;
        if (numWords is 1 or 2)
            foreach (var clips in (List<AudioClip>[])[_exampleAudioClips, _exampleAudioClipsL1])
                clips.RemoveRange(Math.Min(count, clips.Count), Math.Clamp(clips.Count - count, 0, count / numWords));
        int[] order = [.. Enumerable.Range(0, count).Where(index => WordExamples[index] != "")];
        order.Shuffle();
        _gameplayFSM.Set("IN_WordExampleAudios", InOrder(_exampleAudioClips));
        _gameplayFSM.Set("IN_WordExampleAudiosL1", InOrder(_exampleAudioClipsL1));
        _gameplayFSM.Set("IN_Examples", InOrder(WordExamples));

        T?[] InOrder<T>(List<T> list) => [.. order.Select(list.ElementAtOrDefault)];
    }

    public void MarkCorrectOrIncorrect(SceneObject balloon, string currentExample)
    {
        var examples = ExamplesOf(_datasetData.Single(word => word.Word == balloon.Name));
        balloon.Get<CorrectAnswer>()!.IsOn = examples.Any(example => example.Contains(currentExample, StringComparison.Ordinal));
    }

    /// <summary>Lets strings hang loose that were tight, and the other way round.</summary>
    public void SwapBalloonStrings(SceneObject balloonParent)
    {
        foreach (var balloon in balloonParent.Children)
        {
            var (tight, loose) = (balloon.Child("tightstring")!, balloon.Child("loosestring")!);
            (tight.IsActive, loose.IsActive) = (!tight.IsActive, tight.IsActive);
        }
    }

    internal const string NoWord = "n/a";

    static bool IsWord(MatchItUpWord word) => word.Word != NoWord;

    static string[] ExamplesOf(MatchItUpWord word) => [word.WordExamples1, word.WordExamples2, word.WordExamples3];
}

public class MatchItUpWord
{
    public int QuestionNumber;
    [OneOf(MatchItUp.NoWord)] public string Word = "";
    public string WordDefinition = "", WordSkillName = "", WordExamples1 = "", WordExamples2 = "", WordExamples3 = "";
}
