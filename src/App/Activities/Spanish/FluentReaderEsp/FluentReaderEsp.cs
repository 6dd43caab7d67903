namespace NV.Activities.FluentReaderEsp;

/// <summary>Passages to be read, of which the first one is there as soon as the dataset is.</summary>
public class FluentReaderEsp : DatasetScript<FluentReaderEsp.QuestionData>
{
    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData.Length > 0) SetupQuestion(FirstQuestion);
    }

    public class QuestionData
    {
        public string SkillName = "", ReadingPassage = "";
        public string? BookTitle;
    }
}
