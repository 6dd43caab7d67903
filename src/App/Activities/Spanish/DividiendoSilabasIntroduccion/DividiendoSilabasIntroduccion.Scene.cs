using NV.Activities.DividiendoSilabasIntroduccion;

namespace NV.Baker.Spanish;

static class DividiendoSilabasIntroduccionScene
{
    /// <summary>The child knocks a word syllable by syllable off a rock that keeps a crab from going on: it learns what syllables are.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity DividiendoSilabasIntroduccion() => Stage.Activity<DividiendoSilabasIntroduccion>("basalt-coast",
        s => RockBreaking.BreakTheRock(s, "rock", "crab", "Syllables", most: 3, "Toca la roca.", "Tap the rock, and hear each syllable of",
            "Toca la roca y escucha cada sílaba de"), Questions());

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word is { Grade: "K" or "1", Syllables.Length: 2 or 3 }).InChanceOrder("roca").Take(12)
        .OrderBy(word => word.Syllables.Length).Select(word => new DividiendoSilabasIntroduccion.DividiendoSilabasIntroduccionQuestionData
        {
            TargetWord = word.Text, NumberOfSyllables = $"{word.Syllables.Length}", Syllable1 = word.Syllables[0],
            Syllable2 = word.Syllables[1], Syllable3 = word.Syllables.ElementAtOrDefault(2) ?? "",
        }), each: 4);
}
