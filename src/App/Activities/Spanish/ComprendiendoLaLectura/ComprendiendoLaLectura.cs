namespace NV.Activities.ComprendiendoLaLectura;

/// <summary>A book, and what is asked about it.</summary>
public class ComprendiendoLaLectura : DatasetScript<ComprendiendoLaLecturaQuestionData>
{
    protected override bool MayLack(string field) => field == nameof(ComprendiendoLaLecturaQuestionData.BookActivity);
}

public class ComprendiendoLaLecturaQuestionData
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "", Question = "", QuestionTarget = "", Distractor1 = "", Distractor2 = "";

    /// <summary>Where the book is read, and its number there.</summary>
    [Variable(OfFirst = true)] public string BookActivity = "";
    [Variable(OfFirst = true)] public int BookId;
}
