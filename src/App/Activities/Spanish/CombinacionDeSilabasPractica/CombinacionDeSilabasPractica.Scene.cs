using NV.Activities.CombinacionDeSilabasPractica;

namespace NV.Baker.Spanish;

static class CombinacionDeSilabasPracticaScene
{
    static readonly Convoy _boats = new("sailboat", ["word-boat#!sail"], Height: 136, Left: 368, TextSize: 0.25f,
        Motions.Dance, "¿Qué palabra forman los barcos?", "Listen to the boats. Which word is it?",
        "Escucha los barcos. ¿Qué palabra es?") { TextBelow = 0.155f, JoinedLength = 1.5f, StaysJoined = true, Up = (324, 324) };

    /// <summary>Boats bring the syllables of a word, and the child taps its picture: it learns to join syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CombinacionDeSilabasPractica() => Stage.Activity<CombinacionDeSilabasPractica>(
        s => ConvoyScene.Blend(s, new(), mostParts: 3, _boats), Questions()).SharingWords();

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Alternate(PictureWord.Spanish
        .Where(word => word is { Grade: "K" or "1", Syllables.Length: 2 or 3, MayBeParted: true }).InChanceOrder("tren")).Take(36)
        .Select(word => new CombinacionDeSilabasPractica.CombinacionDeSilabasPracticaQuestionData
        {
            SkillName = "Unir sílabas", TargetWord = word.Text, NumberofSyllables = word.Syllables.Length, Syllable1 = word.Syllables[0],
            Syllable2 = word.Syllables[1], Syllable3 = word.Syllables.ElementAtOrDefault(2) ?? "",
        }), each: 8);
}
