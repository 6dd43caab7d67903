namespace NV.Activities.RimasPractica;

public class RimasPractica : DatasetScript<RimasPractica.RimasPracticaQuestionData>
{
    public class RimasPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>The word that is heard; <see cref="Target"/> rhymes with it.</summary>
        public string Rhyme = "";
        public string Target = "", Distractor1 = "", Distractor2 = "";
    }
}
