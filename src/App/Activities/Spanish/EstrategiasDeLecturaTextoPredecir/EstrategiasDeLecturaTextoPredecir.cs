namespace NV.Activities.EstrategiasDeLecturaTextoPredecir;

public class EstrategiasDeLecturaTextoPredecir
    : DatasetScript<EstrategiasDeLecturaTextoPredecir.estrategiasdelecturatextopredecirQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "totalQuestions";

    /// <summary>Whether a field may be empty: without a picture it can still be asked.</summary>
    protected override bool MayLack(string field) => field == nameof(estrategiasdelecturatextopredecirQuestionData.Book);

    public class estrategiasdelecturatextopredecirQuestionData
    {
        public int QuestionNumber;
        public string Book = "";
        [Variable("skillName")] public string SkillName = "";
        [Variable("pageMin", IsNumber = true)] public string PageMinimum = "";
        [Variable("pageMax", IsNumber = true)] public string PageMaximum = "";
        [Variable("question")] public string Question = "";
        [Variable("target")] public string Target = "";
        [Variable("distractors")] public string Distract1 = "", Distract2 = "";
    }
}
