/*
 * Lays out a marked-up text in fixed steps that hand their results on through fields. The markup
 * is split into plain text, styles and stretches, and Shape cuts that text into runs and records a
 * draft, an advance and traits for each character. LayOut then breaks the lines, looks for a scale
 * if the size is automatic, and places the characters. Advances hold for the base size, so another
 * size is tried by dividing the box by a scale, not by shaping again.
 */
using System.Buffers;
using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// Works out a layout: shapes the words, finds the size, breaks the lines, places the characters. Lengths are font sizes until
/// characters are placed. Each thread keeps one, whose lists grow to what its texts need.
/// </summary>
sealed partial class TextLayouter
{
    [Flags]
    enum Traits : byte
    {
        None = 0, Space = 1, Feed = 2, BreakBefore = 4, BreakAfter = 8, BeginsPage = 16,

        /// <summary>An indent begins here, perhaps within the line.</summary>
        Indent = 32,
    }

    /// <summary>
    /// Text and Length locate the character in the text without tags; Stretch is an index into the
    /// stretches of the markup, which lead to its style and its place in the source.
    /// </summary>
    struct Draft
    {
        public int Text, Stretch;
        public byte Length;
    }

    sealed class Line
    {
        public int First, End, Page;

        /// <summary>Its width without the spaces at its end.</summary>
        public float Width;
        public float Ascent, Descent;
        public bool EndsParagraph;
    }

    /// <summary>How much too wide a line may be: rounding must not wrap a text in a box that was made to measure.</summary>
    const float Slack = 0.002f;

    /// <summary>
    /// One instance per thread keeps two threads out of the same buffers. A layout must be finished
    /// before the same thread begins another, as LayOut overwrites all of this state.
    /// </summary>
    static readonly ThreadLocal<TextLayouter> _mine = new(() => new());
    /// <summary>
    /// A no-break space is missing here, so it is shaped as part of a word. All but the blank and
    /// the tab count as line feeds in Shape.
    /// </summary>
    static readonly SearchValues<char> _spaces = SearchValues.Create(" \t\n\v\u2028");

    readonly TextMarkup _markup = new();
    readonly List<Line> _lines = [];
    TextRun[] _runs = new TextRun[128];
    /// <summary>
    /// This array and the next two are parallel: the same index means the same character, and Add
    /// grows them together. Only the first _count entries belong to the present text.
    /// </summary>
    Draft[] _drafts = new Draft[256];
    float[] _advances = new float[256];
    Traits[] _traits = new Traits[256];
    int _count, _runCount;
    /// <summary>
    /// The width of the widest paragraph if nothing were wrapped, at the base size.
    /// </summary>
    float _preferredWidth;
    bool _isMixed;
    TextOptions _options;
    TextStyle _base = null!;

    public static TextLayout Lay(string source, in TextOptions options) => _mine.Value!.LayOut(source, options);

    TextLayout LayOut(string source, in TextOptions options)
    {
        _options = options;
        // A MaxSize below MinSize gives way to it: 20 and 10 give 20.
        var largest = options.AutoSize ? Math.Max(options.MaxSize, options.MinSize) : options.Size;
        // The lower bound for the size keeps the divisions by _base.Size below from dividing by
        // zero.
        _base = new()
        {
            Face = options.Face, IsBold = options.IsBold, Size = Math.Max(largest, 0.01f), Alpha = 1,
            File = options.Face.File(options.IsBold, false),
        };
        _markup.Read(source, _base, options.Skipped);
        Shape();

        // From here on, lengths are font sizes: a box 2 wide with a unit of 0.01 holds 200.
        var width = options.Wrap && options.Box.Width > 0 ? options.Box.Width / options.Unit : float.PositiveInfinity;
        var height = options.Box.Height / options.Unit;
        var scale = 1f;
        var preferredHeight = 0f;
        if (options.AutoSize)
        {
            // The preferred height is that at the size asked for, not at the one found. With size
            // 36 and a base of 72, asSet is 0.5: a width of 360 is broken as 720 in base measures,
            // and the height is halved again.
            var asSet = options.Size / _base.Size;
            Break(width / asSet);
            preferredHeight = Height(0, _lines.Count) * asSet;
            scale = FindScale(options, width, height);
        }
        // The lines still stem from trying other sizes, so they are broken anew for the scale that
        // was chosen.
        var isWhole = Break(width / scale);
        if (IsCentred(options)) EvenOut(width / scale);
        if (!options.AutoSize) preferredHeight = Height(0, _lines.Count);

        var layout = new TextLayout(source, _markup.Text.SequenceEqual(source) ? source : _markup.Text.ToString(), options)
        {
            Size = _base.Size * scale, IsWhole = isWhole,
            PreferredWidth = _preferredWidth * (options.AutoSize ? options.Size / _base.Size : 1) * options.Unit,
            PreferredHeight = preferredHeight * options.Unit,
            Runs = _runs[.._runCount],
            Styles = [.. _markup.Styles],
        };
        // The runs and styles were copied into the layout above, because the next text overwrites
        // these buffers.
        Place(layout, scale, height / scale);
        return layout;
    }

