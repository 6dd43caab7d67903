namespace NV.Activities.FindingDetails;

/// <summary>A passage whose key details are found, sorted, and asked about.</summary>
public abstract class DetailsQuestion
{
    public int QuestionNumber;
    public string SkillName = "", FindDetailsPrompt = "", PassageTitle = "", Passage = "";

    /// <summary>The parts of the passage that are key details, and others.</summary>
    public string[] PassageHotTextCorrects = [], PassageHotTextIncorrects = [];

    /// <summary>What is sorted, and the two groups that it belongs to.</summary>
    public string MatchingSortingQuestion = "", DetailSortingGroupAName = "", DetailSortingGroupBName = "";
    public string[] DetailMatchingText = [], DetailSortingGroupA = [], DetailSortingGroupB = [];

    public string MultipleChoiceQuestion = "", Correct = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";
}
