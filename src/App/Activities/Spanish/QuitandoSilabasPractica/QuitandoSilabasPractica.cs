namespace NV.Activities.QuitandoSilabasPractica;

public class QuitandoSilabasPractica : DatasetScript<QuitandoSilabasPractica.QuitandoSilabasPracticaQuestionData>
{
    /// <summary>The machine that says the syllables.</summary>
    internal StateMachine _syllablesFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "numQuestions";
    protected override StateMachine[] Machines => [_gameplayFSM, _syllablesFSM];

    protected override bool MayLack(string field) => field is "RemovedSyllableLocation" or "ThirdSyllable";

    protected override void Carry(QuitandoSilabasPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _syllablesFSM.Set("curQuestion", questionNumber);
    }

    public class QuitandoSilabasPracticaQuestionData
    {
        public int QuestionNumber;
        [Variable("curSkillName")] public string SkillName = "";

        /// <summary>Which syllable goes: "first"; anything else means the last one.</summary>
        [OneOf("first")] public string RemovedSyllableLocation = "";
        [Variable("curFirstSyllable")] public string FirstSyllable = "";
        [Variable("curSecondSyllable")] public string SecondSyllable = "";
        [Variable("curThirdSyllable")] public string ThirdSyllable = "";
        [Variable("curShortenedWord")] public string ShortenedWord = "";

        [Variable("curRemovedSyllableIndex")] public int RemovedSyllable => RemovedSyllableLocation == "first" ? 0 : 2;
    }
}
