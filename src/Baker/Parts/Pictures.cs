using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Svg.Skia;

namespace NV.Baker;

/// <summary>Draws pictures for bundles: 180 pixels to a unit, cut down to what is visible.</summary>
static class Pictures
{
    /// <summary>A part of every key: raise it when pictures come out differently.</summary>
    const string Version = "2";

    /// <summary>How many pixels are drawn for one of an SVG file, which counts as one of the screen's 1280 × 720.</summary>
    public const float Scale = PixelsPerUnit / Stage.PixelsPerUnit;
    const float PixelsPerUnit = 180;

    /// <summary>How much wider than the screen backgrounds are drawn on each side: a wider window shows more.</summary>
    public const float MostBeside = 160;

    /// <summary>How large the picture of a word is, with its margin: as on a card.</summary>
    public const float WordSize = 188;

    /// <summary>
    /// The file of a picture that may be only a part of it: "crater#front" for that group, "alien#!eyes,mouth" for all but these, and
    /// "lens-cap#@0,0 90,0 90,90" for what is within these points. "hat-box#=FF9DB4" has another colour.
    /// </summary>
    public static string FileOf(string name) => name.Split('#')[0];

    /// <param name="shown">What it shows, if it has another name.</param>
    /// <param name="radius">Of the corners that are cut off.</param>
    /// <param name="width">How large it becomes; its own size if left out.</param>
    public static Part OfFile(string name, string file, string? shown = null, float radius = 0, float width = 0)
    {
        var bytes = File.ReadAllBytes(BakeMemory.Using(file));
        shown ??= name;
        if (SceneThings.Has(shown)) bytes = SceneThings.Cut(shown, Only(Path.GetFileName(shown), bytes));
        else if (shown.Split('#') is [_, ("place" or "held") and var state]) return OfPlace(name, bytes, state == "held");
        else
        {
            if (People.IsDrawnFrom(file, FileOf(shown))) bytes = People.Draw(FileOf(shown), bytes);
            foreach (var change in shown.Split('#').Skip(1))
                bytes = change[0] switch { '=' => Colored(change[1..], bytes), '@' => Cut(change[1..], bytes), _ => Only(change, bytes) };
        }
        if (radius + width > 0) bytes = Shaped(bytes, radius, width);
        var isIcon = name.StartsWith("icon-", StringComparison.Ordinal) || name.StartsWith("tab-", StringComparison.Ordinal);
        return new(name, nameof(Picture), Part.KeyOf(Version + (isIcon ? "white" : "") + Part.KeyOf(bytes)), () =>
            file.EndsWith(".svg", StringComparison.Ordinal) ? DrawSvg(bytes, isIcon) : Convert(bytes)) { Source = file };
    }

    /// <summary>The picture of a drawing that no file holds.</summary>
    public static Part OfDrawing(string name, byte[] svg) => new(name, nameof(Picture), Part.KeyOf(Version + Part.KeyOf(svg)),
        () => DrawSvg(svg, isIcon: false));

    public static Vector2 SizeOf(string file)
    {
        BakeMemory.Using(file);
        if (file.EndsWith(".svg", StringComparison.Ordinal)) return SizeOfSvg(file);
        using var codec = SKCodec.Create(file);
        return codec == null ? new(WordSize) : new Vector2(codec.Info.Width, codec.Info.Height) / Scale;
    }

    public static Part OfWord(string name, string emoji) => new(name, nameof(Picture), Part.KeyOf($"{Version} emoji {emoji}"),
        () => DrawWord(emoji));

    public static Part OfShape(string name, Shape shape) => new(name, nameof(Picture), Part.KeyOf($"{Version} {shape}"), () =>
    {
        using var bitmap = Draw(shape.Canvas, shape.Draw);
        return PictureData.Write(Encode(bitmap), new(0.5f), PixelsPerUnit, shape.Border * Scale, shape.Overhang * Scale);
    });

    static byte[] Only(string groups, byte[] svg)
    {
        var drawing = XDocument.Load(new MemoryStream(svg));
        var names = groups.TrimStart('!').Split(',');
        var parts = drawing.Root!.Elements().Where(element => element.Name.LocalName != "defs").ToList();
        var named = parts.DescendantsAndSelf().Where(element => names.Contains((string?)element.Attribute("id"))).ToList();
        if (named.Count < names.Length) throw new RecipeException($"A drawing lacks one of the groups '{groups}'.");
        (groups[0] == '!' ? named : parts.Where(part => !named.Any(group => group.AncestorsAndSelf().Contains(part)))).Remove();
        return Encoding.UTF8.GetBytes(drawing.ToString(SaveOptions.DisableFormatting));
    }

