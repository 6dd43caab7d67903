using NV.Services;

namespace NV.Player;

/// <summary>
/// Plays activities with one field of their questions changed, written otherwise, and with a gap in it, and prints a row for each field:
/// whether it does anything, whether its texts depend on the program that they were written with, and what comes of the gap.
/// </summary>
static class FieldsCommand
{
    /// <param name="names">Of activities, or of single fields in them: "FindTheWord:PageNumber".</param>
    public static int Run(string[] names)
    {
        var wanted = names.Select(name => name.Split(':', 2)).ToLookup(name => name[0], name => name.ElementAtOrDefault(1),
            StringComparer.OrdinalIgnoreCase);
        Console.WriteLine("activity\tfield\tchanged everywhere\twritten otherwise\tleft out once\tempty once");
        SteppedApplication.ForEach(PlayCommand.Choose([.. wanted.Select(activity => activity.Key)]), activity =>
        {
            var only = wanted[activity.Activity].OfType<string>().ToList();
            var plays = new ChangedPlays(activity);
            foreach (var (asset, text) in plays.Texts.ToList()) // other datasets may have further texts
            {
                var fields = new QuestionFields(text);
                foreach (var (field, holdsRecords) in fields.All)
                {
                    var name = asset == ChangedPlays.Questions ? field : $"{asset}: {field}";
                    if (only.Count > 0 && !only.Contains(name)) continue;
                    string[] row = [activity.Activity, name, holdsRecords ? "holds records" : plays.Effect(text, fields.Changed(field)),
                        plays.FirstDifference(text, fields.Respelled(field)), plays.Differences(text, fields.LeftOut(field)),
                        plays.Differences(text, fields.Emptied(field))];
                    Console.WriteLine(string.Join('\t', row).ReplaceLineEndings(" "));
                }
            }
        });
        return 0;
    }
}
