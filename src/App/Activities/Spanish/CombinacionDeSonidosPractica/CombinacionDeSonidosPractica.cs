namespace NV.Activities.CombinacionDeSonidosPractica;

public class CombinacionDeSonidosPractica : ConvoyPractice<CombinacionDeSonidosPractica.QuestionData>
{
    protected override (string, int, string[]) Read(QuestionData question) =>
        (question.TargetWord, question.NumberOfSounds,
            [question.Sound1, question.Sound2, question.Sound3, question.Sound4, question.Sound5]);

    protected override string[] WrongOf(QuestionData question) =>
        [.. new[] { question.Distractor1, question.Distractor2 }.Where(word => word != "")];

    public class QuestionData
    {
        public int QuestionNumber;
        [Variable("QuestionNumber")] public int Index => QuestionNumber - 1;
        [Variable("SkillName")] public string Skillname = "";
        [Variable] public string TargetWord = "";
        [Variable] public int NumberOfSounds;
        public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";
        public string Distractor1 = "", Distractor2 = "";
    }
}
