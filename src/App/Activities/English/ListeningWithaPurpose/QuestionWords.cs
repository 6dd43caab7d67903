using NV.Input;

namespace NV.Activities;

/// <summary>A question in its words, on a thing each.</summary>
public class QuestionWords : Component
{
    internal SceneObject[] _things = [];

    /// <summary>Writes them in their order, and marks those that matter.</summary>
    public void Write(string question, string word, string[] important)
    {
        var words = question.TrimEnd('?').Split(' ');
        foreach (var (i, thing) in _things.Index())
        {
            var text = words.ElementAtOrDefault(i) ?? "";
            thing.GetBelow<SmartText>(withInactive: true)!.SetText(text, true);
            CorrectAnswer.Mark(thing, text != "" && (text == word || important.Contains(text)));
        }
    }

    /// <summary>The number of the first task of a question: only one question has to be looked at word by word.</summary>
    public int FirstTask(int question, int looked) => question == looked ? 0 : 1;
}
