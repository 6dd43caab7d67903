using NV.Activities.escribeconmigo;

namespace NV.Baker.Spanish;

static class EscribeConmigoScene
{
    const int Rungs = 6;
    const float RungHeight = 78, LadderX = 1016, Ground = 582;

    static readonly PictureWord[] _words = [.. PictureWord.Alternate(PictureWord.Spanish
        .Where(word => word.Text.Length is >= 3 and <= 6 && word.Text.IndexOfAny([' ', 'k', 'w']) < 0) // letters of few Spanish words
        .InChanceOrder("escribe")).Take(30).OrderBy(word => word.Text.Length)];

    /// <summary>
    /// The child writes the word of a picture with beans, and a monkey climbs a beanstalk: it learns to write words, accents included.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity EscribeConmigo()
    {
        StateMachine play = new("Playground"), ladder = new("Ladder");
        var picture = Prompts.PicturePanel(130);
        picture._isOnlyHeard = true;
        var paper = Boards.FloatingVerdict();
        var board = Letters.Board(Enumerable.Range(0, 5).Select(i => Letters.On("letter-bean", 104, i, Flowers)),
            Enumerable.Range(0, 4).Select(_ => Letters.PlaceOn("soil-hole", HoleHeight, "soil-flower", HoleHeight)), paper,
            (610, 512), (625, 136), 140, 110);
        board._marksEnd = true;
        var script = new EscribeConmigo
        {
            _json = "questions", _playgroundFsm = play, _ladderFsm = ladder,
            _letterSounds = [.. "abcdefghijklmnñopqrstuvwxyz".Select(letter => Voice.Di(SoundOf(letter.ToString())))],
            _dragMultiChoiceComponent = board.Object.Get<DragMultipleChoice>()!,
        };
        var heard = _words.Where(word => word.Sounds.Length > 0).ToList();
        script._words = [.. heard.Select(word => WithoutAccents(word.Text))];
        script._soundsInWords = [.. heard.SelectMany(word => LetterSounds.LetterByLetter(word.Text))
            .Select(sound => sound == null ? null : (AudioClip?)Voice.Di(sound))];

        const string Json = "QuestionData/JsonData/";
        play.Int(Json + "QuestionNumber");
        play.Bool(Json + "IsHighFrequencyWord");
        play.Declare<string[]>("QuestionData/TargetWordWithAccentLetters", []);
        play.Text(Json + "TargetWordwithCorrectAccents");
        Var<string> word = play.Text("Word"), plain = play.Text(Json + "TargetWordNoAccent"),
            skill = play.Text(Json + "SkillName");
        var letters = play.Declare<string[]>(Json + "AvailableLetters", []);
        var sounds = play.Declare<AudioClip?[]>("AssetData/AlphabetSounds", []);

        var mascot = Cast.Mascot().At(246, 520);
        var asks = mascot.Asks("Escribe la palabra.", BubbleAt.Above, 250, above: 86);
        var spelling = Letters.Spelling(play, board, picture, skill,
            [Call(script, s => s.Word, word), Call(picture, p => p.Show(word)), Call(board, b => b.Deal(letters, plain))],
            Voice.AsksWord(play, picture, "Write the word", es: "Escribe la palabra"));
        spelling.Tell =
        [
            Call(board, b => b.ShowRightAloud(sounds)), Call(script, s => s.SetCorrectAccents()),
            new Send("Climb", ladder),
        ];
        play.States = States.Questions(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), Total = play.Int("ActivityData/JsonData/TotalQuestions"),
        }, mascot, [spelling], isTest: false, new State("Ladder") { Call(script, s => s.SetupLadder()), Then("Next") });
        return Stage.Activity("beanstalk", script, play, Questions(),
        [
            Stage.Group("Packet", Art.Of("seed-packet", 230), picture.Object.Beside(0, 3)).At(250, 146),
            Art.Of("bean-cloud", 140).At(625, 194), mascot.Object, asks.Object, board.Object, MakeLadder(ladder),
        ]);
    }

    const float HoleHeight = 160;

    /// <summary>Lets the bean become the flower that grows out of its hole.</summary>
    static IEnumerable<ClipKeys> Flowers(Moving bean)
    {
        const float Moment = 0.1f;
        var flower = Art.Of("soil-flower", HoleHeight);
        flower.LocalScale = new(1, 0, 1);
        bean.Body.Add(flower);
        flower.Index = bean.Look.Index + 1;
        return
        [
            new ScaleKeys(bean.Look, (0, 1), (Moment, 0)),
            new ScaleKeys(flower, (0, new Vector3(1, 0, 1)), (Moment, new Vector3(1, 0.5f, 1)),
                (0.45f, Vector3.One)) { Ease = Ease.OutBack },
            Motions.Moves(bean.Sign!, (0, 0, 0), (0.45f, 0, -25)),
        ];
    }

    static SceneObject MakeLadder(StateMachine machine)
    {
        var rungs = Enumerable.Range(0, Rungs).Select(i => Texts.Fitting(30, 124).At(LadderX, Ground - (i + 0.5f) * RungHeight))
            .ToArray();
        SceneObject[] leaves = [.. rungs.Select((_, i) => Stage.Group("Leaf", Art.Of("beanstalk", RungHeight).Beside(0, -RungHeight / 2))
            .At(LadderX, Ground - i * RungHeight))];
        var top = Stage.Group("Top", Art.Of("beanstalk-bud", RungHeight), Art.Of("monkey", 96)).At(LadderX, Ground - RungHeight / 2);
        var ladder = new Ladder { _rungs = [.. rungs.Select(rung => rung.Get<Label>()!)], _leaves = leaves, _climber = top,
            _step = RungHeight / Stage.PixelsPerUnit };
        var words = machine.Declare<string[]>("QuestionData/TargetWords", []);
        Var<int> rung = machine.Int("Rung");
        var word = machine.Text("Word");
        machine.States =
        [
            new("Wait") { On("Climb", "Climb") },
            new("Climb") { new Pick(words, rung, word), Call(ladder, l => l.Climb(rung, word)), new Add(rung, 1), Then("Wait") },
        ];
        var thing = Stage.Group("Ladder", [Art.Of("soil-hole", 150).At(LadderX, Ground - 20), .. leaves, .. rungs, top]);
        thing.Add(ladder);
        thing.Add(machine);
        return thing;
    }

    static string SoundOf(string letter) => LetterSounds.Find(letter, SpokenLanguage.Spanish)
        ?? letter switch { "h" => "hache", "w" => "doble u", _ => "equis" };

    static Questionnaire Questions() => Questionnaire.Of(_words.Select(word =>
        {
            var plain = WithoutAccents(word.Text);
            return new EscribeConmigo.EscribeConmigoQuestionData
            {
                SkillName = "Escribir palabras", TargetWordNoAccent = plain, TargetWordwithCorrectAccents = word.Text,
                AvailableLetters = plain.LettersBefore(plain + Letters.Others(plain, 2, withVowel: true)),
                Ishighfrequency = word.Grade == "K" ? "y" : "n",
            };
        }), each: 6);

    /// <summary>A word without its accents. An ñ is a letter of its own, and stays.</summary>
    static string WithoutAccents(string word) =>
        string.Concat(word.Select(letter => letter == 'ñ' ? "ñ" : letter.ToString().RemoveDiacritics()));
}
