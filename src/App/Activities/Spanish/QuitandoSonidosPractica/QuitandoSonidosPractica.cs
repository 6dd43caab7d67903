namespace NV.Activities.QuitandoSonidosPractica;

public class QuitandoSonidosPractica : DatasetScript<QuitandoSonidosPractica.QuestionData>
{
    /// <summary>The machine that says the sounds.</summary>
    internal StateMachine _soundsFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "numQuestions";
    protected override StateMachine[] Machines => [_gameplayFSM, _soundsFSM];

    protected override bool MayLack(string field) => field is "TargetPhonemeLocation" or "InitialWord" or "FourthPhoneme";

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _soundsFSM.Set("curQuestion", questionNumber);
    }

    public class QuestionData
    {
        public int QuestionNumber;
        [Variable("curSkillName")] public string SkillName = "";

        /// <summary>Which sound goes: "first"; anything else means the last one.</summary>
        [OneOf("first")] public string TargetPhonemeLocation = "";

        /// <summary>The word whose sounds these are.</summary>
        public string InitialWord = "";
        [Variable("curFirstPhoneme")] public string FirstPhoneme = "";
        [Variable("curSecondPhoneme")] public string SecondPhoneme = "";
        [Variable("curThirdPhoneme")] public string ThirdPhoneme = "";
        [Variable("curForthPhoneme")] public string FourthPhoneme = "";
        [Variable("curShortenedWord")] public string ShortenedWord = "";

        [Variable("curRemovedPhonemeIndex")] public int RemovedPhoneme => TargetPhonemeLocation == "first" ? 0 : 3;
    }
}
