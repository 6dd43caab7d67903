namespace NV.Activities.DecodableBooks;

/// <summary>
/// The document of a book: what stands on its pages, and lists for the whole book. Pages are counted from 1 by their place; 0 is the
/// cover, which belongs to the scene. Pictures and sounds are found by names made of these numbers and of the words.
/// </summary>
public class BooksPOCO
{
    public string BookName = "";

    /// <summary>Where title, author and illustrator stand on the cover.</summary>
    public DecodableBookJSONPoint TitleLoc = new(), AuthorLoc = new(), IllustratorLoc = new();

    /// <summary>The page on which this part of the reading begins.</summary>
    public int MidStartPage, EndStartPage;

    public List<string> Phrases = [];
    public List<PagePOCO> Pages = [];

    /// <summary>The words in lower case, without apostrophes, and with underscores for spaces.</summary>
    public List<string> SightWords = [];

    /// <summary>Names of clips that are said slowly when the word is clicked.</summary>
    public List<string> StretchWords = [];

    public List<GlossaryWord> Glossary = [];
    public List<IndividualWordCase> IndividualWordCases = [];
}

public class PagePOCO
{
    /// <summary>Decides only the order of pages.</summary>
    public int PageNumber;

    public List<TextBox> TextBoxes = [];
    public List<FindWordInstruction> FindWordInstruction = [];
    public List<HotSpotsPOCO> HotSpots = [];
}

public class TextBox
{
    /// <summary>Decides only the order of texts.</summary>
    public int BoxNumber;

    public DecodableBookJSONPoint Location = new();
    public JSONColor TextColor = new(), HighlightColor = new();

    /// <summary>How wide the text is; 0 if it keeps the same distance from both edges of the page.</summary>
    public float Width;

    /// <summary>How large the letters are; 0 for the size in the template.</summary>
    public float FontSize;

    public List<TextBoxLine> Lines = [];

    /// <summary>The text with all lines as they follow in the document; breaks are part of them.</summary>
    public string Text => string.Concat(Lines.Select(static line => line.Text));
}

public class TextBoxLine
{
    /// <summary>Decides only the order of lines that are read aloud.</summary>
    public int LineNumber;

    public string Text = "";
}

/// <summary>A picture on the page that says its word.</summary>
public class HotSpotsPOCO
{
    public DecodableBookJSONPoint Location = new();
    public string GraphicName = "", AudioName = "";
}

/// <summary>Names one word to be found.</summary>
public class FindWordInstruction
{
    public WordChoice Target = new();
    public bool ClueIsWordPart;
    public Clue Clue = new();
    public List<WordChoice> Distractors = [];

    /// <summary>The page that lists it.</summary>
    public int Page;
}

/// <summary>A word as it stands in the text, with the numbers of the text on the page and of the occurrence there, both from 1.</summary>
public class WordChoice
{
    public string Word = "";
    public int Box, Instance;
}

public class Clue
{
    /// <summary>The word that is the clue; null if there is none.</summary>
    public string? Word;
}

public class GlossaryWord
{
    /// <summary>The word as it stands in the text.</summary>
    public string Word = "";

    /// <summary>The pages on which it is explained; none for all.</summary>
    public List<int> Pages = [];

    public List<SkipOccurrence> SkipOccurrences = [];

    /// <summary>The names of the entry's clips and its picture begin with it.</summary>
    public string FileName = "";

    public string AudioIntroFileName = "";

    /// <summary>The headword, as it is shown.</summary>
    public string Display = "";

    public string Definition = "";

    /// <summary>A <see cref="Glossary.WordType"/>.</summary>
    public int PartOfSpeech;

    public ExtraWordInfo ExtraWordInfo = new();
    public bool Root;

    /// <summary>Whether a picture replaces the text below the definition.</summary>
    public bool Icon;
}

/// <summary>An occurrence of a word that doesn't open its card. Occurrences are counted from 0 in each text of the page.</summary>
public class SkipOccurrence
{
    public int Page, Occurrence;
}

public class ExtraWordInfo
{
    public string Type = "";
    public string? Detail;
}

/// <summary>An occurrence of a word, from 1, where the word sounds different from elsewhere.</summary>
public class IndividualWordCase
{
    public string Word = "";
    public int Page, Instance;
    public string AlternateFilename = "";
}
