using System.Reflection;
using NV.Network.Cloud.Session;

namespace NV.Activities.VocabularioAcademicoIntroduccionG2;

/// <summary>A word, five that go with it and five that don't, and a text with gaps of which it fits one.</summary>
public class VocabularioAcademicoIntroduccionG2 : DatasetScript<VocabularioAcademicoIntroduccionG2QuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string Prefix => "LUT/";

    protected override void Carry(VocabularioAcademicoIntroduccionG2QuestionData question, int questionNumber)
    {
        if (question.Wordforblank == "") question.Wordforblank = question.TargetWord;
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field == "TargetWordStretch" || field.Contains("CircleWord", StringComparison.Ordinal);

    /// <summary>What right answers are called in the language of children who learn Spanish from English; none for others.</summary>
    public string[] InEnglish(string[] answers) => SessionData.Instance.SupportLanguage != Language.English ? []
        : [.. Enumerable.Range(1, 5).Where(i => answers.Contains(_gameplayFSM.Get<string>($"LUT/CorrectWordCircleWord{i}")))
            .Select(i => _gameplayFSM.Get<string>($"LUT/EnglishCorrectWordCircleWord{i}") ?? "")];

    /// <summary>The fields of a question, without its number: the machine counts the questions itself.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields =>
        base.QuestionFields.Where(said => said.Name != "QuestionNumber");
}

public class VocabularioAcademicoIntroduccionG2QuestionData
{
    public int QuestionNumber;
    public string TargetWord = "", TargetWordStretch = "";
    public string? Explanation;
    public string CorrectWordCircleWord1 = "", EnglishCorrectWordCircleWord1 = "";
    public string CorrectWordCircleWord2 = "", EnglishCorrectWordCircleWord2 = "";
    public string CorrectWordCircleWord3 = "", EnglishCorrectWordCircleWord3 = "";
    public string CorrectWordCircleWord4 = "", EnglishCorrectWordCircleWord4 = "";
    public string CorrectWordCircleWord5 = "", EnglishCorrectWordCircleWord5 = "";
    public string InorrectWordCircleWord1 = "", InorrectWordCircleWord2 = "", InorrectWordCircleWord3 = "", InorrectWordCircleWord4 = "",
        InorrectWordCircleWord5 = "";

    /// <summary>The paragraph, which has several gaps.</summary>
    public string ParagraphText = "";

    /// <summary>The gap in which the word belongs, counted from 1.</summary>
    public int Correctblank;
    public string Wordforblank = "";
}
