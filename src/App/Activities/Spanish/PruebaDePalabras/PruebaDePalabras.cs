namespace NV.Activities.pruebadepalabras;

public class PruebaDePalabras : DatasetScript<PruebaDePalabras.pruebadepalabrasQuestionData>
{
    protected internal override int FirstQuestion => 0;

    public class pruebadepalabrasQuestionData
    {
        public int QuestionNumber;

        /// <summary>What the whole dataset counts for, and what the word counts for besides.</summary>
        public string DatasetSkillName = "", SkillName = "";
        public string TargetWord = "";
    }
}
