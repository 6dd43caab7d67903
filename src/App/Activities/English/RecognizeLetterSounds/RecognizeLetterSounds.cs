namespace NV.Activities.RecognizeLetterSounds;

public class RecognizeLetterSounds : DatasetScript<RecognizeLetterSounds.QuestionData>
{
    protected internal override int FirstQuestion => 0;

    /// <summary>Hands the question on with its two films, which are named after its number.</summary>
    protected override void Carry(QuestionData question, int questionNumber)
    {
        question.Film = $"q{questionNumber + 1}_correct";
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field.StartsWith("Video", StringComparison.Ordinal);

    public class QuestionData
    {
        [Variable("Letters")] public string Letters = "";
        [Variable("Skill")] public string SkillName = "";
        public string Video = "", Video_alt = "";

        [Variable("Video"), Variable("TargetVideo")] public string Film { get; internal set; } = "";
        [Variable("Video_alt"), Variable("TargetAltVideo")] public string OtherFilm => Film + "_alt";
    }
}
