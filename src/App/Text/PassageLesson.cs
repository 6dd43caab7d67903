using NV.Activities;

namespace NV.Common;

/// <summary>Explains something on the paper of a passage: line after line is written, and said by whoever asks the questions.</summary>
public class PassageLesson : Component
{
    const float Pause = 1.2f;

    internal PassageHeading _heading = null!;
    internal LinkedPassage _passage = null!;
    internal Mascot _guide = null!;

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

    static string StandOut(string line, string part)
    {
        var text = new TaggedText(line);
        return text.Wrap(text.Text.FindPhrases([part]).Select(found => found.Place), "<b><color=#15713F>", "</color></b>");
    }
}
