using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace NV.Engine;

/// <summary>
/// One weight and slant of a typeface. Keeps every word it has shaped; all runs share it. Measures are parts of the size.
/// </summary>
sealed class FontFile
{
    /// <summary>Forgets its words when there are more: then most of them are counters and clocks.</summary>
    const int MostWords = 20_000;

    // Letters stay apart: each can be coloured, tapped and counted.
    static readonly Feature[] _features = [new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0)];
    static readonly ConcurrentDictionary<string, FontFile?[]> _families = new(StringComparer.OrdinalIgnoreCase);

    readonly ConcurrentDictionary<string, ShapedWord> _words = new();
    readonly ConcurrentDictionary<string, ShapedWord>.AlternateLookup<ReadOnlySpan<char>> _wordsBySpan;
    readonly SKTypeface _typeface;
    readonly Font _font;
    readonly Buffer _buffer = new();
    readonly Lock _shaping = new();
    readonly float _unit;
    readonly bool _isBold, _isThickened, _isSlanted;

    FontFile(SKTypeface typeface, bool isBold, bool isItalic)
    {
        _wordsBySpan = _words.GetAlternateLookup<ReadOnlySpan<char>>();
        _typeface = typeface;
        _isBold = isBold;
        IsPictures = typeface.FamilyName == FontFace.Pictures.Name;
        _isThickened = isBold && typeface.FontStyle.Weight < 600 && !IsPictures;
        _isSlanted = isItalic && typeface.FontStyle.Slant == SKFontStyleSlant.Upright && !IsPictures;

        using var blob = typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var face = new Face(blob, index);
        _font = new(face);
        _font.SetFunctionsOpenType();
        _font.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        _unit = 1f / face.UnitsPerEm;

        using var font = Sized(100);
        var metrics = font.Metrics;
        Ascent = -metrics.Ascent / 100;
        Descent = (metrics.Descent + metrics.Leading) / 100;
        CapHeight = metrics.CapHeight / 100;
        UnderlineDepth = (metrics.UnderlinePosition ?? 10) / 100;
        LineThickness = Math.Max(metrics.UnderlineThickness ?? 5, 5) / 100;
        StrikeHeight = metrics.XHeight / 200;
        Space = _font.TryGetNominalGlyph(' ', out var space) ? _font.GetHorizontalGlyphAdvance(space) * _unit : 0.25f;
    }

    public bool IsPictures { get; }
    public float Ascent { get; }
    public float Descent { get; }
    public float CapHeight { get; }
    public float Space { get; }
    public float UnderlineDepth { get; }
    public float StrikeHeight { get; }
    public float LineThickness { get; }

    /// <summary>A place for each weight and slant of a family; all faces of that name share it.</summary>
    public static FontFile?[] OfFamily(string name) => _families.GetOrAdd(name, static _ => new FontFile?[4]);

    public static FontFile Find(FontFile?[] family, string name, bool isBold, bool isItalic)
    {
        ref var file = ref family[(isBold ? 1 : 0) + (isItalic ? 2 : 0)];
        if (file != null) return file;
        lock (family) return file ??= Open(name, isBold, isItalic);
    }

    /// <summary>The file as it is; empty where no font is installed.</summary>
    public byte[] Read()
    {
        using var file = _typeface.OpenStream();
        var content = new byte[file?.Length ?? 0];
        file?.Read(content, content.Length);
        return content;
    }

    /// <summary>What isn't installed comes with the program; otherwise any face will do.</summary>
    static FontFile Open(string name, bool isBold, bool isItalic)
    {
        const string boldName = " Bold";
        if (name.EndsWith(boldName, StringComparison.OrdinalIgnoreCase))
        {
            name = name[..^boldName.Length];
            isBold = true;
        }
        var style = new SKFontStyle(isBold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal, SKFontStyleWidth.Normal,
            isItalic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);
        var fonts = SKFontManager.Default;
        var face = Find(name) ?? Find(FontFace.Reading.Name) ?? fonts.MatchCharacter(null, style, null, 'a') ?? SKTypeface.Default;
        if (face.GlyphCount == 0) Log.Error("No font is installed, and none came with the program: texts can't be seen.");
        return new(face, isBold, isItalic);

        SKTypeface? Find(string family)
        {
            if (fonts.MatchFamily(family, style) is { } installed) return installed;
            var file = Run.IsEntered ? FontFace.FileBelow(Run.Current.Options.ContentFolder, isBold ? family + boldName : family) : "";
            return File.Exists(file) ? SKTypeface.FromFile(file) : null;
        }
    }

    /// <summary>The font in a size, for drawing; the caller disposes it.</summary>
    public SKFont Sized(float size) => new(_typeface, size, 1, _isSlanted ? -0.2f : 0)
    {
        Embolden = _isThickened, Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias,
    };

    public ShapedWord Shape(ReadOnlySpan<char> word)
    {
        if (_wordsBySpan.TryGetValue(word, out var known)) return known;
        if (_words.Count > MostWords) _words.Clear();
        return _words[word.ToString()] = ShapeAnew(word);
    }

    ShapedWord ShapeAnew(ReadOnlySpan<char> word)
    {
        var characters = new List<ShapedCharacter>(word.Length);
        var glyphs = new List<ShapedGlyph>(word.Length);
        for (int start = 0, next; start < word.Length; start = next)
        {
            var file = FileFor(word[start..]);
            next = start;
            do next += StringInfo.GetNextTextElementLength(word[next..]);
            while (next < word.Length && (char.IsWhiteSpace(word[next]) || FileFor(word[next..]) == file));
            lock (file._shaping) file.ShapeWith(word[start..next], characters, glyphs);
        }
        return new([.. characters], [.. glyphs]);
    }

    /// <summary>Whichever font has the picture or letter that the text begins with.</summary>
    FontFile FileFor(ReadOnlySpan<char> text)
    {
        Rune.DecodeFromUtf16(text, out var rune, out var length);
        var isPicture = rune.Value >= 0x1F000 || (text.Length > length && text[length] == '\uFE0F');
        if (!isPicture && Has(rune)) return this;
        var pictures = FontFace.Pictures.File(false, false);
        if (isPicture && pictures.Has(rune)) return pictures;
        var reading = FontFace.Reading.File(_isBold, false);
        return Has(rune) ? this : reading.Has(rune) ? reading : pictures.Has(rune) ? pictures : Other(rune) ?? this;
    }

    /// <summary>A font of this machine that has the letter, if any: a child's name may be in any script.</summary>
    FontFile? Other(Rune rune)
    {
        // not disposed: it may be the very one that is drawn with
        var face = SKFontManager.Default.MatchCharacter(null, _isBold ? SKFontStyle.Bold : SKFontStyle.Normal, null, rune.Value);
        return face?.FamilyName is { } name && Find(OfFamily(name), name, _isBold, false) is var file && file.Has(rune) ? file : null;
    }

    bool Has(Rune rune) => _font.TryGetNominalGlyph(rune.Value, out _);

    void ShapeWith(ReadOnlySpan<char> text, List<ShapedCharacter> characters, List<ShapedGlyph> glyphs)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        var isBackwards = _buffer.Direction == Direction.RightToLeft;
        if (!isBackwards) _buffer.Direction = Direction.LeftToRight;
        _font.Shape(_buffer, _features);
        var infos = _buffer.GetGlyphInfoSpan();
        var positions = _buffer.GetGlyphPositionSpan();
        for (int start = 0, glyph = 0; start < text.Length;)
        {
            // Letters that go from right to left, as in a name in Arabic, stay together: all else here goes the other way.
            var length = isBackwards ? text.Length : StringInfo.GetNextTextElementLength(text[start..]);
            var character = new ShapedCharacter { File = this, Length = (byte)Math.Min(length, byte.MaxValue), FirstGlyph = glyphs.Count };
            float pen = 0, left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
            for (; glyph < infos.Length && infos[glyph].Cluster < start + length; glyph++)
            {
                var (id, place) = (infos[glyph].Codepoint, positions[glyph]);
                float x = pen + place.XOffset * _unit, y = place.YOffset * _unit;
                glyphs.Add(new((ushort)id, x, y));
                pen += place.XAdvance * _unit;
                if (!_font.TryGetGlyphExtents(id, out var extents) || extents.Width == 0) continue;
                left = Math.Min(left, x + extents.XBearing * _unit);
                right = Math.Max(right, x + (extents.XBearing + extents.Width) * _unit);
                top = Math.Max(top, y + extents.YBearing * _unit);
                bottom = Math.Min(bottom, y + (extents.YBearing + extents.Height) * _unit);
            }
            character.GlyphCount = glyphs.Count - character.FirstGlyph;
            character.Advance = pen;
            character.Box = left < right ? Rect.FromEdges(left, bottom, right, top) : new(0, 0, pen, 0);
            characters.Add(character);
            start += length;
        }
    }
}
