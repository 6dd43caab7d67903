using NV.Activities.CombinacionDeSilabasIntroduccion;

namespace NV.Baker.Spanish;

static class CombinacionDeSilabasIntroduccionScene
{
    const string Skill = "Unir sílabas";

    /// <summary>The child taps the cars of a train, hears their syllables one after the other, and learns that they make a word.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CombinacionDeSilabasIntroduccion() => Stage.Activity<CombinacionDeSilabasIntroduccion>("desert",
        s => [TrainScene.Rails(), .. TrainScene.Tap(s, "syllableList", Skill)], Questions(), Skill);

    static Questionnaire Questions()
    {
        var words = PictureWord.Spanish.Where(word => word is { Grade: "K", Syllables.Length: 3 }).InChanceOrder("vagones").Take(12)
            .ToList();
        return Questionnaire.Of(words.Select(word => new CombinacionDeSilabasIntroduccion.CombinacionDeSilabasIntroduccionQuestionData
        {
            Syllable1 = word.Syllables[0], Syllable2 = word.Syllables[1], Syllable3 = word.Syllables[2],
        }), each: 4).With(words.Select(word => word.Text));
    }
}
