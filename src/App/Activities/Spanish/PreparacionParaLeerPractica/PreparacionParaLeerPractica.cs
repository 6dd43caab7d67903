using AssetBundles;

namespace NV.Activities.PreparacionParaLeerPractica;

public class PreparacionParaLeerPractica : DatasetScript<PreparacionParaLeerPractica.PreparacionParaLeerPracticaQuestionData>
{
    /// <summary>Hands the question on. Without its picture there would be the very word that is to be read.</summary>
    protected override void Carry(PreparacionParaLeerPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        if (question.TargetWord == "" || AssetBundleManager.Instance!.AssetBundleContains<Picture>(question.TargetWord)) return;
        Lacks($"there is no picture of the 'TargetWord' “{question.TargetWord}”");
    }

    public class PreparacionParaLeerPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "";
    }
}
