using NV.Activities.CuentaSilabas;

namespace NV.Baker.Spanish;

static class CuentaSilabasScene
{
    /// <summary>The child throws one ball to a seal for each syllable that it hears, and learns to hear words in syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CuentaSilabas() => Stage.Activity<CuentaSilabas>("pool", skills: "Contar sílabas", play: s =>
        Stage.Count(Rounds.OverAll(s), Stage.Lights("ball#place", "ball", 132, under: null,
            layout: Stage.Spots((243, 548), (375, 361), (640, 286), (905, 361), (1037, 548))), "Toca una pelota por cada sílaba.",
            "Tap one ball for each syllable of the word:", es: "Toca una pelota por cada sílaba de la palabra:",
            "Contar sílabas", s.Text(q => q.TargetWord), s.Text(q => q.OfLightedButtonsToDisplay), new Sketch()),
        questions: Questionnaire.Of(PictureWord.Mix(PictureWord.Spanish.Where(word => word.Syllables.Length <= 4 && word.Grade != "3"), 6,
            word => word.Syllables.Length).Take(36).Select(word => new CuentaSilabas.CuentaSilabasQuestionData
        {
            TargetWord = word.Text, OfLightedButtonsToDisplay = $"{word.Syllables.Length}", SyllableSound1Text = word.Syllables[0],
            SyllableSound2Text = word.Syllables.ElementAtOrDefault(1) ?? "", SyllableSound3Text = word.Syllables.ElementAtOrDefault(2)
                ?? "",
            SyllableSound4Text = word.Syllables.ElementAtOrDefault(3) ?? "",
        }), each: 8).InParts());
}
