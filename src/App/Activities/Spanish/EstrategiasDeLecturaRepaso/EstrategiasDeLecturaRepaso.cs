namespace NV.Activities.EstrategiasDeLecturaRepaso;

/// <summary>Ways to read, which the child knows already, each with its colours.</summary>
public class EstrategiasDeLecturaRepaso : DatasetScript<EstrategiasDeLecturaRepaso.estrategiasdelecturarepasoQuestionData>
{
    protected override void Carry(estrategiasdelecturarepasoQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set<Color[]>("ParticleColors", ColorSparks.Colors(question.ParticleColors));
    }

    public class estrategiasdelecturarepasoQuestionData
    {
        [Variable] public int QuestionNumber;
        [Variable] public string StrategyTitleDisplay = "", ExplanationTextDisplay = "";
        public string[] ParticleColors = [];
    }
}
