using System.Globalization;
using NV.Engine;
using SkiaSharp;

namespace NV.Player;

/// <summary>Plays a scene without a window for some seconds, and keeps what the screen shows then.</summary>
static class PictureCommand
{
    public static int Run(string recipe, string seconds, string file, string[] options)
    {
        if (!double.TryParse(seconds, CultureInfo.InvariantCulture, out var time) || time < 0) throw new CommandException($"'{seconds}' is no number of seconds.");
        using var folder = Folders.Temporary();
        using var stepped = new SteppedRun(new() { DataFolder = folder.Path, ContentFolder = Folders.Content, Seed = 1 });
        var (width, height) = ReadSize(Array.Find(options, option => option.Contains('x')) ?? "1280x720");
        Screen.Resize(width, height);
        Log.Written += line => Console.Error.WriteLine($"{line.Kind}: {line.Message}");
        var loading = Scenes.Load(recipe);
        stepped.PlayUntil(() => loading.IsDone, 10);
        if (loading.Scene == null) throw new CommandException($"There is no scene '{recipe}'.");
        stepped.Play(time);
        stepped.Frame();
        using var picture = Display.Picture();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return 0;
    }

    static (int Width, int Height) ReadSize(string size) =>
        size.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w is > 0 and <= 8192 && h is > 0 and <= 8192
            ? (w, h) : throw new CommandException($"'{size}' is no size such as 1024x768.");
}
