using NV.Activities.GalacticGoal;

namespace NV.Baker.English;

static class GalacticGoalScene
{
    const string Skill = "Vocabulary", Spelling = "Spelling";
    const int Each = 5;

    /// <summary>
    /// The child throws a ball past the keeper into the goal with the word that a sentence lacks, and then completes the word's spelling.
    /// The keeper throws the ball in, and throws it back when the word is wrong; then a film tells what the right one means.
    /// </summary>
    [Recipe("2-4", Trains.Games, after: "WordMaze")]
    static Activity GalacticGoal()
    {
        StateMachine play = new("Gameplay"), keeps = new("Keeper");
        Var<string> sentence = play.Text("Sentence"), word = play.Text("TargetWord"), blanks = play.Text("SpellingHint");
        play.Float("ballSpeed", 6);
        foreach (var flag in (string[])["gameOver", "IsLastWord"]) play.Bool(flag);
        foreach (var goal in (string[])["TargetGoal", "CorrectWordGoal"]) play.Thing(goal);
        var picture = new Sketch();
        var bubble = picture.Mascot.Tells(150, BubbleAt.Left);
        var goals = picture.Answers("answer", Motions.Becomes("goal-pod-light"));
        goals.Writable();
        foreach (var goal in goals._cards) goal._word.BoxSize += Stage.Units(10, 0); // "exaggerate" is just too long otherwise
        SceneObject ball = Art.Of("comet-ball", 88).Named("ball").At(400, 460), keeper = Art.Of("octopus-keeper", 225).At(719, 368),
            child = Art.Of("space-thrower", 230), thrower = Stage.Group("Thrower", child.Beside(60, 66)).At(226, 355),
                // the ball at its hand
            hands = new("Hands");
        var cards = goals._cards.Select(card => card.Object).ToArray();
        StateMachine[] machines = [.. cards.Select(card => Goal(card))], caught = [.. new[] { 226f, 368, 510 }.Select(y => Goal(hands, y))];
        var script = new GalacticGoal
        {
            _json = "questions", _activityFSM = play, _sentenceFSM = play, _spellingFSM = play, _gameFSM = play, _ballFSM = play,
            _bluePlayerAIFSM = keeps, _sentence = bubble._word.Object.GetOrAdd<SmartText>(),
            _wordSlots = [.. goals._cards.Select(card => card._word.Get<SmartText>()!)], _wordGoalTopFSM = machines[0],
            _wordGoalMiddleFSM = machines[1], _wordGoalBottomFSM = machines[2], _redPlayer = thrower, _bluePlayer = keeper, _ball = ball,
            _blueGoalTopFSM = caught[0], _blueGoalMiddleFSM = caught[1], _blueGoalBottomFSM = caught[2],
        };
        foreach (var goal in caught)
            goal.States =
            [
                new("Wait") { On("ForceCollide", "Caught") },
                new("Caught") { new Delay(0.02f), Then("Hold") }, // a ball that arrives goes first
                new("Hold") { Call(script, s => s.Catch()), Then("Wait") },
            ];
        ball.Add(new CircleCollider(0.33f) { IsTrigger = true });
        ball.Add(new Body());
        ball.Add(new Ball { _galacticGoal = script });
        thrower.Add(new Catcher { _galacticGoal = script, _ball = ball });
        var (passes, blue) = (Opponent(keeper, script, out var arms), new Player { _galacticGoal = script });
        passes.States[^1].Clip!.Add(0.3f, Call(blue, b => b.HandlePassAnimationEvent()));
        keeper.Add(blue);
        Reach(thrower, script, isRed: true, thrower.Does(("blocks", [Stretches(child)])));
        var follower = new Keeper { _machine = keeps, _arms = arms, _look = keeper.Get<Sprite>()!, _calm = keeper.Get<Sprite>()!.Picture!,
            _happy = Art.Of("octopus-keeper-happy", 225).Get<Sprite>()!.Picture! };
        keeper.Add(follower);
        keeps.Thing("TargetGoal");
        keeps.States = [new("Wait") { On("TrackBall", "Track") }, new("Track") { Call(follower, k => k.Follow()), Then("Wait") }];
        goals.Object.Add(goals._way = new ThrowWay { _script = script, _carried = ball, _seconds = 0.3f, _blue = blue,
            _blueLook = passes });

        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("TotalQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Prepare = [new PopulateMediaSet()],
            AnswersPerQuestion = 2, CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        };
        var scored = play.Text("Scored");
        var shoots = goals.Ask(rounds, bubble, "Which word fits?", es: "¿Qué palabra va aquí?", Skill, sentence,
            Call(script, s => s.LoadNextSentence()), Call(script, s => s.SaidSentence, sentence), Call(goals, g => g.DealMarked()))
            .In([.. picture.Layers, hands, thrower, keeper, ball]);
        var whole = play.Text("FullSentence");
        shoots.AfterTell(Call(script, s => s.FullSentence, whole), Call(bubble, b => b.Complete(whole, scored)),
            Call(picture.Mascot, m => m.Say(whole)));
        shoots.BeforeTell(Call(goals, g => g.Right, scored));
        var film = Films.Passing(490, 360, 560);
        shoots.Helps = [Call(film, f => f.Play(play.Text("WordVideo")))];
        shoots.Things = [.. shoots.Things, film.Object];

        var heard = Prompts.Heard();
        var paper = Boards.JudgedCard(620, 150);
        var letters = Letters.Board(Enumerable.Range(0, 6).Select(_ => Letters.OnTile(62, 84)),
            Enumerable.Range(0, 12).Select(_ => Letters.Gap(50, 74)), paper, (790, 330), (790, 490), 54, 94);
        var choices = play.Declare<string[]>("Choices", []);
        paper.Object.At(790, 330);
        var asks = picture.Mascot.Asks("Spell the word.", BubbleAt.Left);
        var spells = Letters.Spelling(play, letters, heard, Spelling,
            [
                Call(script, s => s.LoadNextSpellingGameBlank()), Call(heard, h => h.Show(word)), Call(asks, a => a.Show(word)),
                Call(script, s => s.Letters, choices), Call(letters, b => b.DealGaps(choices, blanks)),
            ],
            Voice.AsksWord(play, heard, "Put the missing letters into the word", es: "Pon las letras que faltan en la palabra"));
        spells.Subject = word;
        (spells.Name, spells.Things) = ("Spell", [picture.Mascot.Object, thrower, heard.Object, letters.Object, asks.Object]);
        return Stage.Activity(picture.Place, script, play, Questions(),
            [.. Stage.Play(rounds, picture.Mascot, shoots, spells), new("Keeper's machine") { keeps }], $"{Skill},{Spelling}")
            .Showing([.. Words.Select(word => Films.Film(FilmOf(word), "classroom", "teacher").Speaks(word.Meaning))]);
    }

