using NV.Activities.CuentaSilabas;

namespace NV.Baker.Spanish;

static class CuentaSilabasScene
{
    /// <summary>The child throws one ball to a seal for each syllable that it hears, and learns to hear words in syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity CuentaSilabas() => Stage.Activity<CuentaSilabas>(skills: "Contar sílabas", play: s =>
    {
        var picture = new Sketch();
        var balls = Boards.Lights(["ball#place"], ["ball", "ball-leaf", "ball-sun", "ball-grape"], 132,
            Layouts.Spots((243, 548), (375, 361), (640, 286), (905, 361), (1037, 548)), written: "ball#!band");
        balls._claps = picture.Thing("seal", right: Claps).Object.Get<Animator>();
        var syllables = s._gameplayFSM.Declare<string[]>("Syllables", []);
        return Stage.Count(Rounds.OverAll(s), balls, "Toca una pelota por cada sílaba.", "Tap one ball for each syllable of the word:",
            es: "Toca una pelota por cada sílaba de la palabra:", "Contar sílabas", s.Text(q => q.TargetWord),
            s.Text(q => q.OfLightedButtonsToDisplay), picture,
            new Gather(syllables, s.Text(q => q.SyllableSound1Text), s.Text(q => q.SyllableSound2Text), s.Text(q => q.SyllableSound3Text),
                s.Text(q => q.SyllableSound4Text), s.Text(q => q.SyllableSound5Text)),
            Call(balls, b => b.Expect(syllables)));
    }, questions: Questions());

    /// <summary>Lets the seal spread its flippers once more.</summary>
    static IEnumerable<ClipKeys> Claps(Moving seal) =>
    [
        new PictureKeys(seal.Look.Get<Sprite>()!, (0, "seal"), (0.15f, "seal-happy")),
        new ScaleKeys(seal.Stand, (0, Vector3.One), (0.15f, new Vector3(1.03f, 0.94f, 1)), (0.3f, Vector3.One)),
    ];

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Mix(PictureWord.Spanish
        .Where(word => word.HasOneForm && word.MayBeParted && word.Syllables.Length <= 4 && word.Grade != "3"), 6,
            word => word.Syllables.Length).Take(36).Select(word => new CuentaSilabas.CuentaSilabasQuestionData
        {
            TargetWord = word.Text, OfLightedButtonsToDisplay = $"{word.Syllables.Length}", SyllableSound1Text = word.Syllables[0],
            SyllableSound2Text = word.Syllables.ElementAtOrDefault(1) ?? "", SyllableSound3Text = word.Syllables.ElementAtOrDefault(2)
                ?? "",
            SyllableSound4Text = word.Syllables.ElementAtOrDefault(3) ?? "",
        }), each: 8).InParts();
}
