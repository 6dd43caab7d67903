using NV.Network.Cloud.Session;

namespace NV.Activities.PuntosYRazonesIntroduccion;

public class PuntosYRazonesIntroduccion : DatasetScript<puntosyrazonesintroduccionQuestionData>
{
    /// <summary>What is said now, for children who learn Spanish from English; "" for others.</summary>
    public string InEnglish => SessionData.Instance.SupportLanguage == Language.English
        ? _gameplayFSM.Get<string>("TextEnglish") ?? "" : "";

    protected override bool MayLack(string field) => field is "Character" or "TextEnglish";
}

/// <summary>Somebody says a sentence, which is a point or a reason.</summary>
public class puntosyrazonesintroduccionQuestionData
{
    public int QuestionNumber;

    /// <summary>"punto" or "razón", and who says it: "child-1" to "child-6".</summary>
    public string QuestionType = "", Character = "";
    public string TextSpanish = "", TextEnglish = "";

    /// <summary>The first one is right.</summary>
    public string ChoiceAText = "", ChoiceBText = "";
}
