/// <summary>Words of a built book that are bold, or that stand for others when they are clicked.</summary>
public class BoldWordPOCO
{
    public List<BoldWordDataPOCO> Data = [];

    /// <summary>Marks these words on all pages, as activities hand them to a book.</summary>
    public static string Of(IEnumerable<string> words) =>
        JsonRecord.Write(new BoldWordPOCO { Data = [.. words.Select(word => new BoldWordDataPOCO { Word = word, AltWord = word })] });
}

public class BoldWordDataPOCO
{
    public string Word = "";

    /// <summary>What a click on it tells.</summary>
    public string AltWord = "";

    /// <summary>Where it counts; everywhere if there is none.</summary>
    public List<BoldWordPageOccurrencePOCO> PageOccurrence = [];

    public List<BoldWordPageOccurrencePOCO> SkipPageOccurrence = [];
}

public class BoldWordPageOccurrencePOCO
{
    /// <summary>The page as the document counts, from 0.</summary>
    public int Page;

    /// <summary>Which of its occurrences are meant, from 0; all if there is none.</summary>
    public List<int> Occurrences = [];
}
