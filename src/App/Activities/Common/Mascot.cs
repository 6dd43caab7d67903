using NV.Animation;
using NV.Network.Cloud.Session;

namespace NV.Activities;

public enum MascotMood { Neutral, Happy, Thinking }

/// <summary>
/// The one who asks the questions. Its mood follows the answers, it blinks now and then, and its mouth moves with its voice.
/// </summary>
public class Mascot : Component
{
    const float JumpHeight = 0.25f;

    internal Sprite _look = null!;

    /// <summary>The faces, one for each mood.</summary>
    internal Picture[] _moods = [];

    /// <summary>Blinks, in the mood whose eyes are open and in their usual place.</summary>
    internal Blink_Controller? _blinking;

    /// <summary>Moves the mouth while it speaks. A glad mascot laughs instead.</summary>
    internal SpriteLipSync? _mouth;

    /// <summary>The others who stand by and show the same mood.</summary>
    internal Mascot[] _friends = [];

    /// <summary>
    /// Things that move when the mascot is happy. Their animation has the state "right" for that, and "waits" for the time before.
    /// </summary>
    internal Animator[] _scenery = [];

    string _told = "";
    Routine? _telling;

    public void Feel(MascotMood mood)
    {
        _look.Picture = _moods[(int)mood];
        _blinking.Live?.IsOn = mood == MascotMood.Neutral;
        _mouth.Live?.Object.IsActive = mood != MascotMood.Happy;
        if (mood == MascotMood.Happy) Object.Jump(JumpHeight);
        if (mood != MascotMood.Thinking)
            foreach (var thing in _scenery) thing.Live?.Play(mood == MascotMood.Happy ? "right" : "waits");
        foreach (var friend in _friends) friend.Live?.Feel(mood);
    }

    /// <summary>Says a text of the dataset, to its end.</summary>
    public IEnumerator<Wait> Say(string text) => SpokenText.Say(text);

    /// <summary>Says several texts of the dataset, one after another.</summary>
    public IEnumerator<Wait> Say(string[] texts)
    {
        foreach (var text in texts) yield return Start(SpokenText.Say(text));
    }

    public IEnumerator<Wait> Say(AudioClip? clip) => SpokenText.Read((clip, null));

    public IEnumerator<Wait> Help(AudioClip? english, AudioClip? spanish) => SpokenText.Help(english, spanish);

    /// <summary>
    /// Says a text that the child may want to hear again. Whoever asks for that meanwhile hears it from its beginning, and this ends with
    /// its end. There is nothing else to be repeated until then.
    /// </summary>
    public IEnumerator<Wait> Tell(string text)
    {
        _told = text;
        NavBarManager.Instance.Live?.ForgetInstruction();
        _telling = Start(Say(text));
        while (!_telling.IsDone) yield return Wait.Frame;
    }

    /// <summary>Keeps a text that the child reads itself, so that it can hear it if it asks.</summary>
    public void Remember(string text) => _told = text;

    public void TellAgain()
    {
        if (_told != "") _telling = Start(SpokenText.Say(_told, atOnce: _telling is { IsDone: false }));
    }

    /// <summary>Says a text that can be skipped by whoever has played the activity before.</summary>
    public IEnumerator<Wait> Introduce(string text)
    {
        var saying = Start(Say(text));
        if (SessionData.Instance.TimesThrough == 0) yield return saying;
    }

    protected override void Started() => _mouth.Live?.SetSourceToIntructionalChannel();
}
