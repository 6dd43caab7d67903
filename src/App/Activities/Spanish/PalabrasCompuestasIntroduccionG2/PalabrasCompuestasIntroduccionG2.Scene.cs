using NV.Activities.PalabrasCompuestasIntroduccionG2;

namespace NV.Baker.Spanish;

static class PalabrasCompuestasIntroduccionG2Scene
{
    const float Height = 410, ArtHeight = 384;

    /// <summary>
    /// The child snaps an ice pop between the two words that a long one is made of, and learns from their papers what they tell about it.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasCompuestasIntroduccionG2() => Stage.Activity<PalabrasCompuestasIntroduccionG2>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.TargetWord), sentence = s.Text(q => q.ContextSentence);
        Var<string>[] parts = [play.Text("WordPart1"), play.Text("WordPart2")], clues = [play.Text("ClueWord1"), play.Text("ClueWord2")];
        var hasClues = play.Bool("HasClues");
        var picture = new Sketch();
        var (left, right) = (Half("left", 3), Half("right", -3));
        var pop = Stage.Group("Pop", left.Pop, right.Pop).At(644, 368);
        var halves = new Halves { _left = left.Pop, _right = right.Pop, _whole = 91 / Stage.PixelsPerUnit,
            _parted = 124 / Stage.PixelsPerUnit, _lean = 5 };
        pop.Add(halves);
        pop.Taps(480, Height, "Helado");
        var asks = picture.Mascot.Asks("Parte en dos: …");
        play.States = States.OneAfterTheOther(Rounds.OverAll(s), picture.Mascot, isTest: false, [], (_, _) =>
        [
            new("Deal")
            {
                Call(picture.Mascot, m => m.Feel(MascotMood.Neutral)), new Hide(left.Paper, right.Paper),
                Call(halves, h => h.Restore()), Call(left.Word, w => w.Show(parts[0])), Call(right.Word, w => w.Show(parts[1])),
                Call(asks, a => a.Show(word)), Then("Ask"),
            },
            new("Ask")
            {
                Call(asks, a => a.Clip, play.Declare<AudioClip?>("WordClip")),
                Voice.Asks(play, "Two words make one. Tap the ice pop and snap", es: "Dos palabras forman una. Toca el helado y parte",
                    play.Declare<AudioClip?>("WordClip")),
                new WaitForAnyInput { ParentObject = pop }, Then("Snap"),
            },
            new("Snap") { Call(halves, h => h.Part()), Call(picture.Mascot, m => m.Feel(MascotMood.Happy)), Then("First") },
            new("First") { Call(left.Word, w => w.Say()), Then("Second") },
            new("Second") { Call(right.Word, w => w.Say()), Then("Clues") },
            new("Clues") { Call(s, s => s.HasClues, hasClues), new If(hasClues, "Some", "None"), On("Some", "Clue"), On("None", "Join") },
            new("Clue") { new Show(left.Paper), Call(left.Clue, c => c.Tell(clues[0])), Then("Other clue") },
            new("Other clue") { new Show(right.Paper), Call(right.Clue, c => c.Tell(clues[1])), Then("Look") },
            new("Look") { new Delay(1), Then("Join") },
            new("Join")
            {
                new Hide(left.Paper, right.Paper), Call(halves, h => h.Join()), new SetProgress { Value = ProgressState.Correct },
                Then("Read"),
            },
            new("Read") { Call(asks, a => a.Tell(sentence)), Then("Rest") },
            new("Rest") { new Delay(0.6f), Then("Following") },
        ]);
        return [.. picture.Layers.Select(layer => layer.Thing), pop, asks.Object];
    }, skills: "");

    /// <summary>Makes half of the ice pop with its word, and the paper around the stick.</summary>
    static (SceneObject Pop, SceneObject Paper, WordPicture Word, WordPicture Clue) Half(string side, float aside)
    {
        const float scale = Height / ArtHeight; // the right half lies over the edge of the left one, whose word keeps clear of it
        var (word, clue) = (Prompts.Written(0, 0, 134 * scale, 70 * scale, 52), Prompts.Written(0, 0, 156 * scale, 44 * scale, 36));
        var paper = Stage.Group("Paper", Art.Of($"ice-pop-{side}#paper", Height), clue.Object.Beside(aside, 132 * scale));
        return (Stage.Group("Half", Art.Of($"ice-pop-{side}#!paper", Height), paper, word.Object.Beside(-3, -45 * scale)), paper,
            word, clue);
    }
}
