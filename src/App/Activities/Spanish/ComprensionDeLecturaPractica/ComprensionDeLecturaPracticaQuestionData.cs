namespace NV.Activities.ComprensionDeLecturaPractica;

/// <summary>A question of any kind; each uses the answers of its own.</summary>
public class ComprensionDeLecturaPracticaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Bookshelf = "", BookNumber = "";

    /// <summary>"MCText", "MCImage", "SelectText" or "DragToOrder".</summary>
    public string QuestionType = "";
    public string Question = "";

    /// <summary>Where the answer can be found.</summary>
    public string PageToShowForIncorrect = "";

    public string CorrectAnswer = "", Distractor1 = "", Distractor2 = "";

    /// <summary>A text of which two or three sentences are to be found.</summary>
    public string TextSelection = "", CorrectAnswer1 = "", CorrectAnswer2 = "", CorrectAnswer3 = "";
    public List<string> Distractors = [];

    /// <summary>In their right order.</summary>
    public string Answer1 = "", Answer2 = "", Answer3 = "";
}
