namespace NV.Activities.WhatsTheStory;

public class WhatsTheStoryDatasetData
{
    public int Dataset;
    public WhatsTheStoryCompletedStoryMapData CompletedStoryMapData = new();
    public WhatsTheStoryBookData BookData = new();
    public WhatsTheStoryMultipleChoiceData MultipleChoiceData = new();
    public WhatsTheStoryStoryMapData StoryMapData = new();
}

public class WhatsTheStoryStoryMapData
{
    public string Setting = "", Character = "", Problem = "", Solution = "";
}

public class WhatsTheStoryCompletedStoryMapData : WhatsTheStoryStoryMapData
{
    public string Title = "";
}

public class WhatsTheStoryBookData
{
    public string Title = "";
    public List<WhatsTheStoryGlossaryWordData> GlossaryWords = [];
    public List<WhatsTheStoryPageData> Pages = [];
}

public class WhatsTheStoryGlossaryWordData
{
    public string Word = "", Definition = "", PartOfSpeech = "";
}

public class WhatsTheStoryPageData
{
    public string LeftSideText = "", RightSideText = "";
    public Vector2 LeftTextLocation, RightTextLocation, PictureLocation;

    /// <summary>The sizes and widths of the texts; 0 for what the scene has.</summary>
    public float LeftFontSize, RightFontSize, LeftWidth, RightWidth;
    public List<WhatsTheStoryPageClickableWordData> ClickableWord = [];
}

public class WhatsTheStoryPageClickableWordData
{
    /// <summary>The word as it stands on the page, and in lower case as the glossary has it.</summary>
    public string Word = "", GlossaryBoxWord = "";
}

public class WhatsTheStoryMultipleChoiceData
{
    public WhatsTheStoryMultipleChoiceSelectionData SettingMultipleChoice = new(), CharacterMultipleChoice = new(),
        ProblemMultipleChoice = new(), SolutionMultipleChoice = new();
}

public class WhatsTheStoryMultipleChoiceSelectionData
{
    public string CorrectText = "", Distractor1 = "", Distractor2 = "";

    internal string[] All => [CorrectText, Distractor1, Distractor2];
}
