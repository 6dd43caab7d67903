namespace NV.Activities.FindingDetails;

public class FindingDetails : DatasetScript<FindingDetailsQuestionData>
{
    protected internal override int AnswersPerQuestion => 3;
}

public class FindingDetailsQuestionData : DetailsQuestion;
