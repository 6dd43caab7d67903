using NV.Activities.GalacticGoal;

namespace NV.Baker.English;

static class GalacticGoalScene
{
    const string Skill = "Vocabulary", Spelling = "Spelling";
    const int Each = 5;

    /// <summary>
    /// The child throws a ball past the keeper into the goal with the word that a sentence lacks, and then completes the word's spelling.
    /// </summary>
    [Recipe("2-4", Trains.Games, after: "WordMaze")]
    static Activity GalacticGoal()
    {
        StateMachine play = new("Gameplay"), keeps = new("Keeper");
        Var<string> sentence = play.Text("Sentence"), word = play.Text("TargetWord"), blanks = play.Text("SpellingHint");
        play.Int("progressUnits");
        play.Float("ballSpeed", 8);
        foreach (var flag in (string[])["gameOver", "IsLastWord"]) play.Bool(flag);
        play.Text("WordVideo");
        foreach (var goal in (string[])["TargetGoal", "CorrectWordGoal"]) play.Thing(goal);
        var picture = new Sketch();
        var bubble = picture.Mascot.Tells(150, BubbleAt.Left);
        var goals = picture.Answers("answer", Stage.Becomes("goal-pod-light"));
        goals.Writable();
        SceneObject ball = Stage.Art("comet-ball", 88).Named("ball").At(400, 460), keeper = Stage.Art("octopus-keeper", 225).At(719, 368),
            thrower = Stage.Art("space-thrower", 230).At(236, 421);
        var cards = goals._cards.Select(card => card.Object).ToArray();
        var machines = cards.Select(card => Goal(card)).ToArray();
        var script = new GalacticGoal
        {
            _json = "questions", _activityFSM = play, _sentenceFSM = play, _spellingFSM = play, _gameFSM = play, _ballFSM = play,
            _bluePlayerAIFSM = keeps, _sentence = bubble._word.Object.GetOrAdd<SmartText>(),
            _wordSlots = [.. goals._cards.Select(card => card._word.Get<SmartText>()!)], _wordGoalTopFSM = machines[0],
            _wordGoalMiddleFSM = machines[1], _wordGoalBottomFSM = machines[2], _redPlayer = thrower, _bluePlayer = keeper, _ball = ball,
        };
        var follower = new Keeper { _machine = keeps };
        keeper.Add(follower);
        keeps.Thing("TargetGoal");
        keeps.States = [new("Wait") { On("TrackBall", "Track") }, new("Track") { Call(follower, k => k.Follow()), Then("Wait") }];
        goals.Object.Add(goals._way = new ThrowWay { _script = script, _carried = ball, _seconds = 0.3f });

        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("TotalQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            AnswersPerQuestion = 2, CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
        };
        var scored = play.Text("Scored");
        var shoots = goals.Ask(rounds, bubble, "Which word fits?", es: "¿Qué palabra va aquí?", Skill, sentence,
            Call(script, s => s.LoadNextSentence()), Call(script, s => s.SaidSentence, sentence), Call(goals, g => g.DealMarked()))
            .In([.. picture.Layers, thrower, keeper, ball]).Fills(bubble, scored);
        shoots.Tell = [Call(goals, g => g.Right, scored), .. shoots.Tell];

        var heard = Stage.Heard();
        var paper = Stage.JudgedCard(620, 150);
        var letters = Stage.LetterBoard(Enumerable.Range(0, 6).Select(_ => Stage.LetterOnTile(78, 84)),
            Enumerable.Range(0, 12).Select(_ => Stage.LetterGap(50, 74)), paper, (790, 330), (790, 490), 54, 94);
        var choices = play.Declare<string[]>("Choices", []);
        paper.Object.At(790, 330);
        var asks = picture.Mascot.Asks("Spell the word.", BubbleAt.Left);
        var spells = Stage.Spelling(play, letters, heard, Spelling,
            [
                Call(script, s => s.LoadNextSpellingGameBlank()), Call(heard, h => h.Show(word)), Call(asks, a => a.Show(word)),
                Call(script, s => s.Letters, choices), Call(letters, b => b.DealGaps(choices, blanks)),
            ],
            Stage.AsksWord(play, heard, "Put the missing letters into the word", es: "Pon las letras que faltan en la palabra"));
        (spells.Name, spells.Things) = ("Spell", [picture.Mascot.Object, thrower, heard.Object, letters.Object, asks.Object]);
        return Stage.Activity(picture.Place, script, play, Questions(),
            [.. Stage.Play(rounds, picture.Mascot, shoots, spells), new("Keeper's machine") { keeps }], $"{Skill},{Spelling}");
    }

    /// <summary>The ball has come to a goal.</summary>
    static StateMachine Goal(SceneObject card)
    {
        var machine = new StateMachine("Goal") { States = [new("Wait")] };
        card.Add(machine);
        return machine;
    }

    static Questionnaire Questions() => Questionnaire.Of(VocabularyWord.English
        .Where(word => word.Grade is "2" or "3" or "4" && word.Text.Length is > 3 and < 11)
        .InGrades(word => word.Grade, Each, "galaxy").SelectMany(words => words)
        .Select(word => new GalacticGoalDatasetData
        {
            TargetWord = word.Text, Correct = word.Text, Distractor1 = word.Wrong[0], Distractor2 = word.Wrong[1],
            ClozeSentence = word.Gapped.Replace("…", "_"), FullSentence = word.Gapped.Replace("…", word.Text),
            SpellingGameBlanks = WithBlanks(word.Text),
        }), each: Each, first: 0).With(VocabularyWord.English.Select(word => word.Gapped));

    /// <summary>The first two vowels are missing.</summary>
    static string WithBlanks(string word)
    {
        var letters = word.ToCharArray();
        foreach (var i in Enumerable.Range(0, letters.Length).Where(i => "aeiou".Contains(word[i])).Take(2)) letters[i] = '_';
        return new(letters);
    }
}
