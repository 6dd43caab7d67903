namespace NV.Activities.MapaDelCuentoPractica;

public class MapaDelCuentoPractica : DatasetScript<MapaDelCuentoPracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;
}

/// <summary>What belongs at one place of a story's map: who, where, the problem, the end.</summary>
public class MapaDelCuentoPracticaQuestionData
{
    public string SkillName = "", TargetText = "", Distractor1Text = "", Distractor2Text = "";
}
