using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Books;

/// <summary>
/// Words that are bold, lead somewhere or are lit up. Those of the document are marked when it is built, others when an activity asks.
/// </summary>
public partial class BookFactory
{
    const int Every = -1;

    /// <summary>The signs that are no words.</summary>
    const string Signs = "?.,\"'!_-[]{}<>()";

    /// <summary>How many occurrences are left out if the list of them is empty.</summary>
    const int MostSkipped = 10;

    List<BoldWordData> _boldData = [], _specialCaseData = [];

    // What lies between a word and its bold tag, and bold tags within others.
    [GeneratedRegex("""</?(?:link|u+|color|mark)(?:=[^>]*)?>""")]
    private static partial Regex _otherTags { get; }

    [GeneratedRegex("(<b>(?=<b>).*?)<b>(.+?)</b>(.*?</b>)")]
    private static partial Regex _nestedBold { get; }

    [GeneratedRegex("""<link=".+ ">(.+)</link>""")]
    private static partial Regex _phraseLink { get; }

    public void BoldWord(string word, int occurrence, int pageNumber)
    {
        if (occurrence == Every)
            foreach (var text in PageOrCurrent(pageNumber).TextBoxes)
            {
                if (word.Contains(' ')) text.AddLinkToWords(word, word, Every);
                text.BoldAllOccurances(word, true, null);
            }
        else if (Find(word, occurrence, pageNumber) is var (found, number))
        {
            if (word.Contains(' ')) found.AddLinkToWords(word, word, number);
            found.Bold(word, number, true);
        }
    }

    public void HighlightWord(string word, int occurrence, int pageNumber, bool additive)
    {
        if (Find(word, occurrence, pageNumber) is var (text, number)) text.HighlightWord(word, number, additive, text.HighlightColor);
    }

    public void UnhighlightWord(string word, int occurrence, int pageNumber, bool additive)
    {
        if (Find(word, occurrence, pageNumber) is var (text, number)) text.UnhighlightWord(word, number);
    }

    public void HighlightBox(string word, int occurrence, int pageNumber, Color color, bool caseInsensitive)
    {
        if (Find(word, occurrence, pageNumber) is var (text, number)) text.HighlightBox(word, number, color, caseInsensitive);
    }

    public void HighlightBoxOff(int pageNumber)
    {
        foreach (var text in PageOrCurrent(pageNumber).TextBoxes) text.HighlightBoxOff();
    }

    public void UnBoldPage(int pageNumber, bool stripLinks)
    {
        foreach (var text in GetPage(pageNumber).TextBoxes)
        {
            text.UnBoldAll();
            if (stripLinks) text.Text = _phraseLink.Replace(text.HtmlEncodedText, "$1");
        }
    }

    /// <summary>Whether a word is all that stands between two tags for bold letters.</summary>
    /// <param name="boxNumber">Which text of the page.</param>
    public bool IsBoldedWord(string word, int page, int boxNumber, int occurrence)
    {
        if (Signs.Contains(word, StringComparison.Ordinal)) return false;
        var source = _otherTags.Replace(GetPage(page).TextBoxes[boxNumber].HtmlEncodedText.Replace('\n', ' '), "");
        source = _nestedBold.Replace(source, "$1$2$3");
        if (source.FindWordOccurrences(word).ElementAtOrDefault(occurrence) is not { } match) return false;
        var found = match.Groups[1];
        return source[..found.Index].EndsWith("<b>", StringComparison.Ordinal)
            && source[(found.Index + found.Length)..].StartsWith("</b>", StringComparison.Ordinal);
    }

    /// <summary>Underlines a bold word, as the screen reader has come to it.</summary>
    public void AccessibleHighlight(object? sender, WordInstanceArgs args)
    {
        if (Interactable) (sender as SmartText)?.AddUnderlineToWord(args.Word, args.Index);
    }

    public void AccessibleUnhighlight(object? sender, WordInstanceArgs args)
    {
        if (Interactable) (sender as SmartText)?.RemoveUnderlineToWord(args.Word, args.Index);
    }

