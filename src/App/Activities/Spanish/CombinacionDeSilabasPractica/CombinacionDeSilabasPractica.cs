namespace NV.Activities.CombinacionDeSilabasPractica;

public class CombinacionDeSilabasPractica : TrainPractice<CombinacionDeSilabasPractica.CombinacionDeSilabasPracticaQuestionData>
{
    protected override void Carry(CombinacionDeSilabasPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("QuestionNumber", question.QuestionNumber - 1);
        _gameplayFSM.Set("SkillName", question.SkillName);
        _gameplayFSM.Set("TargetWord", question.TargetWord);
        _gameplayFSM.Set("NumberofSyllables", question.NumberofSyllables);
        _gameplayFSM.Set("Syllable1", question.Syllable1);
        _gameplayFSM.Set("Syllable2", question.Syllable2);
        _gameplayFSM.Set("Syllable3", question.Syllable3);
    }

    protected override (string, int, string[]) Read(CombinacionDeSilabasPracticaQuestionData question) =>
        (question.TargetWord, question.NumberofSyllables, [question.Syllable1, question.Syllable2, question.Syllable3]);

    public class CombinacionDeSilabasPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "";
        public int NumberofSyllables;
        public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
