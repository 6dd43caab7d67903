namespace NV.Activities.PuntosYRazonesPractica;

/// <summary>A point with up to four reasons for it, among others that are none, and a paragraph made of them.</summary>
public class PuntosYRazonesPractica : DatasetScript<PuntosYRazonesPracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;

    protected override bool MayLack(string field) => field is "Razón2" or "Razón3" or "Razón4";
}

public class PuntosYRazonesPracticaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Punto = "", Razón1 = "", Razón2 = "", Razón3 = "", Razón4 = "",
        Distractor1Spanish = "", Distractor2Spanish = "";
    public string? Párrafo;
}
