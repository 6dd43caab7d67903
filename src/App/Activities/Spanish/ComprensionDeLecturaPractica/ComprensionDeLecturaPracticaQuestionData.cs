namespace NV.Activities.ComprensionDeLecturaPractica;

/// <summary>A question of any kind; each uses the answers of its own.</summary>
public class ComprensionDeLecturaPracticaQuestionData : IChecksItself
{
    public int QuestionNumber;
    public string SkillName = "", Bookshelf = "", BookNumber = "";

    [OneOf("MCText", "MCImage", "SelectText", "DragToOrder")] public string QuestionType = "";
    public string Question = "";

    /// <summary>The page where the answer can be found.</summary>
    public string PageToShowForIncorrect = "";

    public string CorrectAnswer = "", Distractor1 = "", Distractor2 = "";

    /// <summary>A text of which two or three sentences are to be found.</summary>
    public string TextSelection = "", CorrectAnswer1 = "", CorrectAnswer2 = "", CorrectAnswer3 = "";
    public List<string> Distractors = [];

    /// <summary>The answers in their right order.</summary>
    public string Answer1 = "", Answer2 = "", Answer3 = "";

    /// <summary>What the question lacks: each kind needs something else. Answers may be fewer, as long as there is a choice.</summary>
    string? IChecksItself.Fault => Question == "" ? Lacks(nameof(Question)) : QuestionType switch
    {
        "MCText" or "MCImage" => CorrectAnswer == "" ? Lacks(nameof(CorrectAnswer))
            : Distractor1 + Distractor2 == "" ? Lacks(nameof(Distractor1)) : null,
        "SelectText" => TextSelection == "" ? Lacks(nameof(TextSelection)) : CorrectAnswer1 == "" ? Lacks(nameof(CorrectAnswer1)) : null,
        "DragToOrder" => Answer1 == "" ? Lacks(nameof(Answer1)) : Answer2 + Answer3 == "" ? Lacks(nameof(Answer2)) : null,
        _ => $"There are no questions of the kind '{QuestionType}'.",
    };

    static string Lacks(string field) => $"'{field}' is missing.";
}
