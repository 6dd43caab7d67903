using System.Globalization;

namespace NV.Activities.SyllableCount;

public class SyllableCount : DatasetScript<SyllableCount.SyllableCountData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "totalQuestions";

    public override void SetupQuestion(int questionNumber)
    {
        if (questionNumber >= _datasetData.Length) Log.Warning("SyllableCount: Unknown question number " + questionNumber);
        else base.SetupQuestion(questionNumber);
    }

    protected override void Carry(SyllableCountData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        if (question.Syllables == 0 && question.CorrectAnswer is not ("" or "0"))
            Log.Error($"'{_json.Name}', question {questionNumber}: '{question.CorrectAnswer}' is no number of syllables.");
    }

    protected override bool MayLack(string field) => field.StartsWith("Syllable", StringComparison.Ordinal);

    public class SyllableCountData
    {
        public int QuestionNumber;
        [Variable("skillName")] public string SkillName = "";
        [Variable("questionWordText")] public string TargetWord = "";

        /// <summary>How many syllables the word has.</summary>
        public string CorrectAnswer = "";
        [Variable("numberOfSyllables")]
        public int Syllables => int.TryParse(CorrectAnswer, CultureInfo.InvariantCulture, out var count) ? count : 0;
        [Variable("syllables")] public string Syllable1 = "", Syllable2 = "", Syllable3 = "", Syllable4 = "";
    }
}
