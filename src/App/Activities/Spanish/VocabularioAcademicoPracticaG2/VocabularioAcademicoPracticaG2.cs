using NV.Activities;

/// <summary>Words that are heard, and looked for among three others.</summary>
public class VocabularioAcademicoPracticaG2 : DatasetScript<VocabularioAcademicoPracticaG2.QuestionData>
{
    const int ClipsPerQuestion = 4;

    /// <summary>The clips, four for each question of the dataset: its word, then the others.</summary>
    internal List<AudioClip> AudioClips = [];

    protected internal override int FirstQuestion => 0;

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Write("TargetWord", new[] { question.TargetWord });
        Write("AudioClips", AudioClips.Skip(questionNumber * ClipsPerQuestion).Take(ClipsPerQuestion).ToArray());
    }

    public class QuestionData
    {
        public int QuestionNumber;
        [Variable] public string SkillName = "";
        public string TargetWord = "";
        [Variable("Distractors")] public string Distractor1 = "", Distractor2 = "", Distractor3 = "";
    }
}
