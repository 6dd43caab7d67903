namespace NV.Activities.CombinacionDeSonidosPractica;

public class CombinacionDeSonidosPractica : TrainPractice<CombinacionDeSonidosPractica.QuestionData>
{
    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("QuestionNumber", question.QuestionNumber - 1);
        _gameplayFSM.Set("SkillName", question.Skillname);
        _gameplayFSM.Set("TargetWord", question.TargetWord);
        _gameplayFSM.Set("NumberOfSounds", question.NumberOfSounds);
    }

    protected override (string, int, string[]) Read(QuestionData question) =>
        (question.TargetWord, question.NumberOfSounds,
            [question.Sound1, question.Sound2, question.Sound3, question.Sound4, question.Sound5]);

    public class QuestionData
    {
        public int QuestionNumber;
        public string Skillname = "", TargetWord = "";
        public int NumberOfSounds;
        public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";
        public string Distractor1 = "", Distractor2 = "";
    }
}
