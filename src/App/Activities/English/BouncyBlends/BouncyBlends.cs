namespace NV.Activities.BouncyBlends;

public class BouncyBlends : DatasetScript<BouncyBlends.BouncyBlendsData>
{
    protected internal override int FirstQuestion => 0;

    public void ChangeQuestionOrder() => _datasetData.Shuffle();

    protected override bool MayLack(string field) => field is nameof(BouncyBlendsData.Distractor3) or nameof(BouncyBlendsData.Distractor4);

    public class BouncyBlendsData
    {
        public int QuestionNumber;
        [Variable("skillName")] public string SkillName = "";
        [Variable("TargetWord")] public string TargetWord = "";
        [Variable("DistractorList"), Variable("DistractorMasterList")]
        public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";

        /// <summary>The question's place in the data, from 0 on, whatever the order in which they are asked.</summary>
        [Variable("CurrentQuestionNumber")] public int Index => QuestionNumber - 1;
    }
}
