using System.Text;

namespace NV.Engine;

/// <summary>
/// A text with tags beside the same text without, place for place. Words are searched in <see cref="Text"/>, never between the
/// letters of a tag, and tags are put around them in <see cref="Source"/>.
/// </summary>
public sealed class TaggedText
{
    static readonly TextStyle _plain = new() { Face = FontFace.Reading, File = FontFace.Reading.File(false, false) };

    readonly TextMarkup _markup = new();

    public TaggedText(string source)
    {
        _markup.Read(source, _plain, 0);
        Source = source;
        Text = _markup.Text.ToString();
    }

    public string Source { get; }

    /// <summary>The text without tags, as a <see cref="TextLayout"/> has it.</summary>
    public string Text { get; }

    /// <summary>
    /// Where a letter of the text begins in the source, after all tags before it; after the last letter, the source's end.
    /// </summary>
    public int SourceOf(int text)
    {
        if (text >= Text.Length) return Source.Length;
        var stretch = StretchOf(text);
        return stretch.Source + text - stretch.Text;
    }

    /// <summary>Where a letter ends in the source, before all tags that follow it.</summary>
    public int SourceEndOf(int text)
    {
        if (text < 0) return 0;
        var stretch = StretchOf(text);
        return stretch.Source + text - stretch.Text + Math.Max((int)stretch.TagLength, 1);
    }

    /// <summary>The letter at a place of the source, or the next one after a tag.</summary>
    public int TextOf(int source)
    {
        int low = 0, high = Text.Length;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (SourceEndOf(middle) <= source) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    /// <summary>The source with tags directly around some stretches of the text, which follow each other.</summary>
    public string Wrap(IEnumerable<Range> stretches, string openTag, string closeTag) =>
        Wrap(stretches.Select(stretch => (stretch, openTag)), closeTag);

    /// <summary>The source with a tag of its own around each of some stretches of the text, which follow each other.</summary>
    public string Wrap(IEnumerable<(Range Stretch, string OpenTag)> stretches, string closeTag)
    {
        var wrapped = new StringBuilder(Source.Length + 64);
        var done = 0;
        foreach (var (stretch, openTag) in stretches)
        {
            var (from, length) = stretch.GetOffsetAndLength(Text.Length);
            if (length == 0) continue;
            int start = SourceOf(from), end = SourceEndOf(from + length - 1);
            wrapped.Append(Source, done, start - done).Append(openTag).Append(Source, start, end - start).Append(closeTag);
            done = end;
        }
        return done == 0 ? Source : wrapped.Append(Source, done, Source.Length - done).ToString();
    }

    /// <summary>The tags that stand between a letter and the one before it.</summary>
    public Range TagsBefore(int text) => SourceEndOf(text - 1)..SourceOf(text);

    TextMarkup.Stretch StretchOf(int text)
    {
        var stretches = _markup.Stretches;
        int low = 0, high = stretches.Count - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (stretches[middle].Text <= text) low = middle;
            else high = middle - 1;
        }
        return stretches[low];
    }
}
