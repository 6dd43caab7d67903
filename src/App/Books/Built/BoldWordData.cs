namespace NV.Books;

/// <summary>A <see cref="BoldWordDataPOCO"/>, ready to be looked up by the document's pages.</summary>
public class BoldWordData(BoldWordDataPOCO entry)
{
    const string Nothing = "null";

    /// <summary>The word in lower case.</summary>
    public string Word { get; } = entry.Word.ToLowerInvariant();
    public string AltWord { get; } = entry.AltWord;
    public Dictionary<int, List<int>> PageOccurrence { get; } = ByPage(entry.PageOccurrence);
    public Dictionary<int, List<int>> SkipPageOccurrence { get; } = ByPage(entry.SkipPageOccurrence);

    public static List<BoldWordData> Read(string json) => json is "" or Nothing ? [] : Of(JSONHelper.Read<BoldWordPOCO>(json));
    public static List<BoldWordData> Of(BoldWordPOCO words) => words.Data.ConvertAll(entry => new BoldWordData(entry));

    /// <exception cref="ArgumentException">A page is listed twice.</exception>
    static Dictionary<int, List<int>> ByPage(List<BoldWordPageOccurrencePOCO> pages) =>
        pages.ToDictionary(page => page.Page, page => page.Occurrences);
}
