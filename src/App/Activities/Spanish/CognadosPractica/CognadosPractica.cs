using System.Text;

namespace NV.Activities.CognadosPractica;

/// <summary>Words with what is written alike in the other language, and means the same.</summary>
public class CognadosPractica : DatasetScript<QuestionData>
{
    internal const string InSpanish = "yes";

    /// <summary>Shows all pairs in the end.</summary>
    internal StateMachine _outroFSM = null!;

    protected internal override string? CountVariable => null;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("Data/DistractorWords",
            [.. _datasetData.SelectMany(question => new[] { question.Distractor1, question.Distractor2, question.Distractor3 })]);
        _outroFSM.Set<string[]>("Data/CardTexts", [.. InSpanishFirst([.. _datasetData.Select(question => question.GivenWord)],
            [.. _datasetData.Select(question => question.MatchingCognate)])]);
        ConstructOutroAudioArray();
    }

    /// <param name="question">From 0 on.</param>
    public string[] DistractorsOf(int question) =>
        [_datasetData[question].Distractor1, _datasetData[question].Distractor2, _datasetData[question].Distractor3];

    /// <summary>The language in which the matching word is.</summary>
    public ScreenReaderLanguages LanguageOf(int question) =>
        _datasetData[question].GivenWordSpanish == InSpanish ? ScreenReaderLanguages.English : ScreenReaderLanguages.Spanish;

    /// <summary>The matching word with '_' for the letters with which both begin.</summary>
    public string Shared(int question)
    {
        var (given, matching) = (Plain(_datasetData[question].GivenWord), Plain(_datasetData[question].MatchingCognate));
        var count = given.Zip(matching).TakeWhile(pair => pair.First == pair.Second).Count();
        return new string('_', count) + _datasetData[question].MatchingCognate[count..];

        static string Plain(string word) => new([.. word.Normalize(NormalizationForm.FormD).Where(letter => letter < 128)]);
    }

    public void ConstructOutroAudioArray() => _outroFSM.Set<AudioClip?[]>("cardAudios", [.. InSpanishFirst(
        _gameplayFSM.Get<AudioClip?[]>("Media/GivenWordAudios") ?? [], _gameplayFSM.Get<AudioClip?[]>("Media/TargetAudios") ?? [])]);

    /// <summary>What there is for both words of each pair, the Spanish one first.</summary>
    IEnumerable<T> InSpanishFirst<T>(T[] given, T[] matching) => _datasetData.Zip(given, matching)
        .SelectMany(pair => pair.First.GivenWordSpanish == InSpanish ? new[] { pair.Second, pair.Third } : [pair.Third, pair.Second]);
}

public class QuestionData
{
    public int QuestionNumber;
    [Variable("Data/SkillNames", OfAll = true)] public string SkillName = "";
    [Needed, Variable("Data/GivenWords", OfAll = true)] public string GivenWord = "";

    /// <summary>Whether the given word is the Spanish one: then it is "yes".</summary>
    [OneOf(CognadosPractica.InSpanish)] public string GivenWordSpanish = "";
    [Needed, Variable("Data/TargetWords", OfAll = true)] public string MatchingCognate = "";
    public string Distractor1 = "", Distractor2 = "", Distractor3 = "";
}
