using NV.Activities;

/// <summary>
/// Words with their meanings, sentences that use them right and wrong, and things that do and don't go with them: each in a list of the
/// machine, under names that the scene chooses.
/// </summary>
public class WordATron : Component
{
    internal TextAsset _jsonTextAsset = null!;
    internal StateMachine _fsmToLoadVariablesInto = null!;

    internal string _numberOfRoundsVariableName = "";

    // Lists of texts, as long as the longest dataset.
    internal string _targetWordVariableName = "", _definitionVariableName = "", _correctSentenceVariableName = "",
        _incorrectSentenceVariableName = "", _matchingCorrect1VariableName = "", _matchingCorrect2VariableName = "",
        _matchingDistractor1VariableName = "", _matchingDistractor2VariableName = "", _targetTypeVariableName = "";

    // What those who can't see the pictures are told.
    internal string _definitionIllustrationVariableName = "", _targetIllustrationAltTextVariableName = "",
        _correct1AltTextVariableName = "", _correct2AltTextVariableName = "",
        _distractor1AltTextVariableName = "", _distractor2AltTextVariableName = "";

    // Lists of flags.
    internal string _usesDefinitionGraphicVariableName = "", _usesMatchingGraphicVariableName = "";

    wordatronQuestionData[] _datasetData = [];
    bool _dataInitialized;

    /// <summary>How many answers there are: each round has a sentence to be found, and things that match.</summary>
    public int AnswersInAll => 2 * _datasetData.Length;

    /// <summary>A round's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _datasetData[turn - 1].Place;

    /// <summary>Fills all lists. The questions are read the first time only.</summary>
    public bool LoadDatasetData(int dataset)
    {
        if (!_dataInitialized)
            _datasetData = [.. JSONHelper.GetDatasetQuestionData<wordatronQuestionData>(_jsonTextAsset.Text, dataset, _jsonTextAsset.Name)];
        _dataInitialized = true;
        _fsmToLoadVariablesInto.Set(_numberOfRoundsVariableName, _datasetData.Length);
        Fill(_targetWordVariableName, round => round.TargetWord);
        Fill(_correctSentenceVariableName, round => Gaps.Open(round.CorrectSentence, round.TargetWord));
        Fill(_definitionVariableName, round => round.Definition);
        Fill(_incorrectSentenceVariableName, round => Gaps.Open(round.IncorrectSentence, round.TargetWord));
        Fill(_matchingCorrect1VariableName, round => round.Correct1);
        Fill(_matchingCorrect2VariableName, round => round.Correct2);
        Fill(_matchingDistractor1VariableName, round => round.Distracter1);
        Fill(_matchingDistractor2VariableName, round => round.Distracter2);
        Fill(_targetTypeVariableName, round => round.TargetType);
        Fill(_definitionIllustrationVariableName, round => round.DefinitionIllustrationFilename);
        Fill(_targetIllustrationAltTextVariableName, round => round.TargetillustrationAltText);
        Fill(_correct1AltTextVariableName, round => round.Correct1_AltText);
        Fill(_correct2AltTextVariableName, round => round.Correct2_AltText);
        Fill(_distractor1AltTextVariableName, round => round.Distractor1_AltText);
        Fill(_distractor2AltTextVariableName, round => round.Distractor2_AltText);
        Fill(_usesDefinitionGraphicVariableName, round => round.DefinitionIllustrationFilename != "");
        Fill(_usesMatchingGraphicVariableName, round => round.Correct1AudioFilename is "n/a" or "");
        return true;
    }

    /// <summary>A sentence as the screen reader says it, with "blank" for its gap.</summary>
    public string GetScreenReaderCorrectIncorrectSentence(string Sentence)
    {
        Sentence = Sentence.Replace('…', '_');
        var gap = Sentence.IndexOf('_', StringComparison.Ordinal);
        var rest = Sentence.Replace("_", "", StringComparison.Ordinal);
        return gap < 0 ? rest : rest.Insert(gap, "blank");
    }

    /// <summary>Fills a list of the machine with what the questions say. It is never shorter than it was.</summary>
    void Fill<T>(string variable, Func<wordatronQuestionData, T> value) =>
        _fsmToLoadVariablesInto.Set<T[]>(variable,
            [.. _datasetData.Select(value), .. (_fsmToLoadVariablesInto.Get<T[]>(variable) ?? []).Skip(_datasetData.Length)]);

    public class wordatronQuestionData
    {
        [Place, NonSerialized] public int Place;
        public string TargetType = "";
        public int QuestionNumber;
        [Needed] public string TargetWord = "";
        public string Definition = "", TargetillustrationAltText = "", DefinitionIllustrationFilename = "";

        /// <summary>The sentences, with "_" or "…" for the word.</summary>
        public string CorrectSentence = "", IncorrectSentence = "";

        public string Correct1 = "", Correct2 = "", Correct1_AltText = "", Correct2_AltText = "";

        /// <summary>The names of the clips; "n/a" where pictures are shown.</summary>
        [OneOf("n/a")] public string Correct1AudioFilename = "";
        public string Distracter1 = "", Distracter2 = "", Distractor1_AltText = "", Distractor2_AltText = "";
    }
}
