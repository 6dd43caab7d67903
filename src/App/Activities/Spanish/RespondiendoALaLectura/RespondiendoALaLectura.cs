namespace NV.Activities.RespondiendoALaLectura;

/// <summary>Texts that the student answers in writing.</summary>
public class RespondiendoALaLectura : DatasetScript<RespondiendoALaLecturaQuestionData>;

public class RespondiendoALaLecturaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", PassageTitle = "", Passage = "", Prompt = "", ChecklistType = "";
}
