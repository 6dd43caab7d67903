using System.Globalization;
using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Managers;
using NV.Services;
using NV.Settings;
using NVEAutomation;

namespace NV.Player;

/// <summary>Plays a scene without a window for some seconds, and keeps what the screen shows then.</summary>
static class PictureCommand
{
    /// <param name="recipe">A scene of the program, or an activity, perhaps with its dataset: "RimasPractica:2".</param>
    /// <param name="options">
    /// A size such as 1024x768, "es" for the Spanish product and screens in Spanish, as its activities have them anyway, and what is done
    /// after that time: "tap:hat" taps what is called so or says so, "drag:hat>shelf" drags one to another and "hold:hat>shelf" keeps it
    /// there (a place may also be one of the screen: "640,360"), "type:hola" types, "key:Tab" presses a key and
    /// "key:LeftShift+LeftControl+E" several, "wait:1.5" plays on, "right" and "wrong" give such an answer, "snap:first.png" keeps a
    /// picture in between, "offline" stops the services. "finger:hat" taps with a finger and "pen:hat" with a pen; "press:hat" leaves the
    /// finger there, "move:shelf" moves it and "lift" lets go. Others beside it have numbers: "press2:1190,660".
    /// "log" tells all that is logged and heard, "developer" opens the lock of the developers' tools. "captions" and "reader" switch
    /// captions and the screen reader on; "as:emma/sun" signs a student of the sample school in first. "data:Mode=record" is what the
    /// sequencer sends along.
    /// </param>
    public static int Run(string recipe, string seconds, string file, string[] options)
    {
        var time = ReadSeconds(seconds);
        using var application = new SteppedApplication(Folders.Content);
        var (width, height) = ReadSize(Array.Find(options, option => option.Contains('x') && !option.Contains(':')) ?? "1280x720");
        Screen.Resize(width, height);
        if (options.Contains("es") || InCatalogue(recipe.Split(':')[0])?.Product == "Spanish")
            (ProductSetting.Instance.Product, ShellTexts.Language) = (Product.NT, Language.Spanish);
        Log.Written += Tell;
        if (options.Contains("log"))
            AudioManager.Instance!.AudioQueued += (_, sound) =>
                Console.Error.WriteLine($"{Clock.RealNow,6:0.0} hears {string.Join(" + ", sound.AudioToPlay.Select(clip => clip.Live?.Name))}");
        if (Array.Find(options, option => option.StartsWith("as:", StringComparison.Ordinal)) is { } student)
        {
            SignIn(application, student[3..].Split('/'));
            if (recipe != "Root") application.Stepped.PlayUntil(() => Scenes.Find<ProductSelectionAdapter>() != null, 20);
        }
        if (options.Contains("captions")) SubtitleManager.Instance!.EventRegisterState(true);
        ScreenReader.IsForAll = options.Contains("reader");
        Open(application, recipe.Split(':'), options.Where(option => option.StartsWith("data:", StringComparison.Ordinal))
            .Select(option => option[5..].Split('=', 2)).ToDictionary(entry => entry[0], entry => entry[^1]));
        application.Stepped.Play(time);
        if (options.Contains("developer")) GlobalEventManager.Instance!.IsAdmin = true;
        var pointers = new Pointers();
        foreach (var option in options)
            switch (option.Split(':', 2))
            {
                case ["finger" or "pen", var name]:
                    var pointer = option.StartsWith('p') ? Pointers.Pen : NumberOf("");
                    pointers.Press(pointer, SyntheticPointer.PlaceOf(PlaceOf(name)));
                    application.Stepped.Play(0.1);
                    pointers.Lift(pointer);
                    application.Stepped.Frame();
                    break;
                case [['p', 'r', 'e', 's', 's', .. var finger], var place]:
                    pointers.Press(NumberOf(finger), SyntheticPointer.PlaceOf(PlaceOf(place)));
                    application.Stepped.Frame();
                    break;
                case [['m', 'o', 'v', 'e', .. var finger], var place]:
                    Move(application.Stepped, pointers, NumberOf(finger), SyntheticPointer.PlaceOf(PlaceOf(place)));
                    break;
                case [['l', 'i', 'f', 't', .. var finger]]:
                    pointers.Lift(NumberOf(finger));
                    application.Stepped.Frame();
                    break;
                case ["tap", var name]: SyntheticPointer.Click(SyntheticPointer.PlaceOf(PlaceOf(name))); break;
                case ["drag" or "hold", var way] when way.Split('>') is [var thing, var place]:
                    Drag(application.Stepped, PlaceOf(thing), PlaceOf(place), isDropped: option.StartsWith('d'));
                    break;
                case ["type", var text]: PointerInput.ReportText(text); break;
                case ["key", var keys]:
                    var held = keys.Split('+').Select(name => Enum.TryParse<Key>(name, out var key) ? key
                        : throw new CommandException($"There is no key '{name}'.")).ToList();
                    var modifiers = (held.Contains(Key.LeftShift) ? KeyModifiers.Shift : 0)
                        | (held.Contains(Key.LeftControl) ? KeyModifiers.Control : 0);
                    foreach (var key in held) PointerInput.ReportKey(key, isDown: true, modifiers);
                    application.Stepped.Frame();
                    foreach (var key in held) PointerInput.ReportKey(key, isDown: false);
                    break;
                case ["wait", var more]: application.Stepped.Play(ReadSeconds(more)); break;
                case ["snap", var picture]:
                    application.Stepped.Frame();
                    Save(picture);
                    break;
                case ["right" or "wrong"]: TapAnswer(application.Stepped, isRight: option == "right"); break;
                case ["offline"]: application.Cloud.DisposeAsync().AsTask().Wait(); break;
                case ["es" or "log" or "developer" or "captions" or "reader"] or ["as" or "data", _]: break; // heeded above
                case [var size] when size.Contains('x'): break;
                default: throw new CommandException($"'{option}' is no step.");
            }
        application.Stepped.Frame();
        Save(file);
        Log.Written -= Tell; // what is cut short by the end is no fault
        return 0;

        void Tell(LogLine line)
        {
            if (options.Contains("log")) Console.Error.WriteLine($"{Clock.RealNow,6:0.0} {line.Kind}: {line.Message}");
            else if (line.Kind != LogKind.Info) Console.Error.WriteLine($"{line.Kind}: {line.Message}");
        }
    }

