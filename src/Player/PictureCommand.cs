using System.Globalization;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Settings;

namespace NV.Player;

/// <summary>Plays a scene without a window for some seconds, and keeps what the screen shows then.</summary>
static class PictureCommand
{
    /// <param name="recipe">A scene of the program, or an activity, perhaps with its dataset: "RimasPractica:2".</param>
    /// <param name="options">
    /// A size such as 1024x768, "es" for the Spanish product and screens in Spanish, and what is done after that time: "tap:hat" taps
    /// an object by name, "wait:1.5" plays on, "offline" stops the services. "captions" switches captions on;
    /// "as:emma/sun" signs a student of the sample school in first.
    /// </param>
    public static int Run(string recipe, string seconds, string file, string[] options)
    {
        if (!double.TryParse(seconds, CultureInfo.InvariantCulture, out var time) || time < 0)
            throw new CommandException($"'{seconds}' is no number of seconds.");
        using var application = new SteppedApplication(Folders.Content);
        var (width, height) = ReadSize(Array.Find(options, option => option.Contains('x') && !option.Contains(':')) ?? "1280x720");
        Screen.Resize(width, height);
        if (options.Contains("es")) (ProductSetting.Instance.Product, ShellTexts.Language) = (Product.NT, Language.Spanish);
        Log.Written += Tell;
        if (Array.Find(options, option => option.StartsWith("as:", StringComparison.Ordinal)) is { } student)
        {
            SignIn(application, student[3..].Split('/'));
            if (recipe != "Root") application.Stepped.PlayUntil(() => Scenes.Find<ProductSelectionAdapter>() != null, 20);
        }
        if (options.Contains("captions")) SubtitleManager.Instance!.EventRegisterState(true);
        Open(application, recipe.Split(':'));
        application.Stepped.Play(time);
        foreach (var option in options)
            if (option.StartsWith("tap:", StringComparison.Ordinal)) Tap(option[4..]);
            else if (option == "offline") application.Cloud.DisposeAsync().AsTask().Wait();
            else if (option.StartsWith("wait:", StringComparison.Ordinal))
                application.Stepped.Play(double.Parse(option[5..], CultureInfo.InvariantCulture));
        application.Stepped.Frame();
        SteppedApplication.SavePicture(file);
        Log.Written -= Tell; // what is cut short by the end is no fault
        return 0;

        static void Tell(LogLine line)
        {
            if (line.Kind != LogKind.Info) Console.Error.WriteLine($"{line.Kind}: {line.Message}");
        }
    }

    static void Open(SteppedApplication application, string[] recipe)
    {
        if (recipe is ["Root"]) return;
        if (File.Exists(Path.Combine(Folders.Content, "program", recipe[0].ToLowerInvariant())))
        {
            var loading = Scenes.Load(recipe[0]);
            application.Stepped.PlayUntil(() => loading.IsDone, 10);
            if (loading.Scene == null) throw new CommandException($"The scene '{recipe[0]}' can't be shown.");
        }
        else if (!application.Open(recipe[0], recipe.Length > 1 && int.TryParse(recipe[1], out var dataset) ? dataset : 1))
            throw new CommandException($"There is no scene or activity '{recipe[0]}'.");
    }

    static void SignIn(SteppedApplication application, string[] student)
    {
        application.Stepped.PlayUntil(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.Alpha: 1 }, 20);
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = student[0], Password = student[^1], SiteCode = "SCHOOL1",
            LoginType = LoginType.Manual });
    }

    static void Tap(string name) =>
        SyntheticPointer.Click(Scenes.FindObject(name) ?? throw new CommandException($"There is no '{name}' to be tapped."));

    static (int Width, int Height) ReadSize(string size) =>
        size.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w is > 0
            and <= 8192 && h is > 0 and <= 8192
            ? (w, h) : throw new CommandException($"'{size}' is no size such as 1024x768.");
}
