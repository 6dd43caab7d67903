using NV.Activities;
using NV.Input;

namespace NV.Common;

/// <summary>Explains something on the paper of a passage: line after line is written, and said by whoever asks the questions.</summary>
public class PassageLesson : Component
{
    const float Pause = 1.2f;

    static readonly Color _tappable = "#E4ECFD";

    internal PassageHeading _heading = null!;
    internal LinkedPassage _passage = null!;
    internal Mascot _guide = null!;

    string[] _lines = [], _told = [];
    Routine? _telling;

    /// <summary>The colour behind the phrases that come afterwards.</summary>
    Color _ground;

    /// <param name="parts">What stands out in each line, if anything.</param>
    public IEnumerator<Wait> Tell(string title, string[] lines, string[] parts)
    {
        _passage.Show("");
        yield return _heading.Start(_heading.Ask(title));
        if (title != "") yield return _guide.Start(_guide.Say(title));
        foreach (var (i, line) in lines.Index())
        {
            if (line == "") continue;
            yield return _passage.Start(_passage.Write(StandOut(line, parts.ElementAtOrDefault(i) ?? "")));
            yield return _guide.Start(_guide.Say(line));
        }
        yield return Wait.Seconds(Pause);
    }

    /// <summary>Shows lines to be tapped, each of which has something to tell.</summary>
    public void Offer(string text, string[] lines, string[] told)
    {
        (_lines, _told) = (lines, told);
        (_ground, _passage.Ground) = (_passage.Ground, _tappable);
        _passage.Offer(string.Join('\n', [.. text == "" ? (string[])[] : [text], .. lines]), lines, []);
    }

    /// <summary>Reads a line that was tapped, and what it tells. The student may tap the next one meanwhile.</summary>
    public void TellOf(SceneObject? tapped)
    {
        if (tapped.Live is not { } line) return;
        _telling?.Stop();
        _passage.ShowExample(line.Name, "");
        _passage._found.Live?.Take(line.Name.Split(": ")[^1], line.Position); // without what kind of line it is
        _telling = Start(Read(line.Name, _passage.PlaceOf(line), _told[Array.IndexOf(_lines, line.Name)]));
    }

    /// <summary>Writes and says what follows from all lines.</summary>
    public IEnumerator<Wait> Conclude(string result)
    {
        while (_telling is { IsDone: false }) yield return Wait.Frame;
        yield return _passage.Start(_passage.Write(StandOut(result, result)));
        yield return _guide.Start(_guide.Say(result));
        yield return Wait.Seconds(Pause);
        _passage.Ground = _ground;
    }

    IEnumerator<Wait> Read(string line, int place, string told)
    {
        yield return _passage.Start(_passage.Write(told));
        var words = _passage.Get<CuePointHighlighter>()!;
        var below = words.StartIndex;
        words.StartIndex = place;
        yield return _guide.Start(_guide.Say(line));
        words.StartIndex = below;
        yield return _guide.Start(_guide.Say(told));
        _passage.RevealNext(); // what was written below may have pushed it out of sight
    }

    static string StandOut(string line, string part)
    {
        var text = new TaggedText(line);
        return text.Wrap(text.Text.FindPhrases([part]).Select(found => found.Place), PhraseTags.Green, PhraseTags.GreenEnd);
    }
}