    static double ReadSeconds(string text) => double.TryParse(text, CultureInfo.InvariantCulture, out var seconds) && seconds >= 0 ? seconds
        : throw new CommandException($"'{text}' is no number of seconds.");

    /// <summary>Saves the picture. A relative name counts from where the command was typed.</summary>
    static void Save(string file)
    {
        try { SteppedApplication.SavePicture(Path.GetFullPath(file, Folders.Called)); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { throw new CommandException(fault.Message); }
    }

    static void Open(SteppedApplication application, string[] recipe, Dictionary<string, string> data)
    {
        if (recipe is ["Root"]) return;
        if (IsOfProgram(recipe[0]))
        {
            var loading = Scenes.Load(recipe[0]);
            application.Stepped.PlayUntil(() => loading.IsDone, 10);
            if (loading.Scene == null) throw new CommandException($"The scene '{recipe[0]}' can't be shown.");
        }
        else if (!application.Open(recipe[0], recipe.Length > 1 && int.TryParse(recipe[1], out var dataset) ? dataset
            : FirstDataset(recipe[0]), data))
            throw CommandException.NoScene(recipe[0]);
    }

    /// <summary>Whether a scene comes with the program; others are activities.</summary>
    internal static bool IsOfProgram(string scene) => File.Exists(Path.Combine(Folders.Content, "program", scene.ToLowerInvariant()));

    /// <summary>The number of an activity's first dataset. Screens and games that nobody is dealt have the number 0.</summary>
    internal static int FirstDataset(string activity) => InCatalogue(activity)?.Datasets.FirstOrDefault(1) ?? 0;

    static CatalogueActivity? InCatalogue(string activity) => Array.Find(Catalogue.Load(Folders.Content).Activities,
        known => known.Activity.Equals(activity, StringComparison.OrdinalIgnoreCase));

    static void SignIn(SteppedApplication application, string[] student)
    {
        application.Stepped.PlayUntil(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.Alpha: 1 }, 20);
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = student[0], Password = student[^1], SiteCode = "SCHOOL1",
            LoginType = LoginType.Manual });
    }

    /// <summary>Taps an answer as soon as there is one. What is dragged, written or counted instead is left to the auto-player.</summary>
    static void TapAnswer(SteppedRun stepped, bool isRight)
    {
        Clickable? found = null;
        if (!stepped.PlayUntil(() => (found = AutomationManager.Instance!.Clickables.FirstOrDefault(thing =>
            thing is { IsDestroyed: false, IsWorking: true } && thing.Object.Get<CorrectAnswer>()?.IsOn == isRight)) != null, 3))
        {
            var (player, answers) = (AutomationManager.Instance!, Answers.Instance.TotalAnswers);
            player.Options.ThinkingTime = 0.3f;
            player.Options.InitialChoiceMode = isRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly;
            player.IsOn = true;
            if (!stepped.PlayUntil(() => Answers.Instance.TotalAnswers > answers, 60))
                throw new CommandException($"Nothing can be answered {(isRight ? "right" : "wrong")}.");
            player.IsOn = false;
            return;
        }
        stepped.Play(0.3); // it may still be on its way
        if (found!.Object.Rectangle is { } place) found.Object.GetAbove<ScrollView>()?.ScrollTo(place);
        stepped.Frame();
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(found.Object));
    }

    static void Move(SteppedRun stepped, Pointers pointers, int finger, Vector2 to)
    {
        const int Steps = 20;
        var from = pointers.PlaceOf(finger);
        for (var step = 1; step <= Steps; step++)
        {
            pointers.Move(finger, Vector2.Lerp(from, to, step / (float)Steps));
            stepped.Frame();
        }
    }

    /// <summary>The number of a finger. The one without a number is the first.</summary>
    static int NumberOf(string finger) => finger == "" ? 1 : int.TryParse(finger, CultureInfo.InvariantCulture, out var number) ? number
        : throw new CommandException($"'{finger}' is no number of a finger.");

    static void Drag(SteppedRun stepped, Vector3 from, Vector3 to, bool isDropped)
    {
        const int Steps = 20;
        var drag = SyntheticPointer.Drag(new([from, to]), Steps);
        for (var step = 0; (isDropped || step <= Steps) && drag.MoveNext(); step++) stepped.Frame();
    }

    /// <summary>The place of something in the scene, or a place in pixels of a screen of 1280 × 720, wherever the camera is.</summary>
    static Vector3 PlaceOf(string place) => place.Split(',') is [var x, var y]
        && float.TryParse(x, CultureInfo.InvariantCulture, out var right)
        && float.TryParse(y, CultureInfo.InvariantCulture, out var down)
            ? Camera.Main!.Object.Position with { Z = 0 } + new Vector3(right - 640, 360 - down, 0) / 360 * Camera.Main.Size
            : Find(place).Position;

    static SceneObject Find(string name) => Scenes.FindObject(name)
        ?? Scenes.FindAll<Label>().Find(label => label.Layout.Text == name)?.Object
            ?? throw new CommandException($"There is no '{name}' on the screen. What can be touched there: {string.Join(", ", Touchable())}.");

    /// <summary>What can be touched, by its text or its name, and the places to drop something.</summary>
    static IEnumerable<string> Touchable() => Scenes.FindAll<Clickable>().Where(thing => thing.IsWorking).Select(thing => thing.Object)
        .Concat(Scenes.FindAll<DropZone>().Where(place => place.IsWorking).Select(place => place.Object))
        .Select(thing => thing.Name).Distinct().Order(StringComparer.Ordinal);

    static (int Width, int Height) ReadSize(string size) =>
        size.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w is > 0
            and <= 8192 && h is > 0 and <= 8192
            ? (w, h) : throw new CommandException($"'{size}' is no size such as 1024x768.");
}