    /// <summary>
    /// Walks the text once, with stretch following at. Each space or feed becomes a run of its own
    /// without a word; everything else is shaped word by word.
    /// </summary>
    void Shape()
    {
        var text = _markup.Text;
        var stretches = CollectionsMarshal.AsSpan(_markup.Stretches);
        (_count, _runCount, _preferredWidth, _isMixed) = (0, 0, 0, false);
        float paragraph = 0;
        var stretch = 0;
        for (var at = 0; at < text.Length;)
        {
            while (stretch + 1 < stretches.Length && stretches[stretch + 1].Text <= at) stretch++;
            var style = _markup.Styles[stretches[stretch].Style];
            _isMixed |= style.Size != _base.Size || style.File != _base.File;
            if (_spaces.Contains(text[at]))
            {
                var isFeed = text[at] is not (' ' or '\t');
                AddRun(null, 1);
                // A fixed cell width goes before everything but a feed. Otherwise a tab is four
                // spaces wide: at size 36 with a space of 0.25, a space takes 9 and a tab 36.
                var advance = isFeed ? 0 : style.Cell > 0 ? style.Cell : style.File.Space * style.Size * (text[at] == '\t' ? 4 : 1);
                Add(at, 1, stretch, advance, isFeed ? Traits.Feed : style.IsUnbroken ? Traits.Space : Traits.Space | Traits.BreakAfter);
                paragraph = isFeed ? 0 : paragraph + advance;
                at++;
                continue;
            }

            var end = EndOfWord(text, at, stretch, style);
            // The whole word is shaped in the style it begins with. The loop below moves at by the
            // length of each character, so these lengths must add up to the piece shaped here.
            var word = style.File.Shape(text[at..end]);
            AddRun(word, word.Characters.Length);
            foreach (ref readonly var character in word.Characters.AsSpan())
            {
                while (stretch + 1 < stretches.Length && stretches[stretch + 1].Text <= at) stretch++;
                var advance = style.Cell > 0 ? style.Cell : character.Advance * style.Size;
                Add(at, character.Length, stretch, advance, !style.IsUnbroken && EndsPart(text, at) ? Traits.BreakAfter : Traits.None);
                paragraph += advance;
                at += character.Length;
            }
            // Only a word raises the width, so spaces at the end of a paragraph don't count, while
            // those between words do.
            _preferredWidth = Math.Max(_preferredWidth, paragraph);
        }
    }

    /// <summary>
    /// Expects at to stand on no space. The word goes on over later stretches as long as they shape
    /// alike, so a change of colour alone doesn't cut it in two.
    /// </summary>
    int EndOfWord(ReadOnlySpan<char> text, int at, int stretch, TextStyle style)
    {
        var stretches = _markup.Stretches;
        for (; ; stretch++)
        {
            var next = stretch + 1 < stretches.Count ? stretches[stretch + 1].Text : text.Length;
            var space = text[at..next].IndexOfAny(_spaces);
            if (space >= 0)
            {
                at += space;
                // A single blank between two letters of a right-to-left script doesn't end the
                // piece. Any other space does, and so does a blank at the end of the text.
                if (text[at] != ' ' || at + 1 == text.Length || !IsBackwards(text[at + 1]) || !IsBackwards(text[at - 1])) return at;
                at++;
                // Cancels the step of the loop, so that the rest of the same stretch is searched
                // next.
                stretch--;
                continue;
            }
            at = next;
            if (stretch + 1 >= stretches.Count || at == text.Length) return at;
            var following = stretches[stretch + 1];
            if (following.CanBreakBefore || following.BeginsPage || !_markup.Styles[following.Style].ShapesLike(style)) return at;
        }
    }

    /// <summary>Words of Hebrew, Arabic and their like are shaped as one: the first of them stands at the right.</summary>
    static bool IsBackwards(char letter) => letter is >= '\u0590' and <= '\u08FF';

    /// <summary>A line may end after a hyphen between letters and after a dash between words, not after one that opens speech.</summary>
    static bool EndsPart(ReadOnlySpan<char> text, int at) => text[at] switch
    {
        '-' => at > 0 && at + 1 < text.Length && char.IsLetter(text[at - 1]) && char.IsLetter(text[at + 1]),
        '—' or '–' => at > 0 && !_spaces.Contains(text[at - 1]) && at + 1 < text.Length && !char.IsPunctuation(text[at + 1]),
        _ => false,
    };

    /// <summary>
    /// Has to be called before the characters of the run are added, since _count is taken as the
    /// index of its first one.
    /// </summary>
    void AddRun(ShapedWord? word, int characters)
    {
        if (_runCount == _runs.Length) Array.Resize(ref _runs, _runCount * 2);
        _runs[_runCount++] = new(word, _count, characters);
    }

    void Add(int text, int length, int stretch, float advance, Traits traits)
    {
        if (_count == _drafts.Length)
        {
            Array.Resize(ref _drafts, _count * 2);
            Array.Resize(ref _advances, _count * 2);
            Array.Resize(ref _traits, _count * 2);
        }
        ref readonly var from = ref CollectionsMarshal.AsSpan(_markup.Stretches)[stretch];
        // What a stretch says about its beginning goes to its first character alone; otherwise a
        // line could break before each of its letters.
        if (from.Text == text)
        {
            if (from.CanBreakBefore) traits |= Traits.BreakBefore;
            if (from.BeginsPage && _options.Overflow == TextOverflow.Page) traits |= Traits.BeginsPage;
            if (_markup.Styles[from.Style].Indent != default) traits |= Traits.Indent;
        }
        _drafts[_count] = new() { Text = text, Length = (byte)length, Stretch = stretch };
        _advances[_count] = advance;
        _traits[_count] = traits;
        _count++;
    }
}

/// <summary>A shaped word, or a space or line feed without one, and its characters.</summary>
readonly record struct TextRun(ShapedWord? Word, int First, int Count);
