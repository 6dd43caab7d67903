using System.Globalization;
using System.Numerics;
using NV.Activities.AffixAction;
using NV.Activities.Fireball;
using NV.Activities.PrefijosYSufijosIntroduccion;
using NV.Activities.WordSurvivor;
using NV.Activities.WordVideos;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;
using Forms = NV.Activities.AConjugarPractica.AConjugarPractica;
using Rules = NV.Activities.GramaticaIntroduccion.GramaticaIntroduccion;

namespace NV.App.Tests;

/// <summary>Scripts of activities in which words and sentences are built.</summary>
public sealed class WordBuildingTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("big|g|er", "bigger", 0, false), InlineData("big|g|er", "bigger", 1, true),
        InlineData("unhapp|i|ness", "unhappiness", 0, true)]
    public void Only_the_letter_at_the_place_of_the_change_is_the_new_one(string marks, string word, int occurrence, bool isRight)
    {
        Texts("string_CorrectAnswer", "string_SpellingPrefix", "string_SpellingRoot", "string_SpellingSuffix",
            "string_correctSpellingPiece");
        Numbers("timesPlayed", "numQuestions", "questionNumber", "int_NumWordParts", "int_highlightIndex", "int_highlightLength",
            "int_correctSpellingOccurrence");
        Switches("bool_temp", "bool_NeedPrefix", "bool_NeedSuffix", "bool_NeedSpellingChange", "bool_MultipleSpellingChanges",
            "bool_CorrectLetterClicked");
        _play.Declare<SceneObject?[]>("array_Columns", []);
        _play.Declare<Vector3>("vector_popUpBoxVector");
        _play.Thing("popUpBox");
        SceneObject few = Box(7), many = Box(9);
        var script = Add(new AffixAction
        {
            _gameplayFSM = _play, _fullWord = Text("word"), _popUpBox1 = few, _popUpBox2 = many,
            Json = Datasets($$"""{ "NeedsSuffix": "True", "CorrectRoot": "a", "TargetWord": "{{word}}", "SpellingMarks": "{{marks}}", "AvailableMoves": 8 }"""),
        });
        script.Setup(1);
        script.SetupQuestion();
        Assert.Equal((2, marks.IndexOf('|'), true), (_play.Get<int>("int_NumWordParts"), _play.Get<int>("int_highlightIndex"),
            _play.Get<bool>("bool_NeedSpellingChange")));
        Assert.Equal((false, true, 8), (few.IsActive, many.IsActive, many.Children.Count(marker => marker.IsActive)));
        Assert.Equal((true, false, false), (script.AllClicked("", "play", "able"), script.AllClicked("", "", "able"),
            script.AllClicked("", "play", "")));

        script._fullWord.OnAccessiblityClick(new() { Word = marks.Split('|')[1], Instance = occurrence });
        Assert.Equal(isRight, _play.Get<bool>("bool_CorrectLetterClicked"));
    }

    /// <summary>The last marker may go with a right part. Whoever errs after that has no move left.</summary>
    [Fact]
    public void Markers_stay_used_up()
    {
        var (markers, box) = (Add(new MoveMarkers()), Box(2));
        for (var move = 1; move <= 3; move++)
        {
            markers.Use(box);
            Assert.Equal(move > 1, markers.IsUsedUp);
        }
    }

    [Fact]
    public void Words_that_were_missed_come_again_in_the_order_of_their_first_miss()
    {
        Texts("wordPartObjectString", "wordPartString", "skillName", "rewardVideoName");
        Numbers("progressBarQuestionNum", "scoringQuestionNum", "incorrectAnswerIndex");
        Switches("shouldScore");
        _play.Declare<AudioClip?>("targetAudio");
        var time = new StateMachine("Time");
        time.Int("seconds", 75);
        SceneObject digits = Group(4, _ => Written(new("Digit"))),
            bases = Group(9, _ => new("Base"));
        var cards = Enumerable.Range(1, 3).Select(number =>
        {
            var machine = new StateMachine("Card");
            machine.Bool("isPreviousAnswer");
            return Written(new($"card{number}") { new Clickable(), new InteractiveAudio { AudioClips = [null] }, machine });
        }).ToArray();
        AudioClip heard = "answer1_3", other = "answer2_3";
        var game = Add(new NV.Activities.FireballRebuildTest.FireballRebuildTest
        {
            _gameplayFsm = _play, _timeFsm = time, _cardsParent = Group(3, i => cards[i]), _scoreBoardBaseParent = bases,
            _timerParent = digits, _answerAudioClips = [heard, other], _json = new()
            {
                Text = $$"""{ "Datasets": [ { "Dataset": 32, "WordPart": "ful", "Questions": [ {{string.Join(", ", Enumerable.Range(1, 3).Select(i =>
                    $$"""{ "Target": "right{{i}}", "Distractor1": "b", "Distractor2": "c" }"""))}} ] } ] }""",
            },
        });
        game.Setup(32);
        Assert.Equal(("-ful", true), (_play.Get<string>("wordPartObjectString"), _play.Get<bool>("shouldScore")));
        game.OnIncorrectAnswer(2, cards[1], false);
        game.OnIncorrectAnswer(0, cards[2], false);
        game.OnIncorrectAnswer(2, cards[2], false); // keeps its place
        game.OnIncorrectAnswer(1, cards[2], true); // is known already
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(q => game.ShouldContinueQuestionSegment(WordPartGame.Review, q)));

        game.SetupQuestion(WordPartGame.Review, 0);
        Assert.Equal((2, "wba_right3", heard), (_play.Get<int>("progressBarQuestionNum"), _play.Get<string>("skillName"),
            _play.Get<AudioClip?>("targetAudio")));
        Assert.Equal(other, cards[1].Get<InteractiveAudio>()!.AudioClips[0]);
        Assert.Equal([false, false, true], cards.Select(card => card.Get<StateMachine>()!.Get<bool>("isPreviousAnswer")));

        game.SetupOutro(5);
        Assert.Equal("0115", string.Concat(digits.Children.Select(digit => digit.Get<SmartText>()!.Text)));
        Assert.Equal((5, "rewardVideo3"), (bases.Children.Count(one => one.IsActive), _play.Get<string>("rewardVideoName")));
    }

    [Theory]
    [InlineData("cat", "The cat can't concatenate.", "The ______ can't concatenate."),
        InlineData("fast", "Fast cars race.", "______ cars race."),
     InlineData("dog", "No word here.", "No word here."), InlineData("(x)", "Write (x) here.", "Write ______ here.")]
    public void Only_whole_words_are_left_out_of_a_sentence(string word, string sentence, string shown)
    {
        Numbers("TotalQuestions");
        Texts("TargetSentence");
        var words = Enumerable.Range(0, 3).Select(_ => Written(new("Gate") { new Clickable() }).Get<SmartText>()!).ToList();
        var maze = new WordMaze
        {
            _words = words, _sentence = Text("sentence"), _sentenceSpriteBG = new(), _json = new()
            {
                Text = $$"""{ "4": { "QuestionDatas": [ { "TargetWord": "{{word}}", "DistractorOne": "a", "DistractorTwo": "b", "TargetSentenceText": "{{sentence}}" } ] } }""",
            },
        };
        _test.Scene.Add(new SceneObject("script") { maze, _play });
        maze.Setup(4);
        maze.SetupQuestion(0, 2);
        Assert.Equal(shown, maze._sentence.Text);
        Assert.Equal(word, words.Single(text => CorrectAnswer.IsRight(text.Object)).Text);
    }

    [Theory]
    [InlineData("jump", "She jumps high.", "jumps"), InlineData("Jump", "They jumped it.", "jump"),
        InlineData("a (b", "Is a (b here?", "a (b"),
     InlineData("dog", "A cat.", "")]
    public void A_word_is_found_in_its_sentence_with_an_ending(string word, string sentence, string found)
    {
        Numbers("totalQuestionCount");
        Switches("hasIntroVideo", "IsPreposition", "showCue");
        Texts("Word1", "sentenceText", "word", "highlightWord");
        var script = Add(new WordVideos { gameFsm = _play, Json = Datasets($$"""{ "Word": " {{word}} ", "Sentence": "{{sentence}}", "Cue": true }""") });
        script.Setup(1);
        script.SetupQuestion(0);
        Assert.Equal((word, found, true), (_play.Get<string>("word"), _play.Get<string>("highlightWord"), _play.Get<bool>("showCue")));
    }

    [Theory, InlineData(0), InlineData(22)]
    public void A_dataset_that_is_not_there_gives_way_to_the_base_one(int dataset)
    {
        var script = Add(new WordSurvivor
        {
            jsonFile = new()
            {
                Text = $$"""{ "Datasets": { {{string.Join(", ", Enumerable.Range(1, 21).Select(number =>
                    $$""" "{{number}}": [ { "Question": { "TargetWord": "word{{number}}" } } ] """))}} } }""",
            },
        });
        Assert.Equal(-1, script.GetNumberOfQuestions());
        script.SetupScene(dataset);
        Assert.Equal(1, script.GetNumberOfQuestions());
        Assert.Equal([$"Selected Dataset ({dataset}) out of range.",
            $"Failed to load dataset {dataset} from Json. Attempting to load dataset #21 (base dataset) instead."],
            _test.Log.Where(line => line.Contains("dataset", StringComparison.OrdinalIgnoreCase) && !line.StartsWith("Total")));
        Assert.True(script.RegisterAnswer(true));
    }

    [Theory]
    [InlineData("prefijos", "re-", "recrear", "crear", "."), InlineData("sufijos", "-ero", "cerotero", "cerot", "más.")]
    public void An_affix_is_taken_off_once_and_at_its_own_side(string kind, string affix, string word, string rest, string after)
    {
        Texts("TargetFIX", "Pre", "Post", "Sentence", "FullSentence");
        Switches("IsPrefix", "ForceEng");
        foreach (var list in (string[])["WholeWordTarget", "SentenceTarget", "Distractors", "MazeDistractors"])
            _play.Declare<string[]>(list, []);
        var script = Add(new PrefijosYSufijosIntroduccion
        {
            _gameplayFSM = _play, PrePart = Text("before"), PostPart = Text("after"), _json = Datasets($$"""
                { "PartOfSpeechType": "{{kind}}", "TargetPrefixSuffix": "{{affix}}", "BaseWord": "base", "WholeWordTarget": "{{word}}",
                  "SentenceBeforeBreak": "Voy a", "SentenceAfterBreak": "{{after}}", "SentenceTarget": "{{word}}" }
                """),
        });
        script.SetupDataset(1);
        script.SetupQuestion(0);
        script.SwapWords(0);
        Assert.Equal(rest, (kind == "prefijos" ? script.PostPart : script.PrePart)!.Text);
        script.SetupMaze(0);
        Assert.Equal($"Voy a {word}{(after == "." ? "" : " ")}{after}", _play.Get<string>("FullSentence"));
    }

    [Theory]
    [InlineData("desatar", "des-", "|des|atar"), InlineData("lector", "-or", "lect|or|"), InlineData("cansar", "des-", "cansar")]
    public void The_part_that_changes_a_word_stands_out_in_it(string word, string affix, string shown)
    {
        Texts("skillName", "targetAffix", "sentenceCompleteWithBlank", "sentenceCompleteNoBlank");
        Numbers("questionNumber", "totalQuestions");
        Switches("affixesArePrefixes");
        _play.Declare<string[]>("options", []);
        var script = Add(new NV.Activities.PrefijosYSufijosPractica.PrefijosYSufijosPractica
        {
            _gameplayFSM = _play, _json = Datasets($$"""
                { "PartOfSpeech": "x", "TargetPrefixSuffix1": "{{affix}}", "Target": "{{word}}", "SentenceBeforeBreak": "Voy a" }
                """),
        });
        script.SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal(shown.Split('|') is [var before, var part, var after] ? before + part.InGreen() + after : shown, script.Marked);
    }

    [Fact]
    public void Robots_take_turns_and_the_review_knows_the_endings()
    {
        Texts("skillName", "stem", "correctEnding", "verb", "typeOfVerb", "pronoun");
        Numbers("totalQuestions", "endingIndex", "endingLength", "pronounLength");
        _play.Declare<string[]>("verbTexts", []);
        var inPlay = _play.Declare<SceneObject?[]>("robotsInPlay", [null, null, null]);
        var robots = new StateMachine("Robots");
        var seconds = robots.Float("questionTimer", 1.9f);
        var script = Add(new Forms
        {
            _gameplayFSM = _play, _whackAMoleFSM = robots,
            _json = Datasets("""
                { "Pronoun": "yo", "Verb": "hablar", "Stem": "habl", "CorrectEnding": "o", "Correct": "hablo", "Distractor1": "hablas" }
                """),
        });
        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal(["hablo", "hablas"], _play.Get<string[]>("verbTexts")!);
        Assert.Equal("yo\nhablo", script.SetupReviewRobotText(0));
        Assert.Equal((7, 1, 2), (_play.Get<int>("endingIndex"), _play.Get<int>("endingLength"), _play.Get<int>("pronounLength")));

        var last = 0;
        for (var round = 0; round < 10; round++)
        {
            var turn = new List<int>();
            for (var i = 0; i < 3; i++) turn.Add(script.GetRandomRobot(last, round * 3 + i));
            Assert.Equal([0, 1, 2], turn.Order());
            Assert.NotEqual(last, turn[0]);
            last = turn[^1];
        }
        inPlay.Value = [null, null];
        Assert.Equal((1, 0), (script.GetRandomRobot(0, 5), script.GetRandomRobot(1, 6)));

        script.UpdateQuestionTimer(true);
        Assert.Equal(2, seconds.Value);
        for (var i = 0; i < 9; i++) script.UpdateQuestionTimer(false);
        Assert.Equal(0.25f, seconds.Value);
    }

    [Fact]
    public void Each_kind_of_item_is_played_by_its_machine_which_learns_only_what_it_has_variables_for()
    {
        Numbers("TotalQuestions");
        var machines = Enumerable.Range(0, 7).Select(i =>
        {
            var machine = new StateMachine(i.ToString(CultureInfo.InvariantCulture)) { States = [new("Wait") { new Transition("Continue",
                "Play") }, new("Play")] };
            machine.Thing("PartLastPlayed");
            _test.Scene.Add(new SceneObject($"part {i}") { machine });
            return machine;
        }).ToArray();
        var (sort, outro) = (machines[4], machines[6]);
        Var<string[]> items = sort.Declare<string[]>("SortItemsA", []), left = sort.Declare<string[]>("DragablesLeft", []);
        var script = Add(new Rules
        {
            _gameplayFSM = _play, _instructionAnimationFsm = machines[0], _reviewAnimationFsm = machines[1],
            _instructionScreenFsm = machines[2],
            _multipleChoiceFsm = machines[3], _sortFsm = sort, _twoChoicesFsm = machines[5], _outroFsm = outro,
            _json = Datasets("""{ "QuestionType": "Sort", "SortItemsA": ["a", "b"], "SortItemsB": ["c"], "DropAreasText": ["d", "e"] }""",
                """{ "QuestionType": "Dance" }"""),
        });
        _test.Step();
        script.SetupDataset(1);
        script.RunQuestion(0);
        Assert.Equal(("Play", "Wait"), (sort.ActiveStateName, outro.ActiveStateName));
        Assert.Equal(items.Value, left.Value);
        Assert.Empty(_test.Log);
        script.RunQuestion(1);
        Assert.Equal(("Play", sort.Object), (outro.ActiveStateName, outro.Get<SceneObject?>("PartLastPlayed")));
        Assert.Equal(["Grammar Intro - Unknown question type."], _test.Log);
    }

    void Texts(params string[] names) => Array.ForEach(names, name => _play.Text(name));
    void Numbers(params string[] names) => Array.ForEach(names, name => _play.Int(name));
    void Switches(params string[] names) => Array.ForEach(names, name => _play.Bool(name));

    static TextAsset Datasets(params string[] questions) => new()
    {
        Name = "questions", Text = $$"""{ "Datasets": { "1": [ {{string.Join(", ", questions.Select(question => $$"""{ "Question": {{question}} }"""))}} ] } }""",
    };

    T Add<T>(T script) where T : Component
    {
        _test.Scene.Add(new SceneObject("script") { script, _play });
        return script;
    }

    SceneObject Box(int markers) => _test.Scene.Add(Group(markers, _ => new("marker")));

    static SceneObject Group(int count, Func<int, SceneObject> make)
    {
        var group = new SceneObject("group");
        for (var i = 0; i < count; i++) group.Add(make(i));
        return group;
    }

    SmartText Text(string name) => _test.Scene.Add(Written(new(name))).Get<SmartText>()!;

    static SceneObject Written(SceneObject thing)
    {
        thing.Add(new Label(""));
        thing.Add(new SmartText());
        return thing;
    }
}