    /// <summary>A thing whose groups "main" and "second" are drawn without a colour, in one of the kit's or any other.</summary>
    static byte[] Colored(string color, byte[] svg)
    {
        Color main = color switch { "blue" => Colors.BlueColor, "grape" => Colors.GrapeColor, "leaf" => Colors.LeafColor,
            "sun" => Colors.SunColor, _ => "#" + color };
        var drawing = XDocument.Load(new MemoryStream(svg));
        var shades = drawing.Root!.Elements().Where(element => element.Name.LocalName == "defs").Elements().ToList();
        foreach (var group in drawing.Root.Descendants().Where(group => (string?)group.Attribute("id") is "main" or "second").ToList())
        {
            foreach (var shade in shades)
            {
                // others may use it, too
                var (id, own) = ((string)shade.Attribute("id")!, new XElement(shade));
                var ownId = $"{id}-{(string)group.Attribute("id")!}";
                foreach (var use in group.Descendants().Attributes().Where(use => use.Value == $"url(#{id})"))
                    use.Value = $"url(#{ownId})";
                own.SetAttributeValue("id", ownId);
                group.AddFirst(own);
            }
            foreach (var part in group.DescendantsAndSelf())
                foreach (var paint in part.Attributes().Where(attribute => attribute.Value is ['#', _, _, _, _, _, _]))
                {
                    Color own = paint.Value;
                    paint.Value = $"#{Part(own.R * main.R)}{Part(own.G * main.G)}{Part(own.B * main.B)}";
                }
        }
        return Encoding.UTF8.GetBytes(drawing.ToString(SaveOptions.DisableFormatting));

        static string Part(float value) => ((int)(value * 255)).ToString("X2");
    }

    /// <summary>The empty place of a thing: its outline, filled with pale blue.</summary>
    static Part OfPlace(string name, byte[] svg, bool isHeld) =>
        new(name, nameof(Picture), Part.KeyOf($"{Version} {isHeld}" + Part.KeyOf(svg)),
        () =>
    {
        const float Edge = 5;
        using var drawing = new SKSvg();
        var picture = drawing.Load(new MemoryStream(svg))!;
        using var bitmap = Draw(picture.CullRect, canvas =>
        {
            Fill(isHeld ? "#2F6FED" : "#9DB4DE", 0);
            Fill(isHeld ? "#DCE9FF" : "#E6ECF8", Edge);

            void Fill(string color, float less)
            {
                using var shape = SKImageFilter.CreateColorFilter(SKColorFilter.CreateBlendMode(SKColor.Parse(color), SKBlendMode.SrcIn));
                using var paint = new SKPaint { ImageFilter = less == 0 ? shape : SKImageFilter.CreateErode(less, less, shape) };
                canvas.SaveLayer(paint);
                canvas.DrawPicture(picture);
                canvas.Restore();
            }
        });
        return Trimmed(bitmap, default);
    });

    /// <summary>A drawing of another size, without its corners.</summary>
    static byte[] Shaped(byte[] svg, float radius, float width)
    {
        var drawing = XDocument.Load(new MemoryStream(svg)).Root!;
        var space = drawing.Name.Namespace;
        var view = ((string)drawing.Attribute("viewBox")!).Split(' ');
        if (width > 0)
        {
            drawing.SetAttributeValue("width", width);
            drawing.SetAttributeValue("height", width * float.Parse(view[3]) / float.Parse(view[2]));
        }
        if (radius > 0) ShowWithin(drawing, new(space + "rect", new XAttribute("x", view[0]), new XAttribute("y", view[1]),
            new XAttribute("width", view[2]), new XAttribute("height", view[3]), new XAttribute("rx", radius)));
        return Encoding.UTF8.GetBytes(drawing.ToString(SaveOptions.DisableFormatting));
    }

    /// <summary>What lies between points of a drawing.</summary>
    static byte[] Cut(string points, byte[] svg)
    {
        var drawing = XDocument.Load(new MemoryStream(svg)).Root!;
        ShowWithin(drawing, new(drawing.Name.Namespace + "polygon", new XAttribute("points", points)));
        return Encoding.UTF8.GetBytes(drawing.ToString(SaveOptions.DisableFormatting));
    }

    static void ShowWithin(XElement drawing, XElement outline)
    {
        var space = drawing.Name.Namespace;
        var shown = drawing.Elements().Where(element => element.Name.LocalName != "defs").ToList();
        shown.Remove();
        drawing.Add(new XElement(space + "clipPath", new XAttribute("id", "shown"), outline),
            new XElement(space + "g", new XAttribute("clip-path", "url(#shown)"), shown));
    }

