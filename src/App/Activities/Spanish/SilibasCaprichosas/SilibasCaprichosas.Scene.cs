using NV.Activities.SilabasCaprichosas;

namespace NV.Baker.Spanish;

static class SilibasCaprichosasScene
{
    const string Skill = "Sílabas caprichosas";

    /// <summary>
    /// The child drags syllables to the words that have them, looks at more such words, and learns that "que" and "ca" begin with one
    /// sound.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SilibasCaprichosas()
    {
        var main = new StateMachine("Main");
        Var<int> dataset = main.Int("Dataset"), coins = main.Int("Coins"), count = main.Int("numQuestions");
        Var<bool> isDone = main.Bool("IsScreenDone"), hasTwo = main.Bool("HasTwoColumns");
        var script = new SilibasCaprichosas { _json = "questions", _mainFSM = main };
        var mascot = Stage.LiveMascot().With("monkey", 190, 1196);
        var speech = Stage.Speech();
        SceneObject first = Introduction(isDone), drag = Drag(mascot, isDone), review = Review(isDone);

        main.States =
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(script, s => s.SetupActivity(dataset)),
                new Set(coins, count),
                new Add(coins, 1), new SetupProgress { Count = coins }, new SetNavBarNextButtonDisplay(), Then("Introduction"),
            },
            new("Introduction") { new Show(first), Call(script, s => s.SetupAnimationAndInteraction(first)),
                Call(script, s => s.SetupDragAndDrop4(first)), Play(first), Then("Drag") },
            new("Drag") { new Hide(first), new Show(drag), Call(script, s => s.SetupDragAndDrop4(drag)), Play(drag), Then("Look back") },
            new("Look back") { new Hide(drag), new Show(review), Call(script, s => s.HasTwoColumns, hasTwo), new If(hasTwo, "Two", "One"),
                On("Two", "Two lists"), On("One", "One list") },
            new("Two lists") { Call(script, s => s.SetupSideBySideReview(review)), Play(review), Then("End") },
            new("One list") { Call(script, s => s.SetupListReview(review)), Play(review), Then("End") },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), Stage.Complete() },
        ];
        var activity = new Activity("SilibasCaprichosas", datasets: "1-3", skills: Skill)
        {
            Stage.Background("jungle"), script, main, mascot.Object, speech.Object, first, drag, review,
        };
        activity.Questions = Questionnaire.Beside<SilabasCaprichosasQuestionData>();
        return activity;

        MachineAction[] Play(SceneObject screen) => [new Set(isDone, false), new WaitForChange(isDone), new Send("Begin",
            screen.Get<StateMachine>())];
    }

    /// <summary>The syllables stand on a card, so that one sees what the voice speaks of. What the bubble says fits into a line.</summary>
    static SceneObject Introduction(Var<bool> isDone)
    {
        var shown = Stage.Passage("", 96, alignment: TextAlignment.Center);
        return Screen("Introduction", isDone, play =>
        {
            Var<string[]> letters = play.Declare<string[]>("data/iconIds", []);
            var text = play.Text("Syllables");
            foreach (var list in (string[])["data/words", "data/sounds"]) play.Declare<string[]>(list, []);
            return
            [
                new("Play")
                {
                    new Join(letters, text, "   "), Call(shown, s => s.SetText(text, true)),
                    Stage.Introduce("These syllables begin with the same sound.", es: "Estas sílabas empiezan con el mismo sonido."),
                    Then("Look"),
                },
                new("Look") { Stage.Introduce("But their letters are different!", es: "¡Pero sus letras son distintas!"), new Delay(1),
                    Then("Done") },
            ];
        }, Stage.Card(860, 230, 36, shown.Object).At(640, 370));
    }

    static SceneObject Drag(Mascot mascot, Var<bool> isDone)
    {
        var board = Stage.PairsBoard(4);
        board._hasCoins = true;
        return Screen("Drag", isDone, play =>
        {
            Var<string[]> letters = play.Declare<string[]>("data/iconIds", []), words = play.Declare<string[]>("data/words", []);
            play.Declare<string[]>("data/sounds", []);
            var puts = Stage.Placing(play, board, Skill, [Call(board, b => b.DealPairs(letters, words))],
                Stage.SayOnce(play, "Drag each syllable to its word.", es: "Arrastra cada sílaba a su palabra."));
            puts.Found = [new SetProgress { Value = ProgressState.Correct }];
            return [new("Play") { Then("Place: Show") }, .. Stage.Attempts(play, mascot, puts, play.Int("Question", 1), isTest: false),
                new("Following") { Then("Done") }];
        }, board.Object);
    }

    static SceneObject Review(Var<bool> isDone)
    {
        var lists = Stage.ToBeHeard(withPictures: false);
        return Screen("Review", isDone, play =>
        {
            Var<string> header1 = play.Text("ReviewColumnHeader1"), header2 = play.Text("ReviewColumnHeader2");
            Var<string[]> column1 = play.Declare<string[]>("ReviewColumn1", []), column2 = play.Declare<string[]>("ReviewColumn2", []);
            return
            [
                new("Play") { Call(lists, l => l.LayOutLists(header1, column1, header2, column2)), Then("Invite") },
                new("Invite") { Stage.Introduce("Tap and listen to all words.", es: "Toca y escucha todas las palabras."),
                    Then("Hear words") },
                .. Stage.HearAll(play, lists, "words", "Done"),
            ];
        }, lists.Object);
    }

    /// <summary>It waits for its turn, plays from "Play" to "Done", and tells the main machine then.</summary>
    static SceneObject Screen(string name, Var<bool> isDone, Func<StateMachine, State[]> play, params SceneObject[] shown)
    {
        var machine = new StateMachine(name);
        machine.States = [new("Wait") { On("Begin", "Play") }, .. play(machine), new("Done") { new Set(isDone, true), Then("Wait") }];
        var screen = Stage.Group(name, shown);
        screen.Add(machine);
        screen.IsActive = false;
        return screen;
    }
}
