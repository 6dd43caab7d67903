using NV.Actions.Audio;

namespace NV.Baker.Tests;

/// <summary>Passages whose phrases can be tapped.</summary>
static class Passages
{
    const string Text = """
        Marta was the goalie, but her eyes were always on the sky. “Look, a stork!” she called while the ball rolled past her feet. Her team groaned.
        Coach Rui did not scold her. Instead, he gave her a notebook. “Write down how each bird moves,” he said. Marta saw that storks glide in wide, lazy circles. She saw that swallows tilt one wing just before they turn.
        On Saturday, a tall striker raced toward the goal. For a second, his left shoulder dipped.
        """;

    /// <summary>Clues to be found among all phrases.</summary>
    [Recipe]
    static ProgramScene Clues()
    {
        var reading = Stage.Reading(448);
        string[] clues = ["rolled past her feet", "her eyes were always on the sky"];
        return Show("Clues", reading, Call(reading.Text, t => t.OfferAll(Text, clues)));
    }

    /// <summary>Every sentence stands on its own ground.</summary>
    [Recipe]
    static ProgramScene Evidence()
    {
        var reading = Stage.Reading(size: 30, lineHeight: 52, marksPhrases: true);
        string[] proof = ["She saw that swallows tilt one wing just before they turn."];
        return Show("Evidence", reading, Call(reading.Text, t => t.OfferSentences(Text, proof)));
    }

    static ProgramScene Show(string name, Reading reading, MachineAction offer)
    {
        var play = new StateMachine("Play");
        var find = Stage.Find(play, reading, "Clues", [offer], [Stage.Say("Why did Marta miss the ball? Find 2 clues.", es: "")]);
        play.States = [.. Stage.Attempts(play, reading.Guide, find, 1, isTest: false), new("Following")];
        return new(name) { Stage.Background("city"), reading.Object, play };
    }
}
