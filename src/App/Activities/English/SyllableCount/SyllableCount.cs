using System.Globalization;
using System.Reflection;

namespace NV.Activities.SyllableCount;

public class SyllableCount : DatasetScript<SyllableCount.SyllableCountData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "totalQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupQuestion(int questionNumber)
    {
        if (questionNumber >= _datasetData.Length) Log.Warning("SyllableCount: Unknown question number " + questionNumber);
        else base.SetupQuestion(questionNumber);
    }

    protected override void Carry(SyllableCountData question, int questionNumber)
    {
        if (!int.TryParse(question.CorrectAnswer, CultureInfo.InvariantCulture, out var syllables) && question.CorrectAnswer != "")
            Log.Error($"'{_json.Name}', question {questionNumber}: '{question.CorrectAnswer}' is no number of syllables.");
        _gameplayFSM.Set("numberOfSyllables", syllables);
        _gameplayFSM.Set("skillName", question.SkillName);
        _gameplayFSM.Set("questionWordText", question.TargetWord);
        _gameplayFSM.Set<string[]>("syllables", [question.Syllable1, question.Syllable2, question.Syllable3, question.Syllable4]);
    }

    protected override bool MayLack(string field) => field.StartsWith("Syllable", StringComparison.Ordinal);

    public class SyllableCountData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "";

        /// <summary>How many syllables the word has.</summary>
        public string CorrectAnswer = "";
        public string Syllable1 = "", Syllable2 = "", Syllable3 = "", Syllable4 = "";
    }
}
