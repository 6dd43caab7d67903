namespace NV.Activities.NewsbreakComprehension;

public partial class NewsbreakComprehension
{
    /// <summary>A question. The article stands with the first one.</summary>
    public class NewsbreakComprehensionData
    {
        [Place, NonSerialized] public int Place;
        public int QuestionNumber;
        public string ArticleTitle = "", ArticleText = "", ArticleByline = "", ArticlePublicationDate = "", MainIdea = "";
        [OneOf("multiple choice", "multiple correct", "supporting detail", "multiple supporting details", "sequence")]
        public string QuestionType = "";
        public string QuestionText = "", Skill = "", SupportedSkill = "";

        /// <summary>The answers: right ones first, or all in their right order.</summary>
        public string Answer1 = "", Answer2 = "", Answer3 = "", Answer4 = "", Answer5 = "";

        internal List<string> Answers = [];
        internal List<bool> Corrects = [];

        /// <summary>Whether it asks for details that support the main idea.</summary>
        internal bool AsksForDetails => QuestionType.Contains("supporting", StringComparison.Ordinal);

        /// <summary>Finds out what is right.</summary>
        internal void Decode()
        {
            Answers = [.. new[] { Answer1, Answer2, Answer3, Answer4, Answer5 }.Where(answer => !string.IsNullOrEmpty(answer))];
            var right = QuestionType switch
            {
                "multiple correct" or "multiple supporting details" => 2,
                "multiple choice" or "supporting detail" => 1,
                _ => 0,
            };
            Corrects = right == 0 ? [] : [.. Answers.Select((_, i) => i < right)];
            if (right == 0 && QuestionType != "sequence") Log.Error($"Unknown question type: {QuestionType}");
        }
    }
}
