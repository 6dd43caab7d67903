public partial class UnderstandWhatIRead
{
    public class UWIRDatasetData
    {
        public UWIRQuestionData[] PreQuestions = [], MidQuestions = [], EndQuestions = [], Questions = [];

        /// <summary>The number of the book's dataset.</summary>
        public int BookNum;
    }

    public class UWIRQuestionData
    {
        /// <summary>The question's number in the names of its pictures and clips, from 1 on.</summary>
        [Place, NonSerialized] public int Place;
        [Needed] public string Question = "";

        /// <summary>The text that is shown when the question is asked again.</summary>
        public string StubQuestion = "";

        /// <summary>What kind of question it is: "vocabulary" if it is about a word that the book explains.</summary>
        [OneOf("vocabulary")] public string Type = "";
        public string Skill = "", GlossaryWord = "";

        /// <summary>The text of the page in which the glossary word stands, from 1 on.</summary>
        public int GlossaryWordBox;

        /// <summary>What stands out in the question once an answer was wrong.</summary>
        public string[] HighlightOnFb = [];

        /// <summary>The answers. The right one is the first; before the book is read, all are right.</summary>
        [Needed] public string[] Answers = [];

        /// <summary>The pages on which to look again.</summary>
        public UWIRFeedbackPage[] IncorrectPages = [];

        /// <summary>Whether question and answers can be heard: then it is "true".</summary>
        [OneOf("true")] public string PlaysQaAudio = "";
    }

    /// <summary>A line of the book. Boxes and lines count from 1; page 0 is the cover, which has none.</summary>
    public class UWIRFeedbackPage
    {
        public int PageNumber, Box, Line;
    }
}
