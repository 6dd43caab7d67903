using NV.Network.Cloud.Session;

namespace NV.Activities.PuntosYRazonesIntroduccion;

public class PuntosYRazonesIntroduccion : DatasetScript<puntosyrazonesintroduccionQuestionData>
{
    /// <summary>What is said now, for children who learn Spanish from English; "" for others.</summary>
    public string InEnglish => SessionData.Instance.SupportLanguage == Language.English
        ? _gameplayFSM.Get<string>("TextEnglish") ?? "" : "";

    protected override bool MayLack(string field) => field is "Character" or "TextEnglish" or "QuestionType";

    /// <summary>
    /// Finds the right choice: that of the sentence's kind, or the first one where the data name no kind that is on one of them.
    /// </summary>
    protected override void Carry(puntosyrazonesintroduccionQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        string[] choices = [question.ChoiceAText, question.ChoiceBText], kinds = Array.ConvertAll(choices, KindOf);
        var right = Math.Max(0, KindOf(question.QuestionType) is { Length: > 0 } kind ? Array.IndexOf(kinds, kind) : 0);
        _gameplayFSM.Set("RightChoice", choices[right]);
        _gameplayFSM.Set("WrongChoice", choices[1 - right]);
        _gameplayFSM.Set("Kind", kinds[right]);
    }

    /// <summary>The kind that a text names: "punto" or "razón", in whatever words; empty for anything else.</summary>
    static string KindOf(string text) => text.Plain() switch
    {
        var said when said.Contains("punto") || said.Contains("point") => "punto",
        var said when said.Contains("raz") || said.Contains("reason") => "razón",
        _ => "",
    };
}

/// <summary>A sentence that somebody says: a point or a reason.</summary>
public class puntosyrazonesintroduccionQuestionData
{
    public int QuestionNumber;

    /// <summary>A point or a reason, and who says it: "child-1" to "child-6".</summary>
    public string QuestionType = "", Character = "";
    public string TextSpanish = "", TextEnglish = "";

    public string ChoiceAText = "", ChoiceBText = "";
}