    BookPageData PageOrCurrent(int pageNumber) => GetPage(pageNumber < 0 ? CurrentPage : pageNumber);

    /// <summary>The text that has an occurrence counted over the whole page, and its number there.</summary>
    (SmartText Text, int Occurrence)? Find(string word, int occurrence, int pageNumber) =>
        SmartText.GetGlobalSmartTextIndex(word, occurrence, PageOrCurrent(pageNumber).TextBoxes, out var local) is { } text
            ? (text, local) : null;

    /// <param name="page">As the document counts.</param>
    /// <param name="counter">How often each word came in the texts of the page before this one.</param>
    void BoldWords(SmartText text, int page, Dictionary<string, int> counter)
    {
        // Longer ones first: "ice cream" is no "ice".
        var candidates = _boldData.Where(entry => entry.PageOccurrence.Count == 0 || entry.PageOccurrence.ContainsKey(page))
            .OrderByDescending(entry => entry.Word.Length).TakeWhile(entry => entry.Word != "");
        try
        {
            foreach (var entry in candidates)
            {
                var word = entry.Word;
                if (word.Contains(' ')) text.AddLinkToWords(word, word, Every);
                if (ShouldSelectAllOnPage(word, page))
                {
                    text.BoldAllOccurances(word, true, null);
                    AddWordButtons(text, word);
                    continue;
                }
                var skipped = entry.SkipPageOccurrence.GetValueOrDefault(page);
                if (skipped is { Count: 0 }) skipped = [.. Enumerable.Range(0, MostSkipped)];
                if (skipped == null && !entry.PageOccurrence.ContainsKey(page)) continue;
                var before = counter.GetValueOrDefault(word);
                var here = text.Text.WordOccurrenceCount(word);
                var wanted = entry.PageOccurrence.GetValueOrDefault(page) ?? [.. Enumerable.Range(0, before + here)];
                foreach (var number in wanted.Except(skipped ?? []))
                    if (number >= before) text.Bold(word, number - before, true);
                counter[word] = before + here;
            }
        }
        catch (Exception exception) { Log.Error("Error bolding book words: " + exception); }
    }

    bool ShouldSelectAllOnPage(string word, int page) => _boldData.Exists(entry => entry.Word.Says(word.ToLowerInvariant())
        && !entry.SkipPageOccurrence.ContainsKey(page)
        && (entry.PageOccurrence.Count == 0 || entry.PageOccurrence.GetValueOrDefault(page) is { Count: 0 }));

    /// <summary>Lets the screen reader stop at each occurrence, and keys click it.</summary>
    void AddWordButtons(SmartText text, string word)
    {
        if (text.Text.PlaceOf(word) == null) return;
        for (var i = 0; i < text.GetAmountOfOcurrences(word); i++)
        {
            var args = new WordInstanceArgs { Word = word, Instance = i, Index = i };
            var points = text.GetWordPoints(word, i)!;
            var size = text.WordRect(word, i).Size / new Vector2(text.Object.Scale.X, text.Object.Scale.Y);
            var clickable = new Clickable();
            var element = new AccessibleButton_3D { Text = word, OverridesVoice = true, Language = m_BookLanguage };
            var button = text.Object.Add(new SceneObject(word) { new Rectangle(size.X, size.Y), clickable, element });
            button.Position = (points[0] + points[^1]) / 2;
            clickable.PointerDown += (_, _) => OnWordClicked(text, args);
            element.Highlighted += (_, focus) =>
            {
                if (focus.IsHighlighted) AccessibleHighlight(text, args);
                else AccessibleUnhighlight(text, args);
            };
        }
    }

    void SetupSpecialCases(SmartText text, int page)
    {
        foreach (var entry in _specialCaseData)
        {
            if (!entry.PageOccurrence.TryGetValue(page, out var occurrences)) continue;
            if (occurrences.Count == 0 || occurrences.Contains(Every)) text.AddLinkToWords(entry.Word, entry.AltWord, Every);
            else foreach (var occurrence in occurrences) text.AddLinkToWords(entry.Word, entry.AltWord, occurrence);
        }
    }
}
