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
    /// <summary>Seconds that it waits, also if it has been told, and once nothing is asked any more.</summary>
    const float Longest = 25, Shortest = 8, AtOnce = 0.3f;

    const string Beginning = "the beginning";

    readonly PlayedStudent _student;
    readonly HashSet<string> _known = [], _read = [];
    string _done = "", _question = "";
    List<string> _heard = [];
    double _since;

    /// <summary>What it has touched last.</summary>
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

    /// <summary>Each with a picture of the moment.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>Called before each frame.</summary>
    public void Look()
    {
        var player = PlayedStudent.Player;
        var isPlaying = _student is { Answered: null, IsThere: true };
        (player.Options.TakesItsTime, player.Options.ThinkingTime) = (isPlaying, !isPlaying ? AtOnce : _isTold ? Shortest : Longest);
        _isTold |= Scenes.FindAll<HelpingHand>().Exists(hand => hand._look.IsActive);
    }

    void Begin(string done) => (_done, _since, _isTold, _heard) = (done, Clock.RealNow, false, []);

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
        var (name, question) = (NameOf(move.Thing), TrackingManager.Instance?.QuestionIdentifier ?? "");
        if (!AutomationManager.IsSeen(move) && !IsStillRead(move.Thing))
            Note("out of sight", $"'{name}' is out of sight after '{_done}'");
        else if (!_isTold && Clock.RealNow - _since >= Longest && !Knows(move, question) && !Glows(move.Thing))
            Note("silence", $"nobody says how to go on to '{name}' after '{_done}', only '{string.Join("', '", _heard)}'");
        Begin(name);
        (_question, _last) = (question, move.Thing);
        _read.UnionWith(Scenes.FindAll<LinkedPassage>().Select(TextOf));
    }

    /// <summary>It is searched for in a text that is new, and has to be read first.</summary>
    bool IsStillRead(SceneObject thing) => CorrectAnswer.IsRight(thing) && thing.GetAbove<LinkedPassage>() is { } passage
        && !_read.Contains(TextOf(passage));

    static string TextOf(LinkedPassage passage) => passage.Get<Label>()!.Layout.Text;

    static int Dataset => SessionData.Instance.DataSetNum;

    /// <summary>
    /// It types on, does the same once more, reads a new question, or has played the activity before: then nobody has to say anything.
    /// </summary>
    bool Knows(HandMove move, string question) => move.Text != "" || move.Thing == _last
        || (_done == Beginning ? SessionData.Instance.TimesThrough > 0 : question != _question);

    /// <summary>It glows, or the check does: only the student knows whether its answer is as it should be.</summary>
    static bool Glows(SceneObject thing) => thing.Get<PulseScale>() is { IsOn: true }
        || NavBarManager.Instance is { nextButton.IsOn: true };

    static string NameOf(SceneObject thing)
    {
        const int Most = 60;
        return thing.GetAllBelow<Label>().Select(label => label.Layout.Text).FirstOrDefault(text => text.Any(char.IsLetter)) is { } text
            && text.Length < Most ? text : thing.Name;
    }

    /// <summary>Once for each step of a machine.</summary>
    void Note(string kind, string fault)
    {
        if (!_known.Add($"{Dataset} {kind} {string.Join(", ", Machines.Running.Select(machine => machine.ActiveStateName))}")) return;
        Directory.CreateDirectory(TextCheck.Pictures);
        var file = Path.Combine(TextCheck.Pictures, $"{Scenes.Active.Name}-{Dataset}-{Screen.Width}-waits-{Faults.Count + 1}.png");
        SteppedApplication.SavePicture(file);
        Faults.Add($"dataset {Dataset}: {fault}  [{Path.GetFileName(file)}]");
    }
}
