using NV.Activities;
using NV.Activities.PreAndPlacementTest;
using NV.Activities.TestFramework;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Network.Cloud.Session;
using NV.Network.Cloud.Tests.TestInstance;
using NV.Network.Cloud.Tests.TestSection;
using Xunit;

namespace NV.App.Tests;

/// <summary>What the runners of tests record, and what they tell players, without any scene.</summary>
public sealed class TestRunnerTests : IDisposable
{
    const string Start = "2026-03-01T09:00:00.5000000+01:00", End = "2026-03-01T09:01:07.7500000+01:00";

    readonly ActionFixture _scene = new();

    public void Dispose() => _scene.Dispose();

    [Fact]
    public void An_answer_has_its_whole_time_its_clicks_and_counts_once()
    {
        var runner = Begin(new PreAndPlacementTestManager(), Question("Layout", ["a", "b", "c"], "b"), Question("Layout", ["a", "b"]),
            Question("Layout", ["a", "b", "c"], "a", "c"), Question("Layout", ["a", "b", "c"], "a", "b", "c"));
        runner.OptionClicked("a");
        runner.OptionClicked("b");
        runner.OptionClicked("b");
        runner.SaveQuestionData("b", Start, End);
        runner.SaveQuestionData("b", Start, End);
        Assert.Equal(1, runner.NumberOfCorrectQuestions());
        var answer = Assert.Single(Record(runner));
        Assert.Equal(("03/01/2026 09:00:00+01:00", "03/01/2026 09:01:07+01:00"), (answer.TimeStarted, answer.TimeCompleted));
        Assert.Equal(["a 1 False 0", "b 2 True 67250", "c 0 False 0"], Options(answer));

        Go(runner, 1); // nothing is right there, and what was chosen is kept all the same
        runner.SaveQuestionData("a", "yesterday", End);
        Assert.Contains("[PPT] Invalid timestamp received for question ID: 1", _scene.Log);
        Assert.Equal(["a 0 True 0", "b 0 False 0"], Options(Record(runner)[1]));

        Go(runner, 2);
        runner.SaveQuestionData(["a", "b", "c"], Start, End);
        Assert.Equal(2, runner.NumberOfCorrectQuestions());
        Go(runner, 3);
        runner.SaveQuestionOrder(["a", "nothing"], Start, End);
        Assert.Equal(3, Record(runner).Count);
        runner.SaveQuestionOrder(["a", "c", "b"], Start, End);
        Assert.Equal(["a 0 False 67250", "c 0 False 67250", "b 0 False 67250"], Options(Record(runner)[3]));
        Assert.Equal((2, false), (runner.NumberOfCorrectQuestions(), runner.DidMasterTestSection()));
    }

    [Fact]
    public void Things_that_look_alike_may_stand_for_each_other_and_strange_ones_are_wrong()
    {
        var spelled = Question("EspanolSpellWords", ["p", "a1", "p2", "a2", "x"], "p", "a1", "p2", "a2");
        foreach (var option in spelled.testQuestionTestOptions) option.text = option.testOptionId[..1];
        var other = Question("EspanolSpellWords", ["a", "b"], "a", "b");
        var runner = Begin(new TestFramework(), spelled, other);
        runner.SaveQuestionOrder([new("p2"), new("a2"), new("p"), new("a1")], Start, End, true);
        Assert.Equal(["p 0 True 67250", "a1 0 True 67250", "p2 0 True 67250", "a2 0 True 67250"], Options(Record(runner)[0]));
        Go(runner, 1);
        runner.SaveQuestionOrder([new("a"), null, new("b")], Start, End, false);
        Assert.Contains("Could not find optionId [optionIDisNull] in current test question 1", _scene.Log);
        runner.SaveQuestionOrder([new("a"), null, new("b")], Start, End, true);
        Assert.Equal(["a 0 False 67250", "b 0 False 67250"], Options(Record(runner)[1]));
    }

    [Fact]
    public void Players_get_what_they_have_a_variable_for()
    {
        var question = Question("EspanolSpellWords", ["a", "b"], "b");
        question.text = "calle, perro, ocho";
        question.testPassage = new() { passageId = "first-second", text = "One|Two" };
        var runner = Begin(new TestFramework(), question, Question("Layout", ["a"]));
        var player = Go(runner, 0)!.Get<StateMachine>()!;
        Assert.Equal(("cale, pero, oco", "second", 2),
            (player.Get<string>("input/testQuestionText"), player.Get<string>("input/testPassageId"),
            player.Get<int>("input/testPlayerTimesPlayed")));
        Assert.Equal(["a", "b"], player.Get<string[]>("input/testOptionIds")!);
        Assert.Equal([false, true], player.Get<bool[]>("input/testOptionTargets")!);
        Assert.Same(runner, player.Get<Component?>("input/testFramework"));
    }

