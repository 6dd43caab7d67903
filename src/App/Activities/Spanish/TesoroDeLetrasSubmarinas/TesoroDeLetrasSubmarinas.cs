using NV.Activities.UnderwaterAdventure;

namespace NV.Activities.TesoroDeLetrasSubmarinas;

public class TesoroDeLetrasSubmarinas : DataSetLoader<TesoroDeLetrasSubmarinasQuestionData>
{
    protected override string[] LettersOf(TesoroDeLetrasSubmarinasQuestionData question) =>
        [question.Targetletter, question.Distractor1, question.Distractor2, question.Distractor3, question.Distractor4];
}

public class TesoroDeLetrasSubmarinasQuestionData
{
    public int QuestionNumber;
    public string SkillName = "";
    [Needed] public string Targetletter = "";
    public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";
}
