using Script = NV.PalabrasPolisilabas.PalabrasPolisilabas;

namespace NV.Baker.Spanish;

static class PalabrasPolisilabasScene
{
    /// <summary>How many questions a dataset has.</summary>
    const int Each = 8;

    /// <summary>The child hears a long word in its syllables and taps the turtle that brings it, and learns to join syllables.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasPolisilabas() => Stage.Activity<Script>("desert", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = play.Text("skillName"), word = play.Text("target"), split = play.Text("instructSplitWord"),
            whole = play.Text("instructWholeWord");
        var turtles = Boards.Signs("turtle#!plate", 150, right: Motions.Becomes("turtle-happy#!plate").And(Motions.Hop),
            shows: Shows.Picture,
            above: true, waiting: Motions.Stroll);
        s._optionBlocks = turtles.Writable();
        var mascot = Cast.Mascot();
        var asks = mascot.Asks("¿Qué palabra es?").InParts();
        var joins = turtles.Ask(s, asks, "Listen to the syllables. Which word is it?", es: "Escucha las sílabas. ¿Qué palabra es?", skill,
            word, Call(turtles, t => t.DealMarked()));
        joins.AfterWrong(Call(s, s => s.Miss()));

        SceneObject example = Example(out var letters, out var slow, out var joined), rows = Stage.Group("Missed", s._rows = [.. Rows()]);
        s._lightBlock = Block(Colors.LeafTint, Colors.LeafColor).Get<Sprite>()!.Picture!;
        var (times, hasMissed) = (play.Int("TimesPlayed"), play.Bool("HasMissed"));
        var things = Stage.Play(s.InOrder() with
        {
            Introduction =
            [
                new("Introduction") { new If(split, "==", "", "None"), On("None", "Next"), Then("Known") },
                new("Known") { new If(times, ">", 0, "Known"), On("Known", "Next"), Then("Split") },
                new("Split")
                {
                    new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                    new SetNavBarNextButtonEnabled(), States.Skips(), On("Skip", "Joined"), new Show(example), Call(letters,
                        l => l.SetText(split, false)),
                    new SayInstruction { English = Voice.Say("Listen. These syllables make a word."),
                        Spanish = Voice.Di("Escucha. Estas sílabas forman una palabra.") },
                    Then("Say split"),
                },
                new("Say split") { States.Skips(), On("Skip", "Joined"), Call(slow, l => l.Tell(whole)), new Delay(0.6f), Then("Join") },
                new("Join")
                {
                    States.Skips(), On("Skip", "Joined"), Call(letters, l => l.SetText(whole, false)), Call(joined, j => j.Tell(whole)),
                    Call(mascot, m => m.Feel(MascotMood.Happy)), new Delay(1.4f), Then("Joined"),
                },
                new("Joined") { new Hide(example), new SetNavBarNextButtonEnabled { IsEnabled = false }, Then("Next") },
            ],
            Review =
            [
                new("Look back") { Call(s, s => s.HasMissed, hasMissed), new If(hasMissed, "Some", "None"), On("Some", "Missed"),
                    On("None", "End") },
                new("Missed")
                {
                    new Hide(turtles.Object), new Show(rows),
                    Voice.Say("Look at these words once more.", es: "Mira estas palabras otra vez."), Then("Show missed"),
                },
                new("Show missed") { Call(s, s => s.ShowMissed()), Then("End") },
            ],
        }, mascot, joins);
        return things.Concat([example, rows]);
    }, Questions());

    /// <summary>A word in its syllables, which become one with its picture.</summary>
    static SceneObject Example(out SmartText letters, out WordPicture slow, out WordPicture joined)
    {
        var text = Texts.Fitting(64, 620);
        letters = new();
        text.Add(letters);
        slow = Prompts.Heard();
        slow._isSlow = true;
        joined = Prompts.Heard();
        joined._picture = new() { Size = Stage.Units(130, 130) };
        var example = Paper.Card(700, 280, 36, new SceneObject("Picture") { joined._picture }.Beside(0, -56), text.Beside(0, 72),
            slow.Object, joined.Object).At(640, 320);
        example.IsActive = false;
        return example;
    }

    /// <summary>The words of a question side by side.</summary>
    static IEnumerable<SceneObject> Rows() => Enumerable.Range(0, Each).Select(i =>
    {
        var row = Stage.Group("Row", Enumerable.Range(0, 3).Select(place =>
        {
            var (block, text) = (Block(Colors.PaperColor, Colors.PaperColor), Texts.Fitting(32, 250));
            text.Add(new SmartText());
            block.Add(text);
            return block.Beside((place - 1) * 290, 0);
        }));
        row.IsActive = false;
        return row.At(640, 196 + i * 54);
    });

    static SceneObject Block(Color paper, Color edge) => Art.Shaped("Block", new(276, 48, 16, paper) { Edge = 4, EdgeColor = edge });

    /// <summary>The word that shows how it goes is the last one of its dataset, a long way off.</summary>
    static Questionnaire Questions()
    {
        var words = PictureWord.Spanish.Where(word => word.Syllables.Length is 3 or 4 && word.Grade is "K" or "1").InChanceOrder("tortugas")
            .Take(36).ToList();
        return Questionnaire.Of(words.Select((word, i) => (word, i, others: word.Unlike(2, other => other.Syllables.Length >= 3)))
            .Select(dealt => new Script.PalabrasPolisilabasQuestionData
            {
                SkillName = "Unir sílabas",
                InstructionSlowWord = dealt.i % Each == 0 && dealt.i + Each <= words.Count
                    ? string.Join(" | ", words[dealt.i + Each - 1].Syllables) : "",
                Target = dealt.word.Text, Distractor1 = dealt.others[0], Distractor2 = dealt.others[1],
            }), Each).InParts();
    }
}