    static byte[] DrawSvg(byte[] file, bool isIcon)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(new MemoryStream(file)) ?? throw new InvalidDataException("this is no SVG file");
        var frame = picture.CullRect;
        var isBackground = frame is { Width: 1280, Height: 720 };
        using var bitmap = Draw(isBackground ? new(frame.Left - MostBeside, frame.Top, frame.Right + MostBeside, frame.Bottom) : frame,
            canvas => canvas.DrawPicture(picture));
        if (isIcon) Whiten(bitmap);
        return Trimmed(bitmap, isBackground ? new(MostBeside, 0, MostBeside, 0) : default);
    }

    /// <summary>Makes an icon white, to be given any colour when shown; its white details become holes.</summary>
    static void Whiten(SKBitmap bitmap)
    {
        foreach (ref var pixel in MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()))
        {
            const float ink = 0x23 / 255f;
            float alpha = pixel >> 24, red = pixel >> 16 & 255;
            var cover = (uint)Math.Clamp(MathF.Round(alpha - (red - ink * alpha) / (1 - ink)), 0, 255);
            pixel = cover * 0x01010101;
        }
    }

    static byte[] DrawWord(string emoji)
    {
        using var face = SKFontManager.Default.MatchFamily(FontFace.Pictures.Name);
        using var font = new SKFont(face, 109); // the face holds its pictures at this size
        using var shaper = new SKShaper(face);
        var width = shaper.Shape(emoji, font).Width;
        var middle = (font.Metrics.Ascent + font.Metrics.Descent) / 2;
        using var bitmap = Draw(new(0, 0, WordSize, WordSize), canvas =>
        {
            canvas.Translate(WordSize / 2, WordSize / 2);
            canvas.Scale(WordSize / Math.Max(width, font.Metrics.Descent - font.Metrics.Ascent));
            using var paint = new SKPaint { IsAntialias = true };
            canvas.DrawShapedText(shaper, emoji, 0, -middle, SKTextAlign.Center, font, paint);
        });
        return Trimmed(bitmap, default);
    }

    static byte[] Convert(byte[] file)
    {
        using var bitmap = SKBitmap.Decode(file) ?? throw new InvalidDataException("this is no picture");
        return Trimmed(bitmap, default);
    }

    static SKBitmap Draw(SKRect frame, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(frame.Width * Scale), (int)MathF.Ceiling(frame.Height * Scale),
            SKColorType.Bgra8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(Scale);
        canvas.Translate(-frame.Left, -frame.Top);
        draw(canvas);
        return bitmap;
    }

    /// <summary>Cuts off transparent edges; the picture keeps its frame.</summary>
    static byte[] Trimmed(SKBitmap bitmap, Border beside)
    {
        var visible = Visible(bitmap);
        using var part = new SKBitmap();
        bitmap.ExtractSubset(part, visible);
        var overhang = new Border(beside.Left * Scale - visible.Left, visible.Bottom - bitmap.Height,
            beside.Right * Scale + visible.Right - bitmap.Width, -visible.Top);
        return PictureData.Write(Encode(part), new(0.5f), PixelsPerUnit, overhang: overhang);
    }

    static SKRectI Visible(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        int left = bitmap.Width, right = 0, top = bitmap.Height, bottom = 0;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes / 4, bitmap.Width);
            var first = row.IndexOfAnyInRange(1u << 24, uint.MaxValue);
            if (first < 0) continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyInRange(1u << 24, uint.MaxValue) + 1));
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return left < right ? new(left, top, right, bottom) : new(0, 0, 1, 1);
    }

    /// <summary>Encodes a picture without loss, but whole screens as photographs: these are a tenth as large and sooner decoded.</summary>
    static byte[] Encode(SKBitmap bitmap)
    {
        using var pixels = bitmap.PeekPixels();
        var isOpaque = bitmap.Width * bitmap.Height > 1000 * 1000 && IsOpaque(bitmap);
        using var data = isOpaque
            ? pixels.Encode(new SKJpegEncoderOptions(94, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore))
            : pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6));
        return data!.ToArray();
    }

    static bool IsOpaque(SKBitmap bitmap) =>
        MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).IndexOfAnyInRange(0u, 0xFEFFFFFF) < 0;

    /// <summary>What its first tag says, in any order; without a width and a height, that of what is seen.</summary>
    static Vector2 SizeOfSvg(string file)
    {
        using var reader = XmlReader.Create(file, new() { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        var seen = reader.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) ?? [];
        return new(Length("width", 2), Length("height", 3));

        float Length(string name, int place)
        {
            var own = reader.GetAttribute(name)?.Replace("px", "", StringComparison.Ordinal);
            return float.TryParse(own, CultureInfo.InvariantCulture, out var length)
                || float.TryParse(seen.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out length)
                ? length : throw new RecipeException($"'{file}' doesn't say how large it is.");
        }
    }
}
