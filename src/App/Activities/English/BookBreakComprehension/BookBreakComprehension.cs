namespace NV.Activities.bookbreakcomprehension;

public class BookBreakComprehension : DatasetScript<BookBreakComprehension.BookBreakComprehensionQuestionData>
{
    public class BookBreakComprehensionQuestionData
    {
        public int QuestionNumber;
        [Variable] public int Grade;
        [Variable] public string SkillName = "", BookTitle = "";

        /// <summary>The dataset of the book, and the page with the answer.</summary>
        [Variable] public int BookDataset;
        [Variable] public string Question = "";
        [Variable] public int StartingPageNum;
        [Variable] public string CorrectAnswer = "", Distractor1 = "", Distractor2 = "", FirstIncorrectFeedback = "";
    }
}
