using NVEAutomation;

namespace NV.Player;

/// <summary>For whoever writes questions: shows those of an activity, and what it makes of others.</summary>
static class QuestionsCommand
{
    public static int Show(string activity)
    {
        var texts = new ChangedPlays(PlayCommand.Choose([activity])[0]).Texts;
        foreach (var (name, text) in texts)
            Console.WriteLine(texts.Count == 1 ? text : $"{name}:\n{text}");
        return 0;
    }

    /// <param name="file">Has the same form as the activity's own questions.</param>
    public static int Play(string activity, string file, string dataset = "1")
    {
        if (!int.TryParse(dataset, out var number)) throw new CommandException($"'{dataset}' is no number of a dataset.");
        if (!File.Exists(file)) throw new CommandException($"There is no file '{file}'.");
        var plays = new ChangedPlays(PlayCommand.Choose([activity])[0]);
        foreach (var mode in new[] { AutomationManager.Mode.CorrectOnly, AutomationManager.Mode.IncorrectOnly })
        {
            Console.WriteLine(mode == AutomationManager.Mode.CorrectOnly ? "ANSWERED RIGHT" : "ANSWERED WRONG");
            foreach (var line in plays.With(File.ReadAllText(file), number, mode)) Console.WriteLine("  " + line.ReplaceLineEndings(" "));
        }
        return 0;
    }
}