    [Theory]
    [InlineData("""{"TestSectionInstanceId":"turn","TestQuestionInstances":[{"TestQuestionId":"1"},{"TestQuestionId":"0"}]}""", "1", 2, 1)]
    [InlineData("""{"TestSectionInstanceId":"turn","TestQuestionInstances":[{"TestQuestionId":"1"}]}""", "many", 1, 0)]
    [InlineData("""{"TestSectionInstanceId":"another","TestQuestionInstances":[{"TestQuestionId":"1"}]}""", "1", 0, 0)]
    [InlineData("""{"TestSectionInstanceId":"turn","TestQuestionInstances":[{"TestQuestionId":"1"},{"TestQuestionId":"old"}]}""", "1", 0, 0)]
    [InlineData("{broken", "1", 0, 0)]
    [InlineData("", "1", 0, 0)]
    public void An_interrupted_test_goes_on_and_another_one_begins(string saved, string correct, int answers, int right)
    {
        SessionData.Instance.ActivitySpecificData = new() { ["TestSectionInstance"] = saved, ["QuestionsCorrect"] = correct };
        var runner = Begin(new PreAndPlacementTestManager(), Question("Layout", ["a"], "a"), Question("Layout", ["a"], "a"),
            Question("Layout", ["a"], "a"));
        Assert.Equal((answers, right), (Record(runner).Count, runner.NumberOfCorrectQuestions()));
        Assert.Equal(3, Enumerable.Range(0, 3).Count(number => (Go(runner, number) == null) == Record(runner)
            .Exists(answer => answer.TestQuestionId == $"{number}")));
        var framework = Begin(new TestFramework(), Question("Layout", ["a"], "a"), Question("Layout", ["a"], "a"));
        Assert.Equal(answers > 0, framework.HasResumedTest());
    }

    [Fact]
    public void A_question_is_read_into_passages_and_answers()
    {
        var both = Question("PassageComprehensionCompareContrast", ["a", "b"], "a");
        both.testPassage = new() { passageId = "1/2", text = "<b>One</b>[INLINE]cat_illustration[INLINE]first|Two[INLINE] \n[INLINE]second" };
        var single = Question("Layout", ["heard", "seen", "written"], "seen");
        single.testPassage = new() { passageId = "2" };
        var options = single.testQuestionTestOptions;
        options[0].mediaItems = [new() { mediaName = "moo", mediaType = "Audio" }];
        options[1].mediaItems = [new() { mediaName = "cow", mediaType = "Image" }, new() { mediaName = "moo", mediaType = "Audio" }];
        (options[0].text, options[1].text) = ("", "");
        var runner = Begin(new PreAndPlacementTestManager(), both, single);
        Go(runner, 0);
        Assert.Equal([["<b>One</b>", "cat_illustration", "first"], ["Two", "second"]], runner.Content.Passages);
        Assert.Equal("<b>One</b>\n\nfirst\n\nTwo\n\nsecond", runner.Content.PassageText);
        Go(runner, 1);
        Assert.Equal([["Two", "second"]], runner.Content.Passages); // where it stood
        Assert.Equal([("moo", true), ("cow", false), ("written", false)],
            runner.Content.Choices.Select(choice => (choice.Said, choice.IsOnlyHeard)));
    }

    [Fact]
    public void Players_get_the_options_by_name_and_what_the_question_holds()
    {
        var both = Question("PassageComprehensionCompareContrast", ["a", "b"], "a");
        both.testPassage = new() { passageId = "112/5", text = "One|Two" };
        var single = Question("Layout", ["x", "y", "z"], "x", "z");
        single.testPassage = new() { passageId = "12", text = "Twelve" };
        var runner = Begin(new PreAndPlacementTestManager(), both, single);
        Go(runner, 1);
        Assert.False(runner.HasThisPassagePlayedBefore()); // 12 isn't 112
        single.testPassage.passageId = "112";
        Assert.True(runner.HasThisPassagePlayedBefore());

        SceneObject options = new("Options") { new SceneObject("default"), new SceneObject("default"), new SceneObject("default"),
            new SceneObject("default") };
        _scene.Scene.Add(options);
        runner.SetGameObjectsOptionNames(options);
        Assert.Equal(["x", "y", "z", "default"], options.Children.Select(child => child.Name));
        Assert.False(options.Children[3].IsActive);
        Assert.Equal("z", runner.SetOptionsCorrectOrIncorrect(options)!.Name);
        Assert.Equal("Twelve\n", runner.GetPassageText());
        Assert.Equal("A <u>cat</u> is <u>cat</u>__.", runner.SwapUnderlineWithUnderlinedWord("A ___ is _____.", "cat"));
    }

