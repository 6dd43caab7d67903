using NV.Input;

namespace NV.Activities.WhatsTheStory;

/// <summary>
/// Reads the two sides of a page while the child may already act, and keeps its place when it explains a word in between.
/// </summary>
public class PageVoice : Component
{
    /// <summary>The texts on the page, whose words light up.</summary>
    internal SmartText[] _sides = [];
    internal StateMachine _play = null!;

    (AudioClip? Clip, TextAsset? Cues)[] _page = [];
    int _side;
    (float Time, int Marks)? _place;
    Routine? _reading, _hearing;

    /// <summary>Says the title, while none of its words lights up on the page.</summary>
    public IEnumerator<Wait> SayTitle(string title)
    {
        foreach (var text in _sides) text.Get<CuePointHighlighter>()!._isAside = true;
        return SpokenText.Say(title);
    }

    /// <summary>Reads a page. Whoever asks for a repetition hears it again.</summary>
    public void Begin(AudioClip? left, TextAsset? leftCues, AudioClip? right, TextAsset? rightCues)
    {
        (_page, _place) = ([(left, leftCues), (right, rightCues)], null);
        AudioManager.Instance?.TimeoutAudio = [.. _page.Select(side => side.Clip.Live).OfType<AudioClip>()];
        Read(0, null);
    }

    public IEnumerator<Wait> Explain(AudioClip? clip)
    {
        _hearing?.Stop();
        if (_reading is { IsDone: false } reading && AudioManager.Instance is { } audio)
        {
            _place = CuePointManager.Instance?.PlaceOf(audio.InstructionAndSingleSource);
            reading.Stop();
        }
        return SpokenText.Read((clip, null));
    }

    /// <summary>Reads on where the page was interrupted.</summary>
    public void GoOn()
    {
        if (_place is { } place) Read(_side, place);
        _place = null;
    }

    /// <summary>Raises the event "Heard" once the page has been read to its end: the child is asked about it.</summary>
    public void HearOut()
    {
        _hearing?.Stop();
        _hearing = Start(Hear());

        IEnumerator<Wait> Hear()
        {
            while (_reading is { IsDone: false } || AudioManager.Instance is { InstructionAndSingleSource.IsPlaying: true })
                yield return Wait.Frame;
            _play.Send("Heard");
        }
    }

    void Read(int first, (float Time, int Marks)? from)
    {
        _reading?.Stop();
        _reading = Start(ReadSides());

        IEnumerator<Wait> ReadSides()
        {
            for (_side = first; _side < _page.Length; _side++)
            {
                if (_page[_side] is not ({ } clip, var cues)) continue;
                foreach (var (i, text) in _sides.Index()) text.Get<CuePointHighlighter>()!._isAside = i != _side;
                yield return Start(_side == first && from is { } place ? SpokenText.ReadOn(clip, cues, place)
                    : SpokenText.Read((clip, cues)));
                if (AudioManager.Instance is { Voice.IsOver: false }) yield break; // somebody says something else
            }
        }
    }
}
