namespace NV.Activities.ReadingComprehensionPractice;

public class ReadingComprehensionPractice : BookComprehension<ReadingComprehensionPractice.ReadingComprehensionPracticeQuestionData>
{
    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        Log.Info($"length {_datasetData}{_datasetData.Length}");
    }

    public class ReadingComprehensionPracticeQuestionData : BookComprehensionQuestion;
}
