using NV.Activities;

namespace NV.Baker;

public static partial class Stage
{
    /// <summary>Lets the scene find a text to the word of each question, where the questions themselves have none.</summary>
    /// <param name="text">The variable that gets it, before anything is shown.</param>
    public static Exercise Knowing(this Exercise exercise, Var<string> text, Var<string> word,
        IEnumerable<(string Word, string Text)> known)
    {
        var texts = new WordTexts { _words = [.. known.Select(entry => entry.Word)], _texts = [.. known.Select(entry => entry.Text)] };
        exercise.Things = [Group("Texts", []), .. exercise.Things];
        exercise.Things[0].Add(texts);
        exercise.Show = [Call(texts, t => t.Of(word), text), .. exercise.Show];
        return exercise;
    }
}
