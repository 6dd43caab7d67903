public class TimeSeekersDatasetData
{
    /// <summary>The signs that say where the journey goes, and how it ends.</summary>
    public string LeoSignString1 = "", LeoSignString2 = "";

    /// <summary>The title, and the words that are about to be missing.</summary>
    public TimeSeekersWordAudio[] TextsToAnimate1 = [], TextsToAnimate2 = [];

    public TimeSeekersStoryPageGroup[] StoryPageGroups = [];

    /// <summary>Where the second texts stand, and how large they are.</summary>
    public TimeSeekersLocation[] TextLocations = [];
    public int[] FontSizes = [];
}

public class TimeSeekersWordAudio
{
    public string Word = "", Audio = "";
}

/// <summary>A page with its lines.</summary>
public class TimeSeekersStoryPageGroup
{
    [Needed] public TimeSeekersStoryPage[] StoryPages = [];
}

/// <summary>A line of a page.</summary>
public class TimeSeekersStoryPage
{
    public string Text = "";

    /// <summary>The line with "____" for what is missing, or "n/a".</summary>
    [OneOf(TimeSeekers.NoBlank)] public string TextWithBlank = "";

    public string CorrectWord = "", WordListAudio = "", WordListIcon = "";

    /// <summary>The words to highlight in each pass; empty where none is.</summary>
    public string[] WordsToHighlight = [];
}

/// <summary>A place on a screen of 800 × 600, from its upper left corner.</summary>
public class TimeSeekersLocation
{
    public float X, Y;
}
