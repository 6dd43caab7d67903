using NV.Activities.FindingDetails;

namespace NV.Activities.DetallesEnElTexto;

public class DetallesEnElTexto : DatasetScript<DetallesEnElTextoQuestionData>
{
    protected internal override int AnswersPerQuestion => 3;
}

public class DetallesEnElTextoQuestionData : DetailsQuestion;
