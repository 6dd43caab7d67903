namespace NV.Activities.vocabularioacademicointroduccion;

/// <summary>Words with their meanings, an example, and a question to think and talk about, in both languages.</summary>
public class VocabularioAcademicoIntroduccion : DatasetScript<vocabularioacademicointroduccionQuestionData>
{
    protected override bool MayLack(string field) => field is "Isphrase" or "NounwithArticle";
}

public class vocabularioacademicointroduccionQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TargetWord = "", Isphrase = "", NounwithArticle = "", TargetWordTranslation = "", Definition = "",
        ContextSentence = "", ContextSentenceEnglish = "", PersonalQuestion = "", PersonalQuestionEnglish = "";
}
