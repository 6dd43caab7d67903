using System.Reflection;

namespace NV.Activities.Grabasilabas;

/// <summary>
/// Words are completed by a syllable, letter by letter. The last question has the words that the child then reads and records.
/// </summary>
public class Grabasilabas : DatasetScript<Grabasilabas.GrabasilabasQuestionData>
{
    string[] _recordingWords = [];

    /// <summary>The letters of the missing syllable, and then the others.</summary>
    public string[] Choices
    {
        get
        {
            var syllable = _gameplayFSM.Get<string>("CorrectFirstLetter") + _gameplayFSM.Get<string>("CorrectSecondLetter");
            return syllable.LettersBefore(string.Concat(_gameplayFSM.Get<string[]>("VowelsToDisplay") ?? []));
        }
    }

    /// <summary>The last question is none itself.</summary>
    public override int AnswersInAll => _datasetData.Length - 1 + _recordingWords.Length;

    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields.Where(info =>
        info.Name is not (nameof(GrabasilabasQuestionData.TargetWordwithBlanks) or nameof(GrabasilabasQuestionData.RecordingWords)));

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [.., var last]) return;
        _recordingWords = last.RecordingWords;
        _gameplayFSM.Set("TotalQuestions", _recordingWords.Length + _datasetData.Length - 1);
        _gameplayFSM.Set("SpellingQuestions", _datasetData.Length - 1);
        _gameplayFSM.Set("RecordingQuestions", _recordingWords.Length);
        _gameplayFSM.Set("RecordingWords", _recordingWords);
    }

    /// <summary>For words to be recorded, nothing changes.</summary>
    public override void SetupQuestion(int questionNumber)
    {
        if (questionNumber < _datasetData.Length) base.SetupQuestion(questionNumber);
    }

    /// <summary>Words that are read belong to the last question.</summary>
    public override int NumberOf(int turn) => turn < _datasetData.Length ? base.NumberOf(turn) : NumberIn(_datasetData[^1]);

    /// <summary>The word that is recorded as the question of that number.</summary>
    public string WordToRecord(int questionNumber) => _recordingWords[questionNumber - _datasetData.Length];

    protected override void Carry(GrabasilabasQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        question.TargetWordwithBlanks = question.TargetWordwithBlanks.Replace("  ", "", StringComparison.Ordinal);
        _gameplayFSM.Set("TargetWordLetters", question.TargetWordwithBlanks.Letters());
    }

    public class GrabasilabasQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "", TargetWordwithBlanks = "", CorrectFirstLetter = "", CorrectSecondLetter = "";

        /// <summary>The letters to choose from.</summary>
        public string[] VowelsToDisplay = [];

        /// <summary>Of the last question only.</summary>
        public string[] RecordingWords = [];
    }
}
