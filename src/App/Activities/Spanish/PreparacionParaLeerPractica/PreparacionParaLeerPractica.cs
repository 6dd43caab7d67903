namespace NV.Activities.PreparacionParaLeerPractica;

public class PreparacionParaLeerPractica : DatasetScript<PreparacionParaLeerPractica.PreparacionParaLeerPracticaQuestionData>
{
    public class PreparacionParaLeerPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "";
    }
}
