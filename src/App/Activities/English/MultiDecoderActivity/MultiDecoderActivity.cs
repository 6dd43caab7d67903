using NV.Activities;

public class MultiDecoderActivity : SyllableDecoder<MultiDecoderActivity.MultiDecoderActivityData>
{
    protected internal override string CountVariable => "NumQuestions";

    protected override Question ToQuestion(MultiDecoderActivityData record) => new()
    {
        Text = record.TargetWord, Syllables = GetSyllables(record.Syllables),
    };

    protected override string SkillOf(MultiDecoderActivityData record) => GetSkillName(record.Syllables);

    internal static string GetSkillName(string word)
    {
        var whole = WithoutTags(word.Trim().Replace("-", "", StringComparison.Ordinal));
        return (whole == "Miss" ? "miss" : whole) + "_decodable";
    }

    public class MultiDecoderActivityData
    {
        public int QuestionNumber;
        public string Syllables = "", TargetWord = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";
    }
}
