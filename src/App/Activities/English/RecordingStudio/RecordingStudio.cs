namespace NV.Activities.recordingstudio;

/// <summary>Films that the child answers in its own voice; the n-th film of a dataset belongs to its n-th question.</summary>
public class RecordingStudio : DatasetScript<RecordingStudio.RecordingStudioQuestionData>
{
    public class RecordingStudioQuestionData
    {
        public int QuestionNumber;

        /// <summary>The skills, and a text that tells those who can't see the film what it shows.</summary>
        public string Skill1 = "", Skill2 = "";
        public string? VideoAltText;
    }
}
