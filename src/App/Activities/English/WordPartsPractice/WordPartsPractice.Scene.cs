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
    static Activity WordPartsPractice() => Stage.Activity<WordPartsPractice>("lumber-camp", s => StressedSyllables.Play(s, Language.English,
        "other",
        [
            new("first", "first", ("First part", "Primera parte"),
                ("The first part is the strongest.", "La primera parte es la más fuerte.")),
            new("second", "second", ("Second part", "Segunda parte"), ("The second part is the strongest.",
                "La segunda parte es la más fuerte.")),
            new("last", "last", ("Last part", "Última parte"), ("The last part is the strongest.", "La última parte es la más fuerte.")),
        ],
        ("Which part is the strongest?", "Listen. Tap the bear with the strongest part of",
            "Escucha. Toca el oso con la parte más fuerte de"),
        ("Which bear takes this word?", "Which bear takes this word?", "¿Qué oso se lleva esta palabra?")),
        StressedSyllables.Words<WordPartsPractice.WordPartsPracticeQuestionData>("Stressed syllables",
            ["first", "second", "last", "other"],
        [
            ("first", [("ti-ger", 1), ("car-rot", 1), ("el-e-phant", 1), ("gi-raffe", 2), ("po-ta-to", 2)]),
            ("second", [("ba-nan-a", 2), ("vol-ca-no", 2), ("to-ma-to", 2), ("but-ter-fly", 1), ("kan-ga-roo", 3)]),
            ("last", [("rac-coon", 2), ("kan-ga-roo", 3), ("bal-loon", 2), ("win-dow", 1), ("com-put-er", 2)]),
        ]));
}
