using NV.Activities.GalacticGoal_Secondary;

namespace NV.Baker.English;

static class GalacticGoalSecondaryScene
{
    const string Skill = "Synonyms", Spelling = "Spelling";
    const float BallY = 562;

    /// <summary>
    /// The child shoots the ball into the goal whose word means the same, and spells that word in its sentence. After a mistake a film
    /// tells what the word means.
    /// </summary>
    [Recipe("6-8", Trains.Games)]
    static Activity GalacticGoal_Secondary() => Stage.Activity<GalacticGoal_Secondary>("evening-clouds", skills: $"{Skill},{Spelling}",
        play: s =>
    {
        Var<string> right = s.Text(q => q.Correct), wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2),
            sentence = s.Text(q => q.FullSentence), blanks = s.Text(q => q.SpellingGameBlanks);
        var ball = Stage.Group("Ball", Art.Picture("ball-sun", 92)).At(640, BallY);
        var goals = Boards.Signs("goal", 150, right: Scores(ball), wrong: Misses(ball), layout: Layouts.InARow(506), above: true);
        var example = new SmartText();
        var (guide, play) = (Cast.Guide(), s._gameplayFSM);
        var shoots = goals.Ask(s, guide.Asks("Which word means …?"), "Shoot at the word that means the same as",
                es: "Tira a la palabra que significa lo mismo que", Skill, s.Text(q => q.TargetWord),
                Call(example, e => e.SetText(sentence, true)), Call(goals, g => g.StandOut(blanks)),
                Call(goals, g => g.Deal(Skill, right, wrong1, wrong2, "")))
            .In(Paper.Card(560, 56, 28, Line(34, 520, 52, example)).At(640, 190), goals, ball);
        var film = Films.Passing(640, 474, 480);
        shoots.Helps = [Call(film, f => f.Play(s.Text(q => q.ReminderVideo)))];
        shoots.Things = [.. shoots.Things, film.Object];

        Var<string> said = play.Text("SaidSentence"), whole = play.Text("SpelledSentence");
        WordPicture heard = Prompts.Heard(), sentenceHeard = Prompts.Heard();
        var (gapped, choices) = (new SmartText(), play.Declare<string[]>("Choices", []));
        var paper = Boards.JudgedCard(700, 150);
        var letters = Letters.Board(Enumerable.Range(0, 6).Select(_ => Letters.OnTile(62, 84)),
            Enumerable.Range(0, 12).Select(_ => Letters.Gap(50, 74)), paper, (640, 360), (640, 530), 54, 94);
        paper.Object.At(640, 360);
        var asks = guide.Asks("Spell the missing word.");
        var spells = Letters.Spelling(play, letters, heard, Spelling,
            [
                Call(gapped, g => g.SetText(s.Text(q => q.ClozeSentence), true)),
                Call(sentenceHeard, h => h.Show(said)), Call(heard, h => h.Show(right)),
                Call(s, s => s.Letters, choices), Call(letters, b => b.DealGaps(choices, blanks)),
            ],
            Voice.AsksWords(play, [sentenceHeard, heard], "Spell the word that is missing here", es: "Escribe la palabra que falta aquí"));
        spells.AfterTell(Call(gapped, g => g.SetText(whole, true)));
        (spells.Name, spells.Things) = ("Spell", [guide.Object, heard.Object, sentenceHeard.Object,
            Paper.Card(720, 68, 30, Line(38, 680, 64, gapped)).At(640, 210), letters.Object, asks.Object]);
        return Stage.Play((Rounds)s with { Prepare = [new PopulateMediaSet()] }, guide, shoots, spells);
    }).Showing([.. Table.Beside("questions").DistinctBy(row => row["ReminderVideo"])
        .Select(row => Films.Film(row["ReminderVideo"], "classroom", "teacher")
            .Speaks(VocabularyWord.InEnglish(row["TargetWord"]).Meaning))]).Saying(SpokenLanguage.English, Table.Beside("questions")
        .Select(row => row["ClozeSentence"].Replace(GalacticGoalQuestionData.Gap, "…", StringComparison.Ordinal)));

    /// <summary>A sentence of any length on its paper.</summary>
    static SceneObject Line(float size, float width, float height, SmartText sentence)
    {
        var line = Texts.Fitting(size, width, height);
        line.Add(sentence);
        return line;
    }

    /// <summary>Lets the ball fly into the net.</summary>
    static Motion Scores(SceneObject ball) => goal =>
    [
        new PositionKeys(ball, (0, Stage.OnScreen(640, BallY)), (0.45f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 81)),
            (0.7f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 43))),
        new ScaleKeys(ball, (0, 1), (0.45f, 0.62f)),
        new AngleKeys(ball, (0, 0), (0.7f, Turn(goal))), new ScaleKeys(goal.Stand, (0.4f, 1), (0.5f, 1.06f), (0.75f, 1)),
    ];

    /// <summary>Lets the ball come back from the bar.</summary>
    static Motion Misses(SceneObject ball) => goal =>
    [
        new PositionKeys(ball, (0, Stage.OnScreen(640, BallY)), (0.35f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 133)),
            (0.6f, Stage.OnScreen((goal.Feet.X + 640) / 2, BallY - 60)), (0.85f, Stage.OnScreen(640, BallY))),
        new ScaleKeys(ball, (0, 1), (0.35f, 0.62f), (0.85f, 1)), new AngleKeys(ball, (0, 0), (0.35f, Turn(goal)), (0.85f, 0)),
    ];

    static float Turn(Moving goal) => goal.Feet.X < 640 ? 360 : -360;
}
