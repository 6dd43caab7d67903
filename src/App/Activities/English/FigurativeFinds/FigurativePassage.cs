namespace NV.Activities.FigurativeFinds;

/// <summary>A poem, or a part of a story; three of them make a dataset.</summary>
public class FigurativePassage
{
    public string Dataset = "";

    /// <summary>The skill of the meaning, a semicolon, and that of finding the phrase.</summary>
    public string Skill = "";

    public string Title = "", Author = "", Passage = "", NumOfLines = "";

    [OneOf("Short Story", "Poem")] public string PassageType = "";
    [OneOf("Simile", "Metaphor")] public string FigurativeType = "";

    public string ComparisonWord1 = "", ComparisonWord2 = "";

    /// <summary>The choices, which stand in the passage, and their meanings. The right one comes first.</summary>
    public string[] Choices = [], Meanings = [];

    /// <summary>The lines, each as it stands in the passage.</summary>
    public string[] TheLines = [];
}

/// <summary>Where a line lies in the passage.</summary>
public readonly record struct LineIndex(int Start, int Length);
