namespace NV.Activities.TemaPrincipalIntroduccion;

/// <summary>Paragraphs whose main idea is among three answers, which stand in a fixed order.</summary>
public class TemaPrincipalIntroduccion : DatasetScript<TemaPrincipalIntroduccionQuestionData>
{
    static readonly string[] _voices = ["optionAudiosL2", "repeatAudiosL2", "optionAudiosL1", "repeatAudiosL1"];

    string[] _details = [];

    protected internal override string? CountVariable => null;

    /// <returns>The index of the right answer.</returns>
    public new int SetupQuestion(int questionNumber)
    {
        base.SetupQuestion(questionNumber);
        return questionNumber == 1 ? 2 : 1;
    }

    /// <summary>What one crown says: the detail that the scene knows, else a sentence of the text that isn't the main idea.</summary>
    public string DetailOr(string known, int number) => known != "" ? known : _details.ElementAtOrDefault(number) ?? "";

    protected override void Carry(TemaPrincipalIntroduccionQuestionData question, int questionNumber)
    {
        foreach (var voices in _voices.Where(voices => _gameplayFSM.Has($"{voices}Q{questionNumber}")))
            Write(voices, _gameplayFSM.Get<AudioClip?[]>($"{voices}Q{questionNumber}") ?? []);
        Write("paragraph", question.Paragraph);
        _details = [.. question.Paragraph.Sentences().Select(sentence => question.Paragraph[sentence].Trim())
            .Where(sentence => !sentence.Says(question.Target)).Distinct(Wording.Comparer)];
        Write("options", questionNumber == 1 ? new[] { question.Distractor2, question.Distractor1, question.Target }
            : [question.Distractor1, question.Target, question.Distractor2]);
    }
}

public class TemaPrincipalIntroduccionQuestionData
{
    public int QuestionNumber;
    public string Paragraph = "", Target = "", Distractor1 = "", Distractor2 = "";
}
