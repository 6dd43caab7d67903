using System.Collections.Concurrent;

namespace NV.Engine;

/// <summary>
/// A typeface by its family's name, among the system's fonts. A name that ends in " Bold" is bold without any tag.
/// Pictures (🐱) and letters that the face lacks come from others.
/// </summary>
public sealed class FontFace : Asset
{
    /// <summary>The face for everything that is read; it is made for beginning readers.</summary>
    public static readonly FontFace Reading = new("Andika");

    /// <summary>The face for titles and buttons.</summary>
    public static readonly FontFace Title = new("Quicksand Bold");

    /// <summary>The face with colour pictures: 🐱.</summary>
    public static readonly FontFace Pictures = new("Noto Color Emoji");

    static readonly ConcurrentDictionary<string, FontFace> _named = new() { [Reading.Name] = Reading, [Title.Name] = Title };

    FontFile?[]? _files;

    public FontFace(string name) => Name = name;

    FontFace() { }

    /// <summary>The one face of that name, for scenes that were loaded.</summary>
    internal static FontFace Named(string name) => _named.GetOrAdd(name, static name => new(name));

    /// <summary>A mere name, as scene recipes write it, which works like the face itself.</summary>
    public static implicit operator FontFace(string name) => new() { Name = name, IsReference = true };

    /// <summary>How far a line reaches from the baseline up to its top, in parts of the size.</summary>
    public float Ascent => File(false, false).Ascent;

    /// <summary>How far a line reaches from the baseline down to its bottom, in parts of the size.</summary>
    public float Descent => File(false, false).Descent;

    /// <summary>How far it is from one baseline to the next, in parts of the size.</summary>
    public float LineHeight => Ascent + Descent;

    /// <summary>Where content keeps the file of a face, for machines that lack it.</summary>
    public static string FileBelow(string contentFolder, string name) => Path.Combine(contentFolder, "fonts", name + ".ttf");

    /// <summary>The bytes of its file.</summary>
    public byte[] Read() => File(false, false).Read();

    /// <summary>Opens the faces and draws a word in the background, so that the first text of the program appears at once.</summary>
    public static Task Warm()
    {
        var run = Run.Current;
        return Task.Run(() =>
        {
            using var entered = run.Enter();
            using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(8, 8));
            TextLayout.Of("a <b>b</b> <font=\"Quicksand Bold\">c</font> 🐱", new() { Size = 8 }).Paint(surface.Canvas, Color.Black);
        });
    }

    internal FontFile File(bool isBold, bool isItalic) => FontFile.Find(_files ??= FontFile.OfFamily(Name), Name, isBold, isItalic);
}
