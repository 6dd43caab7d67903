using System.Reflection;

namespace NV.Activities.BouncyBlends;

public class BouncyBlends : DatasetScript<BouncyBlends.BouncyBlendsData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public void ChangeQuestionOrder() => _datasetData.Shuffle();

    protected override bool MayLack(string field) => field is nameof(BouncyBlendsData.Distractor3) or nameof(BouncyBlendsData.Distractor4);

    protected override void Carry(BouncyBlendsData question, int questionNumber)
    {
        _gameplayFSM.Set("CurrentQuestionNumber", question.QuestionNumber - 1);
        _gameplayFSM.Set("skillName", question.SkillName);
        _gameplayFSM.Set("TargetWord", question.TargetWord);
        foreach (var list in (string[])["DistractorList", "DistractorMasterList"])
            _gameplayFSM.Set<string[]>(list, [question.Distractor1, question.Distractor2, question.Distractor3, question.Distractor4]);
    }

    public class BouncyBlendsData
    {
        public int QuestionNumber;
        public string SkillName = "", TargetWord = "";
        public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";
    }
}
