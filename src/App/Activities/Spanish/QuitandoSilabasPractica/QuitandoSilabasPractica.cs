using System.Reflection;

namespace NV.Activities.QuitandoSilabasPractica;

public class QuitandoSilabasPractica : DatasetScript<QuitandoSilabasPractica.QuitandoSilabasPracticaQuestionData>
{
    /// <summary>Says the syllables.</summary>
    internal StateMachine _syllablesFSM = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "numQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    protected override void Carry(QuitandoSilabasPracticaQuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("curSkillName", question.SkillName);
        _gameplayFSM.Set("curShortenedWord", question.ShortenedWord);
        _syllablesFSM.Set("curFirstSyllable", question.FirstSyllable);
        _syllablesFSM.Set("curSecondSyllable", question.SecondSyllable);
        _syllablesFSM.Set("curThirdSyllable", question.ThirdSyllable);
        _syllablesFSM.Set("curQuestion", questionNumber);
        var removed = question.RemovedSyllableLocation == "first" ? 0 : 2;
        _gameplayFSM.Set("curRemovedSyllableIndex", removed);
        _syllablesFSM.Set("curRemovedSyllableIndex", removed);
    }

    public class QuitandoSilabasPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>"first" or "last".</summary>
        public string RemovedSyllableLocation = "";
        public string FirstSyllable = "", SecondSyllable = "", ThirdSyllable = "", ShortenedWord = "";
    }
}
