namespace NV.Common
{
    /// <summary>Something that was touched, and how long after the question.</summary>
    public class ItemAtTime
    {
        public string Item = "";
        public float AtQuestionTime;
    }
}

namespace NV.Managers
{
    public enum ScoredQuestionType { MultipleChoice, OrderMatters, NoDistractor }

    public enum QuestionBehaviourType { nil, LookAndFind }

    public class Attempt
    {
        public bool Correct;
        public float TimeToAnswer;
        public List<string> Choice = [];
        public List<ItemAtTime> InteractionPath = [];
    }

    /// <summary>A question as it was offered, and how it was answered.</summary>
    public class TrackedQuestionData
    {
        public string DataType = "", QuestionType = "", SkillName = "", QuestionIdentifier = "";
        public List<string> Distractors = [], Targets = [], Order = [];
        public List<Attempt> Attempts = [];
    }

    /// <summary>All questions of one activity, as they are sent.</summary>
    public class DataWrapper
    {
        public string StudentID = "", SiteCode = "", Product = "", Activity = "";
        public int DataSet;
        public string Extra = "";
        public int TimesThrough;
        public string Grade = "";
        public List<TrackedQuestionData> ScoreData = [];
    }
}
