namespace NV.Activities.vocabularioacademicointroduccion;

/// <summary>Words with their meanings, an example, and a question to think and talk about, in both languages.</summary>
public class VocabularioAcademicoIntroduccion : DatasetScript<vocabularioacademicointroduccionQuestionData>
{
    /// <summary>Writes what a question says into the variables. A word without an article is introduced alone.</summary>
    protected override void Carry(vocabularioacademicointroduccionQuestionData question, int questionNumber)
    {
        if (question.NounwithArticle == "") question.NounwithArticle = question.TargetWord;
        if (question.NounwithArticle == "") Lacks("'TargetWord' is missing");
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field is "Isphrase" or "NounwithArticle" or "TargetWord" or "SkillName"
        || field.Contains("English", StringComparison.Ordinal) || field.Contains("Translation", StringComparison.Ordinal);
}

public class vocabularioacademicointroduccionQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TargetWord = "", Isphrase = "", NounwithArticle = "", TargetWordTranslation = "", Definition = "",
        ContextSentenceEnglish = "", PersonalQuestionEnglish = "";

    /// <summary>What else there is about the word. Where one text is missing, its drawer isn't there.</summary>
    public string? ContextSentence, PersonalQuestion;
}
