public class TimeSeekers2DatasetData
{
    public TimeSeekers2BackgroundKnowledge[] BackgroundKnowledgeWords = [];

    /// <summary>How the table lies: "vertical", or anything else.</summary>
    [OneOf("vertical")] public string TableType = "";

    public string Question = "";

    /// <summary>The parts of the question that stand out, with "; " between.</summary>
    public string QuestionTextToHighlight = "";
    public string CorrectAnswer = "", Distractor1 = "", Distractor2 = "", LeoAnimSignText = "", EnglishTerm = "";
    public string[] TextToAnimate = [];
    public TimeSeekers2ReviewItem[] ReviewItems = [];
    public TimeSeekers2TableEntry[] Table = [];
}

public class TimeSeekers2BackgroundKnowledge
{
    public string Word = "", TextToHighlight = "";
}

public class TimeSeekers2ReviewItem
{
    public string ReviewText = "", TextToHighlight = "";
}

/// <summary>A row of the table. What has no text is missing there.</summary>
public class TimeSeekers2TableEntry
{
    public string Column1Text = "", Column1TextToHighlight = "", Column1Icon = "";

    /// <summary>Which occurrence is highlighted, counted from 1; 0 for the first.</summary>
    public int Column1TextIndex;
    public string Column2Text = "", Column2TextToHighlight = "", Column2Icon = "";
    public int Column2TextIndex;
}
