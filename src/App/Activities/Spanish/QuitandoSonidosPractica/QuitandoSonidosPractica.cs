using System.Reflection;

namespace NV.Activities.QuitandoSonidosPractica;

public class QuitandoSonidosPractica : DatasetScript<QuitandoSonidosPractica.QuestionData>
{
    /// <summary>Says the sounds.</summary>
    internal StateMachine _soundsFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "numQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    protected override void Carry(QuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("curSkillName", question.SkillName);
        _gameplayFSM.Set("curShortenedWord", question.ShortenedWord);
        _soundsFSM.Set("curFirstPhoneme", question.FirstPhoneme);
        _soundsFSM.Set("curSecondPhoneme", question.SecondPhoneme);
        _soundsFSM.Set("curThirdPhoneme", question.ThirdPhoneme);
        _soundsFSM.Set("curForthPhoneme", question.FourthPhoneme);
        _soundsFSM.Set("curQuestion", questionNumber);
        var removed = question.TargetPhonemeLocation == "first" ? 0 : 3;
        _gameplayFSM.Set("curRemovedPhonemeIndex", removed);
        _soundsFSM.Set("curRemovedPhonemeIndex", removed);
    }

    public class QuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>"first" or "last".</summary>
        public string TargetPhonemeLocation = "";

        /// <summary>The word whose sounds these are.</summary>
        public string InitialWord = "";
        public string FirstPhoneme = "", SecondPhoneme = "", ThirdPhoneme = "", FourthPhoneme = "", ShortenedWord = "";
    }
}
