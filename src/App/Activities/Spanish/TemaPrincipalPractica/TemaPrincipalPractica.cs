namespace NV.Activities.TemaPrincipalPractica;

/// <summary>Passages of which the main idea is to be found. It often stands in the first or the last sentence.</summary>
public class TemaPrincipalPractica : DatasetScript<TemaPrincipalPracticaQuestionData>
{
    protected internal override string Prefix => "Data/";
    protected internal override string? CountVariable => "Data/TotalQuestions";

    protected override void Carry(TemaPrincipalPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var passage = question.Passage;
        string[] sentences = [.. passage.Split('.', '?', '!').Where(part => part.Any(char.IsLetterOrDigit))]; // no blanks at the end
        var (first, last) = (sentences.FirstOrDefault() ?? "", sentences.LastOrDefault() ?? "");
        Write("Data/FirstSentenceLength", first.Length + 1); // with the mark at its end
        Write("Data/LastSentenceLength", last.Length + 1);
        Write("Data/LastSentenceStart", passage.LastIndexOf(last, StringComparison.Ordinal));
    }
}

public class TemaPrincipalPracticaQuestionData
{
    public string Passage = "", Target = "", SkillName = "", Distractor1 = "", Distractor2 = "";
}