    /// <summary>Makes a machine for what takes the ball on a thing.</summary>
    static StateMachine Goal(SceneObject thing)
    {
        var machine = new StateMachine("Goal") { States = [new("Wait")] };
        thing.Add(new SceneObject("goal") { machine });
        return machine;
    }

    /// <summary>Makes a machine for what takes the ball at a height where the child can catch it.</summary>
    static StateMachine Goal(SceneObject hands, float y)
    {
        var machine = Goal(hands);
        machine.Object.At(389, y);
        return machine;
    }

    /// <summary>The keeper "blocks" the ball with its arms, and "throws" it in.</summary>
    static Animator Opponent(SceneObject keeper, GalacticGoal script, out SceneObject arms)
    {
        var look = keeper.Does(("blocks", [Stretches(keeper)]),
            ("throws", [new AngleKeys(keeper, (0, 0), (0.2f, -24), (0.35f, 20), (0.6f, 0))]));
        arms = new("BluePlayerDeflect") { new BoxCollider(1.2f, 1.4f) { IsTrigger = true } };
        keeper.Add(arms);
        Reach(keeper, script, isRed: false, look);
        return look;
    }

    /// <summary>Lets a player stretch for the other one's ball when that is near.</summary>
    static void Reach(SceneObject player, GalacticGoal script, bool isRed, Animator look)
    {
        look.Parameters = [new("Block")];
        look.Always = [On("Block", "blocks")];
        player.Add(new SceneObject("Reach")
        {
            new CircleCollider(1.5f) { IsTrigger = true }, new PlayerBlock { _galacticGoal = script, _playerAnimator = look,
            _isRed = isRed },
        });
    }

    static ScaleKeys Stretches(SceneObject player) => new(player, (0, 1), (0.12f, 1.18f), (0.45f, 1));

    static VocabularyWord[] Words => [.. VocabularyWord.English
        .Where(word => word.Grade is "2" or "3" or "4" && word.Text.Length is > 3 and < 11)
        .InGrades(word => word.Grade, Each, "galaxy").SelectMany(words => words)];

    /// <summary>What reminds a child of the word's meaning after a mistake.</summary>
    static string FilmOf(VocabularyWord word) => "means-" + word.Text;

    static Questionnaire Questions() => Questionnaire.Of(Words
        .Select(word => new GalacticGoalDatasetData
        {
            TargetWord = word.Text, Correct = word.Text, Distractor1 = word.Wrong[0], Distractor2 = word.Wrong[1],
            ClozeSentence = word.Gapped.Replace("…", "_"), FullSentence = word.Gapped.Replace("…", word.Text),
            SpellingGameBlanks = WithBlanks(word.Text), ReminderVideo = FilmOf(word),
        }), each: Each, first: 0).With<GalacticGoalDatasetData>(q => [VocabularyWord.InEnglish(q.TargetWord).Gapped]);

    /// <summary>A word whose first two vowels are missing.</summary>
    static string WithBlanks(string word)
    {
        var letters = word.ToCharArray();
        foreach (var i in Enumerable.Range(0, letters.Length).Where(i => "aeiou".Contains(word[i])).Take(2)) letters[i] = '_';
        return new(letters);
    }
}
