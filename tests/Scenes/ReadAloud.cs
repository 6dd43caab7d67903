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
        return Build("ReadAloud", text, Voice.Say(text));
    }

    /// <summary>A Spanish passage is read aloud: <c>./run picture LeerEnVozAlta 5 leer.png es</c>.</summary>
    [Recipe]
    static ProgramScene Spanish()
    {
        const string text =
            "La jirafa tiene una lengua larguísima. ¡Mide casi medio metro! Con ella alcanza las hojas más altas. El árbol tiene espinas, pero la jirafa las esquiva.";
        return Build("LeerEnVozAlta", text, Voice.Di(text));
    }

    static ProgramScene Build(string name, string text, AudioClip voice)
    {
        var passage = Texts.Passage(text, 42, 780);
        var reader = Voice.Reader(passage, voice);
        var play = new StateMachine("Play")
        {
            States =
            [
                new("Ask") { Voice.Say("Listen and read along.", es: "Escucha y lee conmigo."), Then("Read") },
                new("Read") { Call(reader, r => r.PlayAudio()) },
            ],
        };
        return new(name)
        {
            Art.Background("meadow"), Paper.Asks(), Paper.Card(880, 370, 36, passage.Object.Beside(0, -14)).At(640, 354),
            reader.Object.At(1040, 530), play,
        };
    }
}
