namespace NV.Activities.ClozePassage;

/// <summary>A gap. What belongs to the whole passage stands in the first one.</summary>
public class ClozePassageDatasetData
{
    public int QuestionNumber;

    /// <summary>The question's place in the data, by which the passage knows it.</summary>
    [NonSerialized, Place] public int Place;

    public string Title = "";

    /// <summary>The passage, with "#1", "#2" and so on where words are missing.</summary>
    public string Passage = "";
    public string PassageImage_AltText = "";
    public string TargetWord = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

    /// <summary>The words to choose from, with spaces between.</summary>
    public string OptionOrder = "";

    /// <summary>What the answer counts for. A gap without a grammatical issue says "NaN".</summary>
    public string SkillStrategyType = "", SkillWordType = "";
    [OneOf("NaN")] public string SkillGrammaticalIssue = "";

    /// <summary>Whether there is a word that fits, and another one.</summary>
    internal bool IsAskable => TargetWord != "" && OptionOrder.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [_, _, ..] words
        && TargetWord.IsAmong(words);

    /// <summary>Finds what the data lack out of the rest: the right word, or what can be chosen.</summary>
    internal void Complete()
    {
        string[] wrong = [Distractor1, Distractor2, Distractor3];
        if (TargetWord == "") TargetWord = OptionOrder.Split(' ', StringSplitOptions.RemoveEmptyEntries).Except(wrong, Wording.Comparer)
            .FirstOrDefault("");
        if (OptionOrder == "") OptionOrder = string.Join(' ', wrong.Append(TargetWord).Where(word => word != "").Order());
    }
}
