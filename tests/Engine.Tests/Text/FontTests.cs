using System.Diagnostics;
using Xunit;

namespace NV.Engine.Tests;

public sealed class FontTests : IDisposable
{
    const string Folder = "NV_FONTLESS_FOLDER";

    readonly string _folder = Directory.CreateTempSubdirectory("nv-fonts").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_machine_without_any_font_shows_texts_with_those_that_come_along()
    {
        var settings = Path.Combine(_folder, "fonts.conf");
        File.WriteAllText(settings, $"<fontconfig><dir>{_folder}/none</dir><cachedir>{_folder}/cache</cachedir></fontconfig>");
        var font = FontFace.FileBelow(_folder, FontFace.Reading.Name);
        Directory.CreateDirectory(Path.GetDirectoryName(font)!);
        File.WriteAllBytes(font, FontFace.Reading.Read());
        using var process = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "NV.Engine.Tests"),
            ["-method", $"*.{nameof(Has_only_its_own_fonts)}", "-explicit", "only"])
        {
            RedirectStandardOutput = true, Environment = { ["FONTCONFIG_FILE"] = settings, [Folder] = _folder },
        })!;
        var told = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0, told);
    }

    /// <summary>Runs in a process of its own.</summary>
    [Fact(Explicit = true)]
    public void Has_only_its_own_fonts()
    {
        var lines = new List<string>();
        using (new SteppedRun())
        {
            Log.Written += line => lines.Add(line.Message);
            Draw("Nowhere");
            Assert.StartsWith("No font is installed", lines[0]);
        }
        using (new SteppedRun(new() { ContentFolder = Environment.GetEnvironmentVariable(Folder)! }))
            Assert.True(Draw("Elsewhere").Width > 20);
    }

    static Rect Draw(string face)
    {
        var layout = TextLayout.Of("cat", new() { Size = 20, Face = new(face) });
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(80, 40));
        layout.Paint(surface.Canvas, Color.Black);
        Assert.Equal(3, layout.Characters.Length);
        return layout.Bounds;
    }
}
