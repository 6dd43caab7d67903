using NV.Activities.WordPartsPractice;
using NV.Baker.Spanish;

namespace NV.Baker.English;

static class WordPartsPracticeScene
{
    /// <summary>
    /// The child lets the bear lift the strong part of a word, takes the word to the bear for its kind, and learns where words are
    /// stressed.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity WordPartsPractice() => Stage.Activity<WordPartsPractice>("lumber-camp", s => StressedSyllables.Play(s,
        taught: Language.English, others: "other",
        kinds:
        [
            new("first", Label: "first", Title: (En: "First part", Es: "Primera parte"),
                Rule: (En: "The first part is the strongest.", Es: "La primera parte es la más fuerte.")),
            new("second", Label: "second", Title: (En: "Second part", Es: "Segunda parte"),
                Rule: (En: "The second part is the strongest.", Es: "La segunda parte es la más fuerte.")),
            new("last", Label: "last", Title: (En: "Last part", Es: "Última parte"),
                Rule: (En: "The last part is the strongest.", Es: "La última parte es la más fuerte.")),
        ],
        which: (Question: "Which part is the strongest?", Say: "Listen. Tap the bear with the strongest part of",
            Es: "Escucha. Toca el oso con la parte más fuerte de"),
        where: (Question: "Which bear takes this word?", Say: "Which bear takes this word?", Es: "¿Qué oso se lleva esta palabra?"),
        task: (En: "Find the strongest part, and then the word’s bear.", Es: "Busca la parte más fuerte y luego el oso de la palabra.")),
        StressedSyllables.Words<WordPartsPractice.WordPartsPracticeQuestionData>("Stressed syllables",
            ["first", "second", "last", "other"],
        [
            ("first", [("ti-ger", 1), ("car-rot", 1), ("el-e-phant", 1), ("gi-raffe", 2), ("po-ta-to", 2)]),
            ("second", [("ba-nan-a", 2), ("vol-ca-no", 2), ("to-ma-to", 2), ("jel-ly-fish", 1), ("kan-ga-roo", 3)]),
            ("last", [("gi-raffe", 2), ("kan-ga-roo", 3), ("bal-loon", 2), ("win-dow", 1), ("com-put-er", 2)]),
        ]));
}
