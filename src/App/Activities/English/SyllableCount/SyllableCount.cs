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

    /// <summary>Writes what a question says. Where nobody has counted the syllables, there are as many as are given.</summary>
    protected override void Carry(SyllableCountData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var given = _gameplayFSM.Get<string[]>("syllables")!.Count(syllable => syllable != "");
        if (question.CorrectAnswer == "") _gameplayFSM.Set("numberOfSyllables", given);
        if (question.CorrectAnswer == "" && given == 0) Lacks("'CorrectAnswer' is missing, and so are the syllables");
    }

    protected override bool MayLack(string field) => field != nameof(SyllableCountData.TargetWord);

    public class SyllableCountData
    {
        public int QuestionNumber;
        [Variable("skillName")] public string SkillName = "";
        [Variable("questionWordText")] public string TargetWord = "";

        /// <summary>How many syllables the word has.</summary>
        [Variable("numberOfSyllables", IsNumber = true)] public string CorrectAnswer = "";
        [Variable("syllables")] public string Syllable1 = "", Syllable2 = "", Syllable3 = "", Syllable4 = "";
    }
}
