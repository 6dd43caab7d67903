using NV.Activities;

namespace NV.Baker;

public static partial class Stage
{
    /// <summary>Lets the scene find a text to the word of each question, where the questions themselves have none.</summary>
    /// <param name="text">The variable that gets it, before anything is shown.</param>
    public static Exercise Knowing(this Exercise exercise, Var<string> text, Var<string> word, IEnumerable<TableRow> rows, string column)
    {
        var known = new WordTexts { _words = [.. rows.Select(row => row["word"])], _texts = [.. rows.Select(row => row[column])] };
        exercise.Things = [Group("Texts", []), .. exercise.Things];
        exercise.Things[0].Add(known);
        exercise.Show = [Call(known, k => k.Of(word), text), .. exercise.Show];
        return exercise;
    }
}
