using NV.Activities.SyllableCount;

namespace NV.Baker.English;

static class SyllableCountScene
{
    /// <summary>The child takes one scoop of ice cream for each syllable that it hears, and learns to hear words in syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity SyllableCount() => Stage.Activity<SyllableCount>("ice-cream-parlor", s =>
    {
        var scoops = Stage.Lights("scoop#place", "scoop#=FF9FB8", 104, under: null, layout: Stage.InARow(560, 184));
        scoops._saysParts = false;
        return Stage.Count(s, scoops, "Tap one scoop for each part.",
            "Clap the word. Tap one scoop for each clap:", es: "Aplaude la palabra. Toca una bola por cada palmada:",
            s.Text(q => q.SkillName), s.Text(q => q.TargetWord), s._gameplayFSM.Int("numberOfSyllables"), new Sketch());
    }, Questionnaire.Of(Words().Select(word => new SyllableCount.SyllableCountData
    {
        SkillName = "Syllables", TargetWord = word.Text, CorrectAnswer = $"{word.Syllables.Length}",
        Syllable1 = word.Syllables[0], Syllable2 = word.Syllables.ElementAtOrDefault(1) ?? "",
        Syllable3 = word.Syllables.ElementAtOrDefault(2) ?? "", Syllable4 = word.Syllables.ElementAtOrDefault(3) ?? "",
    }), each: 8));

    static IEnumerable<PictureWord> Words() =>
        PictureWord.Mix(PictureWord.English.Where(word => word.Syllables.Length <= 3 && word.Grade != "3"), 6,
            word => word.Syllables.Length).Take(36);
}
