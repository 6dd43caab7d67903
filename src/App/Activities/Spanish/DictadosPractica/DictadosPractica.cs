namespace NV.Activities.DictadosPractica;

/// <summary>Dictations, each for a rule with examples.</summary>
public class DictadosPractica : DatasetScript<DictadosPracticaQuestionData>;

public class DictadosPracticaQuestionData
{
    public int QuestionNumber;
    public string? GrammarRuleTitle, GrammarRuleDescription, GrammarExample1, GrammarExample2, GrammarExample3;
}
