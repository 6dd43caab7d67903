/// <summary>The document of a built book.</summary>
public class LotBPOCO
{
    public string BookName = "";

    /// <summary>Whether two pages lie side by side.</summary>
    public bool DoubleSided;

    /// <summary>Whether the first page is like the others: it has a number, and nothing stands before it.</summary>
    public bool SkipCover;

    public string PageNumberColor = "";

    /// <summary>What each page shows, from back to front.</summary>
    public List<List<VorAPageElement>> Pages = [];

    /// <summary>Where each page of a comic lies, and where the camera stands to show it, with half the height that it sees.</summary>
    public List<JsonVector3> PagePositions = [], ZoomPositions = [];

    /// <summary>Words that stand for others when they are clicked, and words of the glossary.</summary>
    public BoldWordPOCO SpecialCases = new(), Glossary = new();
}
