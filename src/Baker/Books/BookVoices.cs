namespace NV.Baker;

/// <summary>The voice of a book, of whichever kind: each line of its pages, and each word by itself.</summary>
static class BookVoices
{
    /// <summary>The clips "page1_box1_line1" and so on, each with its cue file.</summary>
    /// <param name="pages">The lines of each text on each page.</param>
    /// <param name="first">The number of the first page.</param>
    public static void AddLines(this ContentBundle bundle, IEnumerable<IEnumerable<IEnumerable<string>>> pages, SpokenLanguage language,
        int first = 1)
    {
        foreach (var (page, boxes) in pages.Index())
            foreach (var (box, lines) in boxes.Index())
                foreach (var (line, text) in lines.Index())
                    bundle.AddVoice($"page{page + first}_box{box + 1}_line{line + 1}", SmartText.StripTags(text).Trim(), language);
    }

    /// <summary>Adds a clip for each word of some texts, as a tap on it reports the word.</summary>
    /// <param name="nameOf">How the book names the clip of a word.</param>
    public static void AddWords(this ContentBundle bundle, IEnumerable<string> texts, SpokenLanguage language, Func<string, string> nameOf)
    {
        foreach (var word in WordsOf(texts).DistinctBy(nameOf)) bundle.AddVoice(nameOf(word), word.ToLowerInvariant(), language);
    }

    public static IEnumerable<string> WordsOf(IEnumerable<string> texts) =>
        texts.SelectMany(text => TextLayout.WordPattern.Matches(SmartText.StripTags(text))).Select(match => match.Value);
}
