using NV.Activities.SilabasCaprichosas;

namespace NV.Baker.Spanish;

static class SilibasCaprichosasScene
{
    const string Skill = "Sílabas caprichosas";

    /// <summary>What the teacher explains in the film of each dataset.</summary>
    static readonly string[] _rules =
    [
        "Que y qui se escriben con q y u: queso, mosquito.", "Gue y gui se escriben con g y u: hamburguesa, guitarra.",
        "Ce y ci se escriben con c: cebra, bicicleta.", "Después de la q va una u que no suena.",
        "Ge y gi suenan como je y ji: genio, girasol.",
    ];

    /// <summary>
    /// The child listens to syllables, sees in a film how they are written, drags them to the words that have them, looks at more such
    /// words, and learns that "que" and "ca" begin with one sound.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SilibasCaprichosas()
    {
        var main = new StateMachine("Main");
        Var<int> dataset = main.Int("Dataset"), count = main.Int("Words");
        main.Int("numQuestions");
        Var<bool> isDone = main.Bool("IsScreenDone"), hasTwo = main.Bool("HasTwoColumns");
        var rule = main.Text("Rule");
        var script = new SilibasCaprichosas { _json = "questions", _mainFSM = main };
        var mascot = Cast.Mascot().With("monkey", 190, 1196);
        var speech = Paper.Speech();
        SceneObject first = Introduction(isDone), film = Video(isDone, dataset), found = Found(isDone), review = Review(isDone),
            drag = Drag("Drag", mascot, isDone, rule, 4), dragFive = Drag("Drag five", mascot, isDone, rule, 5),
            dragSeven = Drag("Drag seven", mascot, isDone, rule, 7);

        main.States =
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(script, s => s.SetupActivity(dataset)),
                Call(script, s => s.Words, count),
                new Pick(main.Declare("Rules", _rules), dataset, rule) { First = 1 },
                new BeginSteps { Count = count }, new SetNavBarNextButtonDisplay(), Then("Films"),
            },
            new("Films") { new PopulateMediaSet(), Then("Introduction") },
            new("Introduction") { new Show(first), Call(script, s => s.SetupAnimationAndInteraction(first)),
                Call(script, s => s.SetupDragAndDrop(first)), Play(first), Then("Film") },
            new("Film") { new Hide(first), Call(speech, b => b.Show("Mira cómo se escriben.")), new Show(film), Call(script, s =>
                s.SetupVideo(film)), Play(film), Then("How many") },
            new("How many")
            {
                new Hide(film), new If(count, ">", 5, "Seven"), new If(count, ">", 4, "Five"), On("Seven", "Drag seven"), On("Five",
                    "Drag five"),
                Then("Drag four"),
            },
            new("Drag four") { new Show(drag), Call(script, s => s.SetupDragAndDrop4(drag)), Play(drag), Then("Found") },
            new("Drag five") { new Show(dragFive), Call(script, s => s.SetupDragAndDrop5(dragFive)), Play(dragFive), Then("Found") },
            new("Drag seven") { new Show(dragSeven), Call(script, s => s.SetupDragAndDrop7(dragSeven)), Play(dragSeven), Then("Found") },
            new("Found")
            {
                new Hide(drag, dragFive, dragSeven), Call(speech, b => b.Show("Lee otra vez las palabras.")), new Show(found),
                    Call(script, s => s.SetupAnimationAndInteractionLite(found)),
                Call(script, s => s.SetupDragAndDrop(found)), Play(found), Then("Look back"),
            },
            new("Look back") { new Hide(found), new Show(review), Call(script, s => s.HasTwoColumns, hasTwo), new If(hasTwo, "Two", "One"),
                On("Two", "Two lists"), On("One", "One list") },
            new("Two lists") { Call(script, s => s.SetupSideBySideReview(review)), Play(review), Then("End") },
            new("One list") { Call(script, s => s.SetupListReview(review)), Play(review), Then("End") },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.Complete() },
        ];
        var activity = new Activity("SilibasCaprichosas", datasets: "1-5", skills: Skill)
        {
            Art.Background("jungle"), script, main, mascot.Object, speech.Object, first, film, drag, dragFive, dragSeven, found, review,
        };
        activity.Questions = Questionnaire.Beside<SilabasCaprichosasQuestionData>().With(_rules);
        return activity.SharingWords().Showing([.. _rules.Select((rule, i) => Films.Film(FilmOf(i), "classroom", "teacher").Habla(rule))]);

        MachineAction[] Play(SceneObject screen) => [new Set(isDone, false), new WaitForChange(isDone), new Send("Begin",
            screen.Get<StateMachine>())];
    }

    /// <summary>Makes the introduction, in which each syllable is tapped and heard.</summary>
    static SceneObject Introduction(Var<bool> isDone)
    {
        const int Most = 7;
        var cards = Boards.WordCards(204, 150, Places(Most), size: 68);
        cards._places = [.. Enumerable.Range(1, Most).SelectMany(Places).Select(place => Stage.OnScreen(place.X, place.Y))];
        return Screen("Introduction", isDone, play =>
        {
            Var<string[]> letters = play.Declare<string[]>("data/iconIds", []);
            foreach (var list in (string[])["data/words", "data/sounds"]) play.Declare<string[]>(list, []);
            return
            [
                new("Play") { Call(cards, c => c.LayOutAll(letters)), Then("Invite") },
                new("Invite") { Voice.Introduce("Tap these syllables, and listen.", es: "Toca y escucha estas sílabas."),
                    Then("Hear syllables") },
                .. States.HearAll(play, cards, "syllables", "Done"),
            ];
        }, cards.Object);

        // up to four in a row; more in two, both in the middle
        static IEnumerable<(float X, float Y)> Places(int count)
        {
            var upper = count > 4 ? (count + 1) / 2 : count;
            return Enumerable.Range(0, count).Select(i => i < upper ? (InRow(i, upper), 310f) : (InRow(i - upper, count - upper), 490f));
        }

        static float InRow(int number, int count) => Stage.MiddleX + (number - (count - 1) / 2f) * 236;
    }

    /// <summary>Makes the film in which a teacher explains how the syllables are written.</summary>
    static SceneObject Video(Var<bool> isDone, Var<int> dataset)
    {
        var screen = Films.Screen();
        return Screen("Video", isDone, play =>
        {
            var films = play.Declare("Films", _rules.Select((_, i) => FilmOf(i)).ToArray());
            var film = play.Text("Film");
            return
            [
                new("Play")
                {
                    new Pick(films, dataset, film) { First = 1 },
                    new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = film, ShowFirstFrame = true }, Then("Watch"),
                },
                .. States.Told("Watch", "Done", new Play_Video { VideoPlayer = screen.Film }),
            ];
        }, screen.Object.At(640, 372));
    }

    static string FilmOf(int dataset) => $"silabas-caprichosas-{dataset + 1}";

    /// <summary>Makes the screen on which the words that got their syllables are read once more.</summary>
    static SceneObject Found(Var<bool> isDone)
    {
        var cards = Boards.WordCards(224, 96, Enumerable.Range(0, 7).Select(i => (286 + i % 4 * 236f + i / 4 * 118, 310 + i / 4 * 130f)));
        return Screen("Found", isDone, play =>
        {
            Var<string[]> letters = play.Declare<string[]>("data/iconIds", []), words = play.Declare<string[]>("data/words", []);
            play.Declare<string[]>("data/sounds", []);
            return [new("Play") { Then("Read") }, .. States.Told("Read", "Done", Call(cards, c => c.PresentWith(words, letters)))];
        }, cards.Object);
    }

    /// <param name="rule">Said after a mistake.</param>
    static SceneObject Drag(string name, Mascot mascot, Var<bool> isDone, Var<string> rule, int count)
    {
        var board = Boards.PairsBoard(count);
        board._saysAll = true;
        return Screen(name, isDone, play =>
        {
            Var<string[]> letters = play.Declare<string[]>("data/iconIds", []), words = play.Declare<string[]>("data/words", []);
            play.Declare<string[]>("data/sounds", []);
            var puts = Exercises.Placing(play, board, Skill, [Call(board, b => b.DealPairs(letters, words))],
                Voice.SayOnce(play, "Drag each syllable to its word.", es: "Arrastra cada sílaba a su palabra."));
            puts.Helps = [Call(mascot, m => m.Say(rule))];
            puts.CountTiles(play, board);
            return [new("Play") { Then("Place: Show") }, .. States.Attempts(play, mascot, puts, play.Int("AnswerNumber", 1), isTest: false),
                new("Following") { Then("Done") }];
        }, board.Object);
    }

    static SceneObject Review(Var<bool> isDone)
    {
        var lists = Boards.ToBeHeard(withPictures: false);
        return Screen("Review", isDone, play =>
        {
            Var<string> header1 = play.Text("ReviewColumnHeader1"), header2 = play.Text("ReviewColumnHeader2");
            Var<string[]> column1 = play.Declare<string[]>("ReviewColumn1", []), column2 = play.Declare<string[]>("ReviewColumn2", []);
            return
            [
                new("Play") { Call(lists, l => l.LayOutLists(header1, column1, header2, column2)), Then("Invite") },
                new("Invite") { Voice.Introduce("Tap and listen to all words.", es: "Toca y escucha todas las palabras."),
                    Then("Hear words") },
                .. States.HearAll(play, lists, "words", "Done"),
            ];
        }, lists.Object);
    }

    /// <summary>Makes a screen. It waits for its turn, plays from "Play" to "Done", and tells the main machine then.</summary>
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
