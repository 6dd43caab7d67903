using NV.Activities.AcentuacionPractica;

namespace NV.Baker.Spanish;

static class AcentuacionPracticaScene
{
    /// <summary>The child lets the bear lift the strong syllable of a word, and learns where words are stressed.</summary>
    [Recipe("2-3", Trains.Words)]
    static Activity AcentuacionPractica() => Stage.Activity<AcentuacionPractica>("snow", s => StressedSyllables.Play(s,
        "¿Qué sílaba es la más fuerte?", "Listen. Tap the bear with the strongest syllable of",
        "Escucha. Toca el oso con la sílaba más fuerte de"), Questions());

    static Questionnaire Questions()
    {
        var words = PictureWord.Spanish
            .Where(word => word.HasOneForm && word.Grade is "K" or "1" or "2" && word.Syllables.Length is 2 or 3 or 4)
            .InChanceOrder("tambor").ToLookup(word => word.Stress);
        return StressedSyllables.Words<AcentuacionPractica.AcentuacionPracticaQuestionData>("Sílaba tónica",
            new[] { ("graves", "llana"), ("agudas", "aguda"), ("esdrújulas", "esdrújula") }.Select((kind, i) => (kind.Item1,
                words[kind.Item2].Take(3).Concat(words.Where(group => group.Key != kind.Item2).Select(group => group.ElementAt(i + 3))
                    .Take(2))
                    .Select(word => (string.Join('-', word.Syllables), StrongOf(word))).ToArray())));
    }

    static int StrongOf(PictureWord word) => word.Syllables.Length - word.Stress switch { "aguda" => 0, "llana" => 1, _ => 2 };
}
