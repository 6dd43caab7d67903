namespace NV.Activities.PuntosYRazonesIntroduccion;

public class PuntosYRazonesIntroduccion : DatasetScript<puntosyrazonesintroduccionQuestionData>;

/// <summary>Somebody says a sentence, which is a point or a reason.</summary>
public class puntosyrazonesintroduccionQuestionData
{
    public int QuestionNumber;
    public string QuestionType = "", Character = "", TextSpanish = "", TextEnglish = "";

    /// <summary>The first one is right.</summary>
    public string ChoiceAText = "", ChoiceBText = "";
}
