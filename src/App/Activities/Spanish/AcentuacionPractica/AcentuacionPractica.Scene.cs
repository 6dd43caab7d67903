using NV.Activities.AcentuacionPractica;

namespace NV.Baker.Spanish;

static class AcentuacionPracticaScene
{
    /// <summary>
    /// The child lets the bear lift the strong syllable of a word, takes the word to the bear for its kind, and learns where words are
    /// stressed.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity AcentuacionPractica() => Stage.Activity<AcentuacionPractica>("snow", s => StressedSyllables.Play(s,
        taught: Language.Spanish, others: "otras",
        kinds:
        [
            new("agudas", Label: "agudas", Title: (En: "Agudas", Es: "Agudas"),
                Rule: (En: "The last syllable is the strongest.", Es: "En las agudas, la última sílaba es la más fuerte.")),
            new("graves", Label: "graves", Title: (En: "Graves", Es: "Graves"),
                Rule: (En: "The second-to-last syllable is the strongest.", Es: "En las graves, la penúltima sílaba es la más fuerte.")),
            new("esdrujulas", Label: "esdrújulas", Title: (En: "Esdrújulas", Es: "Esdrújulas"),
                Rule: (En: "The third-to-last syllable is the strongest.",
                    Es: "En las esdrújulas, la antepenúltima sílaba es la más fuerte.")),
            new("sobreesdrujulas", Label: "sobreesdrújulas", Title: (En: "Sobreesdrújulas", Es: "Sobreesdrújulas"),
                Rule: (En: "The strongest syllable comes before the last three.", Es: "La sílaba más fuerte va antes de las tres últimas.")),
        ],
        which: (Question: "¿Qué sílaba es la más fuerte?", Say: "Listen. Tap the bear with the strongest syllable of",
            Es: "Escucha. Toca el oso con la sílaba más fuerte de"),
        where: (Question: "¿Qué oso se lleva esta palabra?", Say: "Which bear takes this word?", Es: "¿Qué oso se lleva esta palabra?"),
        task: (En: "Find the strongest syllable, and then the word’s bear.", Es: "Busca la sílaba más fuerte y luego el oso de la palabra.")),
        Questions());

    static Questionnaire Questions()
    {
        var words = PictureWord.Spanish
            .Where(word => word.HasOneForm && word.Grade is "K" or "1" or "2" && word.Syllables.Length is 2 or 3 or 4)
            .InChanceOrder("tambor").ToLookup(word => word.Stress);
        return StressedSyllables.Words<AcentuacionPractica.AcentuacionPracticaQuestionData>("Sílaba tónica",
            ["agudas", "graves", "esdrújulas", "otras"],
            new[] { ("graves", "llana"), ("agudas", "aguda"), ("esdrújulas", "esdrújula") }.Select((kind, i) => (kind.Item1,
                words[kind.Item2].Take(3).Concat(words.Where(group => group.Key != kind.Item2).Select(group => group.ElementAt(i + 3))
                    .Take(2))
                    .Select(word => (string.Join('-', word.Syllables), StrongOf(word))).ToArray())));
    }

    static int StrongOf(PictureWord word) => word.Syllables.Length - word.Stress switch { "aguda" => 0, "llana" => 1, _ => 2 };
}
