namespace NV.Activities.JuegoDePalabras;

/// <summary>Up to four words, each of another kind.</summary>
public class JuegoDePalabras : DatasetScript<JuegoDePalabrasQuestionData>
{
    protected internal override int FirstQuestion => 0;

    protected override bool MayLack(string field) => field[^1] is '3' or '4' || field.Contains('3') || field.Contains('4');
}

public class JuegoDePalabrasQuestionData
{
    public string Skill1 = "", Skill2 = "", Skill3 = "", Skill4 = "";
    public string Target1 = "", Target1Type = "", Target2 = "", Target2Type = "", Target3 = "", Target3Type = "";
    public string Target4 = "", Target4Type = "";
}
