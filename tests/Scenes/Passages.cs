namespace NV.Baker.Tests;

/// <summary>Passages whose phrases can be tapped.</summary>
static class Passages
{
    const string Text = """
        Marta was the goalie, but her eyes were always on the sky. “Look, a stork!” she called while the ball rolled past her feet. Her team groaned.
        Coach Rui did not scold her. Instead, he gave her a notebook. “Write down how each bird moves,” he said. Marta saw that storks glide in wide, lazy circles. She saw that swallows tilt one wing just before they turn.
        On Saturday, a tall striker raced toward the goal. For a second, his left shoulder dipped.
        """;

    /// <summary>Clues to be found among all phrases; each lands on a tile.</summary>
    [Recipe]
    static ProgramScene Clues()
    {
        string[] clues = ["rolled past her feet", "her eyes were always on the sky"];
        var reading = Passage.Reading(finds: Passage.Finds("magnifier-large"));
        return Show("Clues", reading, Call(reading.Text, t => t.OfferAll(Text, clues)));
    }

    /// <summary>Every sentence stands on its own ground.</summary>
    [Recipe]
    static ProgramScene Evidence()
    {
        string[] proof = ["She saw that swallows tilt one wing just before they turn."];
        var reading = Passage.Reading(size: 30, lineHeight: 52, marksPhrases: true);
        return Show("Evidence", reading, Call(reading.Text, t => t.OfferSentences(Text, proof)));
    }

    static ProgramScene Show(string name, Reading reading, MachineAction offer)
    {
        var play = new StateMachine("Play");
        var find = Passage.Find(play, reading, "Clues", "Why did Marta miss the ball?", es: "¿Por qué no atrapó Marta la pelota?", offer);
        play.States = [.. States.Attempts(play, reading.Guide, find, 1, isTest: false), new("Following")];
        return new(name) { Art.Background("city"), Stage.Group("Page", reading.Things), play };
    }
}
