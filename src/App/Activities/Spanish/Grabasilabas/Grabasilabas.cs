using System.Reflection;
using System.Text.RegularExpressions;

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

    /// <summary>How many words are spelled. The last question is none itself, unless it has no words to be read.</summary>
    int Spellings => _datasetData.Length - (_recordingWords.Length > 0 ? 1 : 0);

    public override int AnswersInAll => Spellings + _recordingWords.Length;

    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields.Where(info =>
        info.Name is not (nameof(GrabasilabasQuestionData.TargetWordwithBlanks) or nameof(GrabasilabasQuestionData.RecordingWords)));

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [.., var last]) return;
        _recordingWords = last.RecordingWords;
        _gameplayFSM.Set("TotalQuestions", AnswersInAll);
        _gameplayFSM.Set("SpellingQuestions", Spellings);
        _gameplayFSM.Set("RecordingQuestions", _recordingWords.Length);
        _gameplayFSM.Set("RecordingWords", _recordingWords);
    }

    /// <summary>Sets a question up; for words to be recorded, nothing changes.</summary>
    public override void SetupQuestion(int questionNumber)
    {
        if (questionNumber <= Spellings) base.SetupQuestion(questionNumber);
        else LacksText = false;
    }

    /// <summary>The number of the question for a turn: words that are read belong to the last one.</summary>
    public override int NumberOf(int turn) => turn < _datasetData.Length ? base.NumberOf(turn) : NumberIn(_datasetData[^1]);

    /// <summary>The word that is recorded as the question of that number.</summary>
    public string WordToRecord(int questionNumber) => _recordingWords[questionNumber - Spellings - 1];

    /// <summary>Two blanks only part letters. They go first: once read, they would be a single one, which belongs to the word.</summary>
    protected override IEnumerable<GrabasilabasQuestionData> Read(int dataset) =>
        JSONHelper.GetDatasetQuestionData<GrabasilabasQuestionData>(Regex.Replace(_json.Text, """TargetWordwithBlanks"\s*:\s*"[^"]*""",
            word => word.Value.Replace("  ", "", StringComparison.Ordinal)), dataset, _json.Name);

    protected override void Carry(GrabasilabasQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("TargetWordLetters", question.TargetWordwithBlanks.Letters());
    }

    public class GrabasilabasQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "", TargetWordwithBlanks = "", CorrectFirstLetter = "", CorrectSecondLetter = "";

        /// <summary>The letters to choose from.</summary>
        public string[] VowelsToDisplay = [];

        /// <summary>The words to be recorded; only the last question has them.</summary>
        public string[] RecordingWords = [];
    }
}