    [Fact]
    public void Of_several_sentences_the_last_one_is_chosen_and_one_that_the_passage_repeats_is_one_option()
    {
        var question = Question("PassageComprehensionSelectText", ["Again.", "Once.", "End."], "Once.");
        question.testPassage = new() { text = "Again. Once. Again. End." };
        var runner = Begin(new PreAndPlacementTestManager(), question, Question("Layout", ["a"]));
        var text = new MultiSelectText();
        var player = new TestWidget { _widget = text };
        runner.Object.Add(new("Page")
        {
            new Rectangle(700, 300) { Pivot = new(0.5f, 1) }, new Label { Size = 24, Alignment = TextAlignment.TopLeft }, new SmartText(),
            new LinkedPassage { _looks = [new(), new(), new(), new()] }, text, player,
        });
        player.Start(player.Show());
        player.Start(player.Ask());
        foreach (var place in (int[])[2, 0, 1])
        {
            _scene.Step();
            text.Get<SmartText>()!.SelectLinkAt(text.Get<LinkedPassage>()!.Phrases[place].First);
        }
        player.Save();
        Assert.Equal([("Again.", 2, false), ("Once.", 1, true), ("End.", 0, false)], Record(runner)[0].TestOptionInstances
            .Select(option => (option.TestOptionId, option.ClickCount, option.IsSelected)));
        Assert.Equal(1, runner.NumberOfCorrectQuestions());
    }

    [Fact]
    public void The_questions_of_a_turn_keep_their_order()
    {
        Assert.Equal(Order("turn"), Order("turn"));
        Assert.NotEqual(Order("turn"), Order("another"));

        static string Order(string instance)
        {
            SessionData.Instance.TestSection = new() { testSectionInstanceId = instance, testQuestions = [.. Enumerable.Range(0, 20)
                .Select(i => new TestQuestion { testQuestionID = $"{i}", layout = "Layout", testQuestionTestOptions = [new()] })] };
            var runner = new TestFramework();
            runner.LoadTestSection(1).MoveNext();
            runner.SetupTest();
            return string.Join(' ', SessionData.Instance.TestSection.testQuestions.Select(question => question.testQuestionID));
        }
    }

    /// <summary>The sequencer gives up a turn only where nothing has been done.</summary>
    [Fact]
    public void What_was_saved_of_a_test_without_questions_is_forgotten()
    {
        Begin(new PreAndPlacementTestManager(), Question("Layout", ["a"], "a")).Fail();
        Assert.EndsWith("Key: TestSectionInstance\nValue: \nKey: QuestionsCorrect\nValue: ", _scene.Log[^2]);
    }

    [Fact]
    public void Without_a_section_nobody_is_stuck()
    {
        var runner = new PreAndPlacementTestManager();
        _scene.Scene.Add(new("Test") { runner });
        TokenData.Instance.access_token = "token";
        runner.Start(runner.LoadTestSection(1));
        Assert.Contains("Did not receive a test section from sequencer.", _scene.Log);
        Assert.Equal(0, runner.Setup());
        Assert.Equal(TestType.UnitTest, runner.GetTestType());
    }

    T Begin<T>(T runner, params TestQuestion[] questions) where T : TestRunner
    {
        foreach (var (i, question) in questions.Index()) question.testQuestionID = $"{i}";
        // This layout keeps the order of everything.
        questions[^1].layout = "SelectLetters";
        SessionData.Instance.TestSection = new() { testSectionInstanceId = "turn", minimumPortion = 0.7, testQuestions = [.. questions] };
        var machine = new StateMachine("Player");
        var player = new SceneObject("Layout") { machine };
        machine.Text("input/testQuestionText");
        machine.Text("input/testPassageId");
        machine.Int("input/testPlayerTimesPlayed");
        machine.Declare<string[]>("input/testOptionIds", []);
        machine.Declare<bool[]>("input/testOptionTargets", []);
        machine.Declare<Component?>("input/testFramework");
        runner._testFormatPlayers = [.. questions.Select(question => question.layout).Distinct().Select(layout =>
            new Template { Name = layout, Tree = player })];
        _scene.Scene.Add(new("Test") { runner });
        runner.Start(runner.LoadTestSection(1));
        Assert.Equal(questions.Length, runner switch { PreAndPlacementTestManager test => test.Setup(), TestFramework test =>
            test.SetupTest(),
            _ => 0 });
        Go(runner, 0);
        return runner;
    }

    static SceneObject? Go(TestRunner runner, int question) => runner switch
    {
        PreAndPlacementTestManager test => test.SetupNextQuestion(question),
        TestFramework test => test.SetupNextQuestion(question),
        _ => null,
    };

    static TestQuestion Question(string layout, string[] options, params string[] right) => new()
    {
        layout = layout, testQuestionTestOptions = [.. options.Select(id => new TestQuestionTestOption { testOptionId = id, text = id,
            target = right.Contains(id) })],
    };

    static List<TestQuestionInstance> Record(TestRunner runner)
    {
        runner.ActivityComplete();
        return SessionData.Instance.TestSectionInstance!.TestQuestionInstances;
    }

    static IEnumerable<string> Options(TestQuestionInstance answer) => answer.TestOptionInstances.Select(option =>
        $"{option.TestOptionId} {option.ClickCount} {option.IsSelected} {option.ResponseLatency}");
}
