namespace NV.Activities.FluentReader;

public class FluentReader : DatasetScript<FluentReader.QuestionData>
{
    public class QuestionData
    {
        public string SkillName = "", ReadingPassage = "";
        public string? BookTitle;
    }
}
