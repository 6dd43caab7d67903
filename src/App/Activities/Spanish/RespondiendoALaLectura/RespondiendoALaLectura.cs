namespace NV.Activities.RespondiendoALaLectura;

/// <summary>Texts that the student answers in writing.</summary>
public class RespondiendoALaLectura : DatasetScript<RespondiendoALaLecturaQuestionData>
{
    protected override bool MayLack(string field) => field is "PassageTitle" or "ChecklistType";
}

public class RespondiendoALaLecturaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", PassageTitle = "", Passage = "", Prompt = "", ChecklistType = "";
}
