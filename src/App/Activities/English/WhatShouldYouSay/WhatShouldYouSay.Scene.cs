namespace NV.Baker.English;

static class WhatShouldYouSayScene
{
    const string Skill = "Polite answers";
    const int Each = 8, Datasets = 2, Longest = 70;

    static readonly string[] _places = ["classroom", "playground", "library", "garden", "kitchen", "city", "meadow", "gym"];

    /// <summary>The child sees three films, each with another answer in the same situation, and picks the polite one.</summary>
    [Recipe("2-3", Trains.Sentences, after: "SayWhat")]
    static Activity WhatShouldYouSay()
    {
        TableRow[] rows = [.. Table.Of("en-talk").Where(row => row["kind"] == "situation" && row["grade"] is "2" or "3" or "4")
            .Where(row => row["kind"] == "situation" && Phrases(row).All(phrase => phrase.Length <= Longest)).Take(Each * Datasets)];
        var play = new StateMachine("Gameplay");
        var films = play.Declare<string[]>("AnswerVideoAssetsKeys", []);
        Var<string> situation = play.Text("QuestionID"), right = play.Text("Right"), why = play.Text("Why");
        var script = new WhatShouldYouSay { _json = "questions", _gameplayFSM = play };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("NumQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
        };
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…", most: 600);
        var monitors = picture.Answers("answer", Motions.Becomes("monitor-on"), shows: Shows.Picture).Films(262);
        monitors._heardSize = 1.25f; // so that what is said there can be read
        picture.Mascot.With(picture.Thing("clapper", right: Motions.Becomes("clapperboard-shut")));
        var choice = monitors.Ask(rounds, asks, "What do you say?", es: "¿Qué dices?", Skill, situation, new Pick(films, 0, right),
            Call(monitors, m => m.DealAll(Skill, right, films))).In(picture).Proved(asks, situation, why)
            .Knowing(why, situation, rows.Select(row => (row["prompt"], row["why"])));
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
            })).With(rows.Select(row => row["why"])), things, Skill)
            .Showing([.. rows.SelectMany((row, i) => Phrases(row).Select((phrase, j) =>
                Films.Film(Name(i, j), _places[i % _places.Length], $"child-{i % 6 + 1}", ListenerOf(row["prompt"], i)).Speaks(phrase)))]);

        string Name(int row, int phrase) => $"{row + 1}-{string.Join('-', TextLayout.WordPattern.Matches(Phrases(rows[row])[phrase])
            .Take(6).Select(word => word.Value.ToLowerInvariant().Replace("’", "", StringComparison.Ordinal)))}";
    }

    /// <summary>Whom the child speaks to in a situation.</summary>
    static string ListenerOf(string situation, int number)
    {
        var words = TextLayout.WordPattern.Matches(situation).Select(word => word.Value.ToLowerInvariant()).ToList();
        if (words.Exists(word => word is "mom" or "grandma" or "aunt" or "neighbor" or "woman")) return "reporter";
        if (words.Exists(word => word is "teacher" or "dad" or "uncle" or "man" or "coach")) return "teacher";
        int[] girls = [2, 4, 6], boys = [1, 3, 5];
        int[] who = words.Contains("she") || words.Contains("her") ? girls : words.Contains("he") || words.Contains("his") ? boys
            : number % 2 == 0 ? girls : boys;
        return $"child-{who.First(child => child != number % 6 + 1)}";
    }

    static string[] Phrases(TableRow row) => [row["right"], row["wrong_1"], row["wrong_2"]];
}
