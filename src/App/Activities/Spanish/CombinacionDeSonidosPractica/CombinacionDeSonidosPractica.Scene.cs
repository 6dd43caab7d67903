using NV.Activities.CombinacionDeSonidosPractica;

namespace NV.Baker.Spanish;

static class CombinacionDeSonidosPracticaScene
{
    /// <summary>A train brings the sounds of a word, and the child taps its picture: it learns to join sounds.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CombinacionDeSonidosPractica() => Stage.Activity<CombinacionDeSonidosPractica>(
        s => ConvoyScene.Blend(s, new(), mostParts: 5, TrainScene.Train), Questions()).SharingWords();

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Alternate(PictureWord.Spanish
        .Where(word => word is { Grade: "K", IsSpelledAsHeard: true, Sounds.Length: 3 or 4 }).InChanceOrder("tren")).Take(30)
        .Select(word => new CombinacionDeSonidosPractica.QuestionData
        {
            Skillname = "Unir sonidos", TargetWord = word.Text, NumberOfSounds = word.Sounds.Length, Sound1 = word.Sounds[0].Letters,
            Sound2 = word.Sounds[1].Letters, Sound3 = word.Sounds[2].Letters, Sound4 = word.Sounds.ElementAtOrDefault(3).Letters ?? "",
        }), each: 8);
}
