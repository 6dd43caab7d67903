namespace NV.Baker.English;

static class WhatShouldYouSayScene
{
    const string Skill = "Polite answers", Question = "What do you say?";
    const int Each = 8;

    /// <summary>Situations of the project's own table, each with where it is, and who speaks to whom.</summary>
    static readonly (string Situation, string Place, string Speaker, string Listener)[] _situations =
    [
        ("Your friend shows you a drawing.", "classroom", "child-1", "child-4"),
        ("A friend is sad because she lost her favorite toy.", "playground", "child-3", "child-6"),
        ("You want to ask something, but your mom is on the phone.", "kitchen", "child-2", "reporter"),
        ("You spilled juice on your friend’s book.", "garden", "child-5", "child-2"),
        ("A classmate can’t solve a math problem that you have solved.", "classroom", "child-4", "child-3"),
        ("You are offered a food that you don’t want to eat.", "kitchen", "child-1", "reporter"),
        ("Someone says, “I like your haircut.”", "city", "child-6", "child-1"),
        ("You answer the phone, and someone asks for your dad, who is at home.", "cabin", "child-3", ""),
        ("Your uncle gives you a sweater that you don’t like.", "cabin", "child-6", "teacher"),
        ("Your friend is late and says, “I’m sorry, I missed the bus.”", "city", "child-2", "child-5"),
        ("You disagree with what a classmate said in a discussion.", "classroom", "child-4", "child-1"),
        ("Two friends want to play different games at recess.", "playground", "child-6", "child-3"),
        ("You want to borrow your neighbor’s pencil.", "classroom", "child-1", "child-2"),
        ("You are at the library, and a friend starts to tell you a story out loud.", "library", "child-3", "child-4"),
        ("Your team won, and the other team is sad.", "gym", "child-2", "child-5"),
        ("A visitor asks you the way to the office at school.", "classroom", "child-5", "reporter"),
    ];

    /// <summary>The child sees three films, each with another answer in the same situation, and picks the polite one.</summary>
    [Recipe("2-3", Trains.Sentences, after: "SayWhat")]
    static Activity WhatShouldYouSay()
    {
        TableRow[] rows = [.. _situations.Select(known => Table.Of("en-talk").First(row => row["prompt"] == known.Situation))];
        var play = new StateMachine("Gameplay");
        var films = play.Declare<string[]>("AnswerVideoAssetsKeys", []);
        Var<string> situation = play.Text("QuestionID"), told = play.Text("Situation"), right = play.Text("Right"), why = play.Text("Why");
        var script = new WhatShouldYouSay { _json = "questions", _gameplayFSM = play };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("NumQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        };
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…", most: 520);
        var monitors = picture.Answers("answer", Motions.Becomes("monitor-on"), shows: Shows.Picture).Films(262);
        monitors._heardSize = 1.25f; // so that what is said there can be read
        monitors.Object.Add(monitors._contents = new()
        {
            _words = [.. rows.SelectMany((row, i) => Phrases(row).Select((_, j) => Name(i, j)))], _texts = [.. rows.SelectMany(Phrases)],
        });
        picture.Mascot.With(picture.Thing("clapper", right: Motions.Becomes("clapperboard-shut")));
        var choice = monitors.Ask(rounds, asks, Question, es: "¿Qué dices?", Skill, told,
                Call(script, s => s.Told(situation, Question), told), new Pick(films, 0, right),
                Call(monitors, m => m.DealAll(Skill, right, films)))
            .In(picture).Proved(asks, told, why)
            .Knowing(why, situation, rows.Select(row => (row["prompt"], row["why"])), otherwise: "").Recorded();
        var things = Stage.Play(rounds, picture.Mascot, choice);
        play.States[0].Add(new PopulateMediaSet());
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(rows.Select((row, i) => (row, i)).Chunk(Each)
            .Select(set =>
            new WhatShouldYouSayDatasetData
            {
                Rounds = [.. set.Select(asked => new WhatShouldYouSayDatasetRoundData
                {
                    QuestionId = asked.row["prompt"], CorrectVideo = Name(asked.i, 0), Distractor0Video = Name(asked.i, 1),
                    Distractor1Video = Name(asked.i, 2),
                })],
            })).With([Question, .. rows.Select(row => row["why"])]), things, Skill)
            .Showing([.. rows.SelectMany((row, i) => Phrases(row).Select((phrase, j) =>
                Films.Film(Name(i, j), _situations[i].Place, _situations[i].Speaker, _situations[i].Listener).Speaks(phrase, size: 92)))]);

        string Name(int row, int phrase) => $"{row + 1}-{string.Join('-', TextLayout.WordPattern.Matches(Phrases(rows[row])[phrase])
            .Take(6).Select(word => word.Value.ToLowerInvariant().Replace("’", "", StringComparison.Ordinal)))}";
    }

    static string[] Phrases(TableRow row) => [row["right"], row["wrong_1"], row["wrong_2"]];
}
