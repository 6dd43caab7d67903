using NV.Activities.AnotandoPalabrasFrecuentes;
using NV.Activities.NoteThis;
using NV.Baker.English;

namespace NV.Baker.Spanish;

static class AnotandoPalabrasFrecuentesScene
{
    static readonly NoteThisQuestion[] _questions =
    [
        Of("mi", "Esta es _ cama.", "cama"), Of("veo", "Yo _ un gato.", "gato"), Of("un", "Tengo _ perro.", "perro"),
        Of("muy", "El sol es _ grande.", "sol"),
        Of("con", "Juego _ la pelota.", "pelota"), Of("la", "Mira _ luna.", "luna"), Of("está", "El pez _ en el agua.", "pez"),
        Of("hay", "Aquí _ un árbol.", "árbol"),
        Of("para", "La flor es _ mamá.", "flor"), Of("come", "El ratón _ queso.", "queso"), Of("aquí", "El libro está _.", "libro"),
        Of("voy", "Yo _ en autobús.", "autobús"),
    ];

    static readonly string[] _english = ["my", "I see", "a", "very", "with", "the", "is", "there is", "for", "eats", "here", "I go"];

    /// <summary>
    /// The child spells a frequent word with sticky notes, puts it into a sentence and says it. At last it writes all words into a
    /// notebook: it learns to know them at once.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity AnotandoPalabrasFrecuentes() => NoteThisScene.Make<AnotandoPalabrasFrecuentes>("Palabras frecuentes",
        Questionnaire.OfRecords(_questions.Chunk(NoteThisScene.MostWords).Select(set => new NoteThisData { Questions = [.. set] }))
            .With(_questions.Select(question => question.Whole)),
        [.. _questions.Zip(_english, (question, own) => (question.Word, Voice.Say(own)))], spell: "Escribe la palabra.",
        put: "Pon la palabra en su oración.", read: "Ahora di la palabra.", find: "¿Qué palabra oyes?");

    static NoteThisQuestion Of(string word, string sentence, string picture) => NoteThisScene.Of(word, sentence, picture);
}
