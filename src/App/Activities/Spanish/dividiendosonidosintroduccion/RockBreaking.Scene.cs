using System.Runtime.CompilerServices;
using static NV.Baker.Stage;

namespace NV.Baker.Spanish;

/// <summary>Words that are knocked off a rock, part by part.</summary>
static class RockBreaking
{
    /// <summary>An introduction to words in parts: the child knocks them off a rock with the word, and whoever is behind it gets free.</summary>
    /// <param name="part">What a part is called in the script's variables: "Sounds".</param>
    /// <param name="friend">Who is behind the rock.</param>
    public static IEnumerable<SceneObject> BreakTheRock<T>(SplitIntroduction<T> script, string rock, string friend, string part, int most,
        string question, string say, string es, [CallerFilePath] string recipe = "") where T : new()
    {
        const float RockX = 318, RockHeight = 260, Feet = 600;
        var play = script._gameplayFSM;
        var count = play.Int("num" + part);
        Var<string> word = play.Text("targetWord"), rest = play.Text("Rest"), next = play.Text("Next");
        Var<string[]> parts = play.Declare<string[]>(part.ToLowerInvariant(), []);
        play.Int("questionNumber");
        var thing = Source(rock, RockHeight, RockX, Feet, lower: 24, recipe: recipe);
        var written = thing.GetBelow<SmartText>(withInactive: true)!;
        var row = PartsOf(thing, most, 620, isUsedUp: true);
        var mascot = LiveMascot().With(friend, 190, RockX, Feet - 16, recipe: recipe);
        var asks = mascot.Asks(question).WithPicture();
        var clip = play.Declare<AudioClip?>("WordClip");
        play.States = OneAfterTheOther(script, mascot, isTest: false, introduction: [], (_, _) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), Call(row, r => r.Clear(count)), Call(written, t => t.SetText(word, true)),
                Call(asks, a => a.Show(word)), Then("Parts"),
            },
            .. PartByPart(play, thing, count, [Call(asks, a => a.Clip, clip), .. Asks(play, say, es, clip)], number =>
            [
                new Pick(parts, number, next), Call(script, s => s.ResetRockText(number), rest), Call(written, t => t.SetText(rest, true)),
                Call(row, r => r.Bring(next, Ink, false)),
            ], "Free"),
            new("Free")
            {
                new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)),
                Call(row, r => r.Join(word)), new Delay(1.2f), Then("Following"),
            },
        ]);
        return [mascot.Object, asks.Object, thing, row.Object];
    }
}
