using System.Reflection;

namespace NV.Activities.ConectandoLaLectura;

/// <summary>Questions about a book. Some say their answer in brackets at the end, which is not to be read.</summary>
public class ConectandoLaLectura : DatasetScript<ConectandoLaLecturaQuestionData>
{
    static readonly string[] _beforeAnswer = [". (", ": ("];

    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => info.Name != nameof(ConectandoLaLecturaQuestionData.QuestionNumber));

    protected override bool MayLack(string field) => field == nameof(ConectandoLaLecturaQuestionData.Book);

    protected override void Carry(ConectandoLaLecturaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var text = question.QuestionText;
        var end = _beforeAnswer.Select(sign => text.IndexOf(sign, StringComparison.Ordinal)).FirstOrDefault(at => at >= 0, -1);
        var isAnswer = end > 0 && text[(end + 3)..^1].Equals(question.Target, StringComparison.OrdinalIgnoreCase);
        _gameplayFSM.Set("QuestionText", end > 0 ? text[..(end + 1)] : text);
        _gameplayFSM.Set("SkipTargetAudio", isAnswer);
    }
}

public class ConectandoLaLecturaQuestionData
{
    public int QuestionNumber;

    /// <summary>The title of the story that is told first, if there is one.</summary>
    public string Book = "";
    public string QuestionText = "", SkillName = "", Target = "", Distractor1 = "", Distractor2 = "";
}
