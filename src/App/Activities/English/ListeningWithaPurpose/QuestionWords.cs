using NV.Input;

namespace NV.Activities;

/// <summary>A question in its words, on a thing each.</summary>
public class QuestionWords : Component
{
    internal ChoiceBoard _board = null!;

    /// <summary>Writes the words in their order, and marks those that matter.</summary>
    public void Write(string question, string word, string[] important)
    {
        string[] words = [.. TextLayout.WordPattern.Matches(question).Select(found => found.Value)],
            wanted = [.. important.Append(word).SelectMany(text => TextLayout.WordPattern.Matches(text)).Select(found => found.Value)];
        foreach (var (i, thing) in _board.MakeRoom(words.Length).Index())
        {
            var text = words.ElementAtOrDefault(i) ?? "";
            thing.GetBelow<SmartText>(withInactive: true)!.SetText(text, true);
            CorrectAnswer.Mark(thing, text != "" && text.IsAmong(wanted));
        }
    }
}
