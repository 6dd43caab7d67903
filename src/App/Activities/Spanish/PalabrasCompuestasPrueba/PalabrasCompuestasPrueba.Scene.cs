namespace NV.Baker.Spanish;

static class PalabrasCompuestasPruebaScene
{
    const string Skill = "Palabras compuestas";

    /// <summary>The words: four for each dataset, all with a picture, of which no two halves make another word.</summary>
    static readonly string[] _sets =
    [
        "gira/sol rompe/cabezas salta/montes alta/voz", "salva/vidas rasca/cielos video/juego quita/sol",
        "para/caídas media/noche auto/pista mapa/mundi",
    ];

    /// <summary>
    /// A test: the student tapes two halves of a word together in an album, and chooses the photograph that belongs to it.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasCompuestasPrueba() => Stage.Activity<PalabrasCompuestasPrueba>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> first = s.Text(q => q.FirstWordPart), second = s.Text(q => q.SecondWordPart), word = s.Text(q => q.TargetWord);
        Var<string[]> seconds = play.Declare<string[]>("SecondWordParts", []), wholes = play.Declare<string[]>("TargetWords", []);
        Sketch picture = new(), photo = new("photo");
        var cards = picture.Answers("answer").GoTo(picture.PlaceFor("place"));
        var tapes = cards.Ask(s, picture.Mascot.Asks("Forma una palabra."), "Which card makes a longer word with",
            es: "¿Qué tarjeta forma una palabra más larga con", s.Text(q => q.Skill1), first, second, seconds,
            Call(s, s => s.SecondWordParts, seconds)).AsTest(s).In(picture, picture.Thing("left").Of(first));
        tapes.Name = "Tape";
        var photos = photo.Answers("answer", shows: Shows.Picture);
        var chooses = photos.Ask(s, picture.Mascot.Asks("¿Qué foto es?"), "Which photograph goes with the word",
                es: "¿Qué foto va con la palabra",
                s.Text(q => q.Skill2), word, word, wholes, Call(s, s => s.TargetWords, wholes))
            .AsTest(s).In([.. photo.Layers, picture.Mascot, photo.Thing("left").Of(first), photo.Thing("right").Of(second)]);
        chooses.Name = "Photo";
        return Stage.Play(s, picture.Mascot, tapes, chooses);
    }, Questionnaire.OfDatasets(_sets.Select(set => set.Split(' ').Select(word => word.Split('/')).Select(parts =>
        new PalabrasCompuestasPrueba.PalabrasCompuestasIntroduccionQuestionData
    {
        Skill1 = Skill, Skill2 = Skill, TargetWord = string.Concat(parts), FirstWordPart = parts[0], SecondWordPart = parts[1],
    }).ToArray()))).SharingWords();
}
