namespace NV.Baker.Tests;

static class ReadAloud
{
    /// <summary>
    /// The mascot asks the child to listen. Then a passage is read aloud, and its words light up; with captions: <c>./run picture
    /// ReadAloud 5 read.png captions</c>.
    /// </summary>
    [Recipe]
    static ProgramScene English()
    {
        const string text =
            "A goat is on the roof! Papa calls it. The baker waves a broom. But the goat does not budge. It stays right there and chews a flower.";
        return Build("ReadAloud", text, Stage.Say(text));
    }

    /// <summary>The same in Spanish: <c>./run picture LeerEnVozAlta 5 leer.png es</c>.</summary>
    [Recipe]
    static ProgramScene Spanish()
    {
        const string text =
            "La jirafa tiene una lengua larguísima. ¡Mide casi medio metro! Con ella alcanza las hojas más altas. El árbol tiene espinas, pero la jirafa las esquiva.";
        return Build("LeerEnVozAlta", text, Stage.Di(text));
    }

    static ProgramScene Build(string name, string text, AudioClip voice)
    {
        var passage = Stage.Passage(text, 42, 780);
        var reader = Stage.Reader(passage, voice);
        var play = new StateMachine("Play")
        {
            States =
            [
                new("Ask") { Stage.Say("Listen and read along.", es: "Escucha y lee conmigo."), Then("Read") },
                new("Read") { Call(reader, r => r.PlayAudio()) },
            ],
        };
        return new(name)
        {
            Stage.Background("meadow"), Stage.Asks(), Stage.Card(880, 370, 36, passage.Object.Beside(0, -14)).At(640, 354),
            reader.Object.At(1040, 530), play,
        };
    }
}
