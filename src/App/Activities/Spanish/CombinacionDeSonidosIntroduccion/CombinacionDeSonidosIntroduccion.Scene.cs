using NV.Activities.CombinacionDeSonidosIntroduccion;

namespace NV.Baker.Spanish;

static class CombinacionDeSonidosIntroduccionScene
{
    const string Skill = "Unir sonidos";

    /// <summary>The child taps the cars of a train, hears their sounds one after the other, and learns that they make a word.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CombinacionDeSonidosIntroduccion() => Stage.Activity<CombinacionDeSonidosIntroduccion>("farm",
        s => [TrainScene.Rails(), .. TrainScene.Tap(s, "letterSoundList", Skill, s.Text(q => q.TargetWord))], Questions(), Skill);

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word is { Grade: "K", IsSpelledAsHeard: true, Sounds.Length: 3 }).InChanceOrder("vagones").Take(12)
        .Select(word => new CombinacionDeSonidosIntroduccion.CombinacionDeSonidosIntroduccionQuestionData
        {
            TargetWord = word.Text, NumberOfSounds = "3", Sound1 = word.Sounds[0].Letters, Sound2 = word.Sounds[1].Letters,
            Sound3 = word.Sounds[2].Letters,
        }), each: 4);
}
