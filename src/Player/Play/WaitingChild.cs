using NV.Activities;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Player;

/// <summary>
/// A child who does one thing, and then waits to be told how to go on. It notes where nobody tells it, and what it would have to look for.
/// </summary>
sealed class WaitingChild
{
    /// <summary>
    /// Seconds without a voice for which it waits: until somebody would have had to say how to go on, and otherwise.
    /// </summary>
    const double Longest = 25, Shortest = 8;

    /// <summary>How many seconds it thinks before it acts then, and if nobody told it to go on.</summary>
    const float AtOnce = 0.3f, Never = 1000;

    const string Beginning = "the beginning";

    readonly PlayedStudent _student;
    readonly HashSet<string> _known = [], _read = [];
    string _done = "", _question = "", _asked = "";
    List<string> _heard = [];
    double _waited;

    /// <summary>The thing that it has touched last.</summary>
    SceneObject? _last;
    bool _isTold;

    public WaitingChild(PlayedStudent student)
    {
        _student = student;
        PlayedStudent.Player.Reaching = Reach;
        PlayedStudent.Hub.OnSceneChange += (_, _) => Begin(Beginning);
        AudioManager.Instance!.AudioQueued += (_, sound) =>
        {
            if (sound.AudioChannel is AudioChannel.Instruction or AudioChannel.SingleSound) Hear(sound.AudioToPlay.OfType<AudioClip>());
        };
    }

    /// <summary>What nobody said, each with a picture of the moment.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>Lets the student wait or act. Called before each frame.</summary>
    public void Look()
    {
        var player = PlayedStudent.Player;
        var isPlaying = _student is { Answered: null, IsThere: true };
        if (Question != _asked) (_asked, _waited) = (Question, 0);
        if (!AudioManager.IsListenedTo) _waited += Clock.RealDelta;
        var isNew = _done != Beginning && Question != _question;
        (player.Options.TakesItsTime, player.Options.InitialChoiceMode) = (isPlaying, AutomationManager.Mode.CorrectOnly);
        player.Options.ThinkingTime = !isPlaying || _waited >= (_isTold || isNew ? Shortest : Longest) ? AtOnce : Never;
        _isTold |= Scenes.FindAll<HelpingHand>().Exists(hand => hand._look.IsActive);
    }

    void Begin(string done) => (_done, _waited, _isTold, _heard) = (done, 0, false, []);

    void Hear(IEnumerable<AudioClip> clips)
    {
        foreach (var clip in clips)
        {
            var said = SubtitleManager.CaptionOf(clip) is not "" and var caption ? caption : clip.Name;
            _heard.Add(said);
            _isTold |= !said.Says(_done) && !clip.Name.Says(_done); // the name of what it has tapped
        }
    }

    void Reach(HandMove move)
    {
        if (_student is not { Answered: null, IsThere: true }) return;
        var (name, texts) = (NameOf(move.Thing), Scenes.FindAll<LongText>().Select(BeginningOf).ToList());
        var isReading = !texts.TrueForAll(_read.Contains);
        if (!AutomationManager.IsSeen(move) && move.Thing.Get<Phrase>() == null)
            Note("out of sight", $"'{name}' is out of sight after '{_done}'");
        else if (!_isTold && _waited >= Longest && !isReading && !Knows(move) && !Glows(move.Thing))
            Note("silence", $"nobody says how to go on to '{name}' after '{_done}', only '{string.Join("', '", _heard)}'");
        Begin(name);
        (_question, _last) = (Question, move.Thing);
        _read.UnionWith(texts);
    }

    /// <summary>The first words of a text. A new one is read first, and nobody has to say anything meanwhile.</summary>
    static string BeginningOf(LongText text)
    {
        const int Enough = 30;
        var words = text.Object.GetAllBelow<Label>().Select(label => label.Layout.Text).MaxBy(words => words.Length) ?? "";
        return words[..Math.Min(Enough, words.Length)];
    }

    static string Question => TrackingManager.Instance?.QuestionIdentifier ?? "";

    static int Dataset => SessionData.Instance.DataSetNum;

    /// <summary>
    /// Whether the child knows how to go on: it types on, does the same once more, reads a new question, or has played the activity before.
    /// Then nobody has to say anything.
    /// </summary>
    bool Knows(HandMove move) => move.Text != "" || move.Thing == _last
        || (_done == Beginning ? SessionData.Instance.TimesThrough > 0 : Question != _question);

    /// <summary>Whether a thing glows, or the check does: only the student knows whether its answer is as it should be.</summary>
    static bool Glows(SceneObject thing) => thing.Get<PulseScale>() is { IsOn: true }
        || NavBarManager.Instance is { nextButton.IsOn: true };

    static string NameOf(SceneObject thing)
    {
        const int Most = 60;
        return thing.GetAllBelow<Label>().Select(label => label.Layout.Text).FirstOrDefault(text => text.Any(char.IsLetter)) is { } text
            && text.Length < Most ? text : thing.Name;
    }

    /// <summary>Notes a fault, once for each step of a machine.</summary>
    void Note(string kind, string fault)
    {
        if (!_known.Add($"{Dataset} {kind} {string.Join(", ", Machines.Running.Select(machine => machine.ActiveStateName))}")) return;
        Directory.CreateDirectory(TextCheck.Pictures);
        var file = Path.Combine(TextCheck.Pictures, $"{Scenes.Active.Name}-{Dataset}-{Screen.Width}-waits-{Faults.Count + 1}.png");
        SteppedApplication.SavePicture(file);
        Faults.Add($"dataset {Dataset}: {fault}  [{Path.GetFileName(file)}]");
    }
}
