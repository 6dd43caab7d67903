using NV.Activities.rebotedesilabas;

namespace NV.Baker.Spanish;

static class ReboteDeSilabasScene
{
    /// <summary>
    /// The child taps the ball with the syllable that a word begins with, and learns how a letter sounds with each vowel.
    /// </summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity ReboteDeSilabas() => Stage.Activity<ReboteDeSilabas>("fruit-bay", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = s.Text(q => q.SkillName), word = play.Text("Word"), syllable = play.Text("Syllable");
        Var<string[]> words = play.Declare<string[]>("Words", []), syllables = play.Declare<string[]>("Syllables", []);
        var part = play.Int("Part");
        var balls = Boards.Balls(5);
        var mascot = Cast.Mascot();
        var asks = mascot.Asks("¿Con qué sílaba empieza?").WithPicture();
        Var<string[]> vowels = play.Declare<string[]>("Vowels", []);
        Var<string> vowel = play.Text("Vowel"), made = play.Text("Made");
        var taps = balls.Ask(s, asks,
            "Tap the syllable that this word begins with:", es: "¿Con qué sílaba empieza esta palabra?", skill, word,
            new Gather(words, Five("TargetWord")), new Pick(words, part, word), new Gather(syllables, Five("Syllable")),
            new Pick(syllables, part, syllable), Call(balls, b => b.DealAll(skill, syllable, syllables)),
            new Gather(vowels, Five("Vowel")), new Pick(vowels, part, vowel));
        taps.AfterTell(new Format(made, "{0} + {1} = {2}", play.Text("TargetLetter"), vowel, syllable),
            Call(asks._bubble, b => b.Show(made)));
        return Stage.Play(s, mascot, taps);

        Var[] Five(string name) => [.. Enumerable.Range(1, 5).Select(number => play.Text(name + number))];
    });
}
