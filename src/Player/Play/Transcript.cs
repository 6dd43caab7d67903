using System.Globalization;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.Session;

namespace NV.Player;

/// <summary>
/// What a student sees and hears in an activity, and what is recorded. It has no times, so that the same questions give the same
/// transcript.
/// </summary>
/// <param name="expected">The lines of another play, to compare with.</param>
sealed class Transcript(List<string>? expected)
{
    /// <summary>The number of frames between two looks at the screen.</summary>
    const int Step = 6;

    /// <summary>How lines about recorded questions begin, and where the place begins in lines about what is seen.</summary>
    public const string Asked = "was asked ", At = " at ";

    const string Sees = "sees ", CanBeTold = "can be told ";

    readonly List<OnScreen> _shown = [];
    HashSet<string> _seen = [];
    string _answers = "";
    long _next;
    bool _listens;

    public List<string> Lines { get; } = [];

    /// <summary>The first line that the other play doesn't have at that point.</summary>
    public string? Difference { get; private set; }

    /// <summary>The time when something new happened last.</summary>
    public double Latest { get; private set; } = Clock.RealNow;

    public void Look()
    {
        if (!_listens && AudioManager.Instance is { } audio)
        {
            _listens = true;
            audio.AudioQueued += (_, sound) => Add($"hears {Text(sound.AudioToPlay.Select(clip => clip.Live?.Name))}");
        }
        if (Clock.Frame < _next) return;
        _next = Clock.Frame + Step;
        Display.Survey(_shown);
        var seen = _shown.Where(thing => IsOfActivity(thing.Visual) && thing.Place.Common(thing.Seen) is { Width: > 0, Height: > 0 })
            .GroupBy(NameOf).ToDictionary(same => $"{same.Count()} {same.Key}");
        foreach (var (name, things) in seen)
            if (!_seen.Contains(name)) Add($"{Sees}{name}{At}{Text(things.Select(LookOf))}");
        var told = Scenes.FindAll<ScreenReaderElement>().Where(IsOfActivity)
            .Select(thing => $"{CanBeTold}'{thing.Prefix} {thing.Text} {thing.HintText}'").ToHashSet();
        foreach (var line in told)
            if (!_seen.Contains(line)) Add(line);
        _seen = [.. seen.Keys, .. told];
        var answers = Text(Answers.Instance.SkillsScoredTo.Select(skill => $"{skill} {Answers.Instance.TimesQuestionAttempted(skill)}"));
        if (answers != _answers) Add("has answered " + (_answers = answers));
    }

    /// <summary>Adds what leaves for the records.</summary>
    public void End()
    {
        foreach (var (name, value) in SessionData.Instance.ActivitySaveData) Add($"keeps {name}: {value}");
        foreach (var question in TrackingManager.Instance?.Uploaded?.ScoreData ?? [])
            Add($"{Asked}{question.QuestionIdentifier} {question.DataType} {question.QuestionType} {question.SkillName}: "
                + $"{Text(question.Targets)} among {Text(question.Order)}, not {Text(question.Distractors)}; "
                + $"chose {Text(question.Attempts.SelectMany(attempt => attempt.Choice))}");
        if (Lines.Count < expected?.Count) Difference ??= "ends sooner";
    }

    /// <summary>Whether a line tells what is on the screen. Most lines do.</summary>
    public static bool IsOfScreen(string line) =>
        line.StartsWith(Sees, StringComparison.Ordinal) || line.StartsWith(CanBeTold, StringComparison.Ordinal);

    /// <summary>Whether it belongs to the activity, or to a book in it, and not to the program's own screens.</summary>
    static bool IsOfActivity(Component thing) => thing.Object.Scene != Scenes.Lasting;

    static string NameOf(OnScreen thing) => thing.Visual switch
    {
        Label text => $"'{text.Layout.Source}'",
        Sprite { Picture.Live: { } picture } => picture.Name,
        _ => thing.Visual.Object.Name,
    };

    static string LookOf(OnScreen thing) => string.Create(CultureInfo.InvariantCulture,
        $"{thing.Place.Left:0},{thing.Place.Bottom:0},{thing.Place.Width:0}x{thing.Place.Height:0},{thing.Visual.Color}");

    static string Text(IEnumerable<string?> texts) => string.Join('|', texts);

    void Add(string line)
    {
        if (expected != null && expected.ElementAtOrDefault(Lines.Count) != line) Difference ??= line;
        Lines.Add(line);
        Latest = Clock.RealNow;
    }
}
