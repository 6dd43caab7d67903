using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Network.Cloud.Tests.TestSection;
using NV.Player;
using NV.Settings;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Every layout of a test gets questions of all shapes, whatever it usually shows.</summary>
public sealed class OddTestTests : IDisposable
{
    const string First = "One text.", Second = "Another text.";
    static readonly string[] _passages =
        ["", First, $"{First}[INLINE]cat_illustration[INLINE]{Second}", $"{First}|{Second}", $"|{First}||{Second}|"];

    /// <summary>Text, picture, sound; the last has a picture that doesn't exist.</summary>
    static readonly (bool IsRead, string? Picture, bool IsHeard)[] _kinds =
        [(true, null, false), (false, "cat", false), (false, null, true), (true, "cat", true), (false, "nothing", false)];

    readonly SteppedApplication _application = new(BakedContent.Folder);

    public void Dispose() => _application.Dispose();

    [Theory]
    [InlineData("PreAndPlacementTest", 0), InlineData("PreAndPlacementTest", 3)]
    [InlineData("TestFramework", 1), InlineData("TestFramework", 4)]
    public void All_of_it_is_seen_and_can_be_answered(string activity, int turn)
    {
        Assert.True(_application.Open(activity)); // which has its usual questions
        var layouts = Scenes.Find<TestRunner>()!._testFormatPlayers.Select(template => template.Name).Where(name => name != "TestIntro")
            .ToList();
        var (hub, player, isComplete) = (GlobalEventManager.Instance!, AutomationManager.Instance!, false);
        hub.ActivityComplete += (_, _) => isComplete = true;
        hub.ChangeActivity(activity, 1, 0, Language.None, null);
        SessionData.Instance.TestSection = new()
        {
            testSectionInstanceId = "odd", testType = nameof(TestType.UnitTest),
            testQuestions = [.. layouts.Select((layout, i) => Question(layout, i + turn))],
        };
        player.Options.InitialChoiceMode = AutomationManager.Mode.CorrectOnly;
        var (seen, shown) = (new List<string>(), (TestPlayer?)null);
        while (_application.Stepped.PlayUntil(() => isComplete || (Scenes.Find<TestPlayer>() is { } next && next != shown), 30)
            && !isComplete)
        {
            player.IsOn = false;
            _application.Stepped.Play(1);
            shown = Scenes.Find<TestPlayer>()!;
            Check(shown, Scenes.Find<TestRunner>()!.Question);
            seen.Add(shown.Object.Name);
            player.IsOn = true;
        }
        Assert.True(isComplete, seen.LastOrDefault());
        Assert.Equal(layouts.Order(), seen.Order());
    }

    /// <summary>A letter, a sound, a word and a story that have to be heard are in no caption, the instructions are.</summary>
    [Fact]
    public void What_has_to_be_heard_is_not_written()
    {
        var (read, captions) = (new List<string>(), SubtitleManager.Instance!);
        foreach (var (dataset, instruction) in new[] { (3, "Tap the letter."), (5, "Which letter makes this sound?"),
            (13, "Where in the word is this sound?"), (15, "What color are the shoes?") })
        {
            read.Clear();
            Assert.True(_application.Open("PreAndPlacementTest", dataset));
            captions.EventRegisterState(true);
            _application.Stepped.PlayUntil(() =>
            {
                var text = SmartText.StripTags(captions._subtitleText.Text);
                if (captions._subtitlePanel.Object.IsActive && text != read.LastOrDefault()) read.Add(text);
                return false;
            }, 12);
            Assert.Equal([instruction], read);
        }
    }

    /// <summary>Also when the student goes on before it has ended.</summary>
    [Fact]
    public void The_film_before_a_question_can_be_seen_again()
    {
        Assert.True(_application.Open("PreAndPlacementTest"));
        var question = Question("IdentifyWords", 0);
        question.mediaItems = [new() { mediaName = "pt-ask", mediaType = nameof(TestMediaType.Clip) }];
        GlobalEventManager.Instance!.ChangeActivity("PreAndPlacementTest", 1, 0, Language.None, null);
        SessionData.Instance.TestSection = new() { testSectionInstanceId = "odd", testQuestions = [question] };
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<FilmScreen>() != null, 20));
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<FilmScreen>() == null, 30));
        _application.Stepped.Play(1);
        var player = Scenes.Find<TestChoices>()!;
        SyntheticPointer.Click(player._answers[1].Object);
        _application.Stepped.Play(0.5f);
        Assert.Null(Scenes.Find<FilmScreen>());
        SyntheticPointer.Click(player._again!);
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<FilmScreen>() != null, 1));
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<FilmScreen>() == null, 30));
        Assert.True(player._answers[1] is { IsChosen: true, Object.IsActiveInScene: true });
        SyntheticPointer.Click(player._again!);
        _application.Stepped.Play(1);
        SyntheticPointer.Click(NavButtons.CenterButton.Find()!.Object);
        Assert.True(_application.Stepped.PlayUntil(() => player.IsDestroyed, 10));
        Assert.Null(Scenes.Find<FilmScreen>());
    }

    [Fact]
    public void Lines_held_by_mouse_and_finger_at_once_both_find_a_place()
    {
        Assert.True(_application.Open("PreAndPlacementTest", 24));
        Assert.True(_application.Stepped.PlayUntil(() => Scenes.Find<OrderableList>() is { NumberOfAnswers: > 2 }, 20));
        _application.Stepped.Play(1);
        var lines = Scenes.FindAll<OrderableElement>().Where(line => line.Object.IsActiveInScene).Select(line => line.Object)
            .OrderBy(line => -line.Position.Y).ToList();
        var (places, from) = (lines.ConvertAll(line => line.LocalPosition.Y), lines.ConvertAll(SyntheticPointer.PlaceOf));
        PointerInput.ReportFingerDown(0, from[0]);
        SyntheticPointer.Press(from[2]);
        for (var step = 1; step <= 10; step++)
        {
            _application.Stepped.Frame();
            PointerInput.ReportFingerMove(0, from[0] + (from[1] - from[0]) * (step * 0.05f));
            SyntheticPointer.Move(from[2] + (from[1] - from[2]) * (step * 0.05f));
        }
        SyntheticPointer.Release();
        PointerInput.ReportFingerUp(0, from[1]);
        _application.Stepped.Play(1);
        Assert.Equal(places.Order(), lines.Select(line => line.LocalPosition.Y).Order());
    }

    /// <summary>At first by itself; later the button says it, also once a part has been touched.</summary>
    [Theory, InlineData(0, "Arrastra las sílabas y forma la palabra..own", false),
        InlineData(9, "Arrastra las sílabas y forma la palabra.", true)]
    public void Who_knows_English_better_hears_what_to_do_in_a_Spanish_test(int timesThrough, string said, bool hasButton)
    {
        var heard = new List<string>();
        (ProductSetting.Instance.Product, SessionData.Instance.SupportLanguage) = (Product.NT, Language.English);
        Assert.True(_application.Open("TestFramework", 2));
        SessionData.Instance.TimesThrough = timesThrough;
        AudioManager.Instance!.AudioQueued += (_, queued) => heard.AddRange(queued.AudioToPlay.Select(clip => clip!.Name));
        Assert.True(_application.Stepped.PlayUntil(() => heard.Count > 1, 10));
        Assert.Equal(said, heard[0]);
        Scenes.Find<EspanolSegmenting>()!.OnDown(null, null!);
        _application.Stepped.Play(1);
        Assert.Equal(hasButton, NavBarManager.Instance!.TranslateButtonEnabled);
    }

    [Theory, InlineData(Language.Spanish, "PT_reward_0.own"), InlineData(Language.Arabic, "PT_reward_0")]
    public void A_pre_test_thanks_in_the_own_language_if_there_is_help_in_that(Language own, string said)
    {
        var heard = new List<string>();
        SessionData.Instance.SupportLanguage = own;
        Assert.True(_application.Open("PreAndPlacementTest"));
        AudioManager.Instance!.AudioQueued += (_, queued) => heard.AddRange(queued.AudioToPlay.Select(clip => clip!.Name));
        var runner = Scenes.Find<TestRunner>()!;
        runner.Start(runner.Say("PT_reward_0"));
        Assert.True(_application.Stepped.PlayUntil(() => heard.Contains(said), 5));
    }

    /// <summary>
    /// Questions without answers, without a right one, or with one that can't be seen or tapped: they are passed over and logged.
    /// </summary>
    [Theory, InlineData("PreAndPlacementTest"), InlineData("TestFramework")]
    public void What_cannot_be_answered_is_passed_over(string activity)
    {
        Assert.True(_application.Open(activity));
        string[] layouts = [.. Scenes.Find<TestRunner>()!._testFormatPlayers.Select(template => template.Name)
            .Where(name => name != "TestIntro")];
        List<TestQuestion> all = [Question(layouts[0], 0)];
        foreach (var layout in layouts)
            foreach (var (fault, spoil) in _faults)
            {
                var question = Question(layout, 0);
                question.testQuestionID = $"{layout} {fault}";
                spoil(question);
                all.Add(question);
            }
        if (layouts.Contains("PassageComprehensionSelectText"))
        {
            all.Add(Question("TestIntro", 1)); // it only tells, whatever else there is
            all.Add(SelectText("curly", "She didn’t go.", "He slept."));
            all.Add(SelectText("missing", "She does not go.", "He slept."));
            all.Add(SelectText("within", "He slept.", "He slept. It rained."));
        }
        var passed = new List<string>();
        Log.Written += line =>
        {
            if (line.Message.Contains("can't be asked", StringComparison.Ordinal)) lock (passed) passed.Add(line.Message.Split('[', ']')[1]);
        };
        var answered = Play(activity, all);
        string[] good = activity == "TestFramework" ? [layouts[0]] :
            [layouts[0], "TestIntro", "curly", "PassageComprehensionDragToOrder nothing right"]; // its order is what is right
        Assert.Equal(good.Order(), answered!.Order());
        Assert.Equal(all.Select(question => question.testQuestionID).Except(good).Order(), passed.Order());

        Assert.Null(Play(activity, all[1..3])); // a test of which nothing can be asked isn't done
        Assert.NotEqual("", Diagnostics.Instance!.Reason.English);
    }

    static readonly (string Name, Action<TestQuestion> Spoil)[] _faults =
    [
        ("no answers", question => question.testQuestionTestOptions = []),
        ("nothing right", question => question.testQuestionTestOptions.ForEach(option => option.target = false)),
        ("nothing to see", question => question.testQuestionTestOptions[0].text = ""),
    ];

    static TestQuestion SelectText(string id, string right, string wrong)
    {
        var question = Question("PassageComprehensionSelectText", 0);
        question.testQuestionID = question.testPassage!.passageId = id;
        question.testPassage.text = "She didn't go. He slept. It rained.";
        question.testQuestionTestOptions = [Option("first", true, _kinds[0], right), Option("second", false, _kinds[0], wrong)];
        return question;
    }

    /// <summary>The questions that were answered; null if the test has no end.</summary>
    List<string>? Play(string activity, List<TestQuestion> questions)
    {
        var (player, isComplete) = (AutomationManager.Instance!, false);
        GlobalEventManager.Instance!.ActivityComplete += Complete;
        GlobalEventManager.Instance!.ChangeActivity(activity, 1, 0, Language.None, null);
        SessionData.Instance.TestSection = new()
            { testSectionInstanceId = "odd", testType = nameof(TestType.UnitTest), testQuestions = [.. questions] };
        player.Options.InitialChoiceMode = AutomationManager.Mode.CorrectOnly;
        player.IsOn = true;
        _application.Stepped.PlayUntil(() => isComplete || Diagnostics.Instance!.Reason.English != "", 120);
        player.IsOn = false;
        GlobalEventManager.Instance!.ActivityComplete -= Complete;
        return isComplete ? SessionData.Instance.TestSectionInstance!.TestQuestionInstances.ConvertAll(answer => answer.TestQuestionId) : null;

        void Complete(object? sender, EventArgs e) => isComplete = true;
    }

    static void Check(TestPlayer player, TestQuestion question)
    {
        var texts = string.Join('\n', player.Object.GetAllBelow<Label>().Where(label => label.IsWorking)
            .Select(label => label.Layout.Text));
        Assert.DoesNotContain("[", texts, StringComparison.Ordinal);
        Assert.DoesNotContain("|", texts, StringComparison.Ordinal);
        if (player is not TestPieces)
            foreach (var text in (string[])[First, Second])
                Assert.Equal((question.layout, question.testPassage!.text.Contains(text)), (question.layout, texts.Contains(text)));
        foreach (var answer in player.Object.GetAllBelow<TestAnswer>())
            Assert.True(answer._word.Text != "" || answer._picture?.Picture != null || answer._speaker!.IsActive, question.layout);
    }

    static TestQuestion Question(string layout, int turn)
    {
        var isOrdered = layout is "EspanolSegmenting" or "EspanolSpellWords" or "EspanolIdentifySoundOrder";
        TestQuestion question = new()
        {
            testQuestionID = layout, layout = layout, text = "What is it?",
            testPassage = new() { passageId = $"{turn}", text = _passages[turn % _passages.Length] },
            testQuestionTestOptions = [.. Enumerable.Range(0, 2 + turn % 5).Select(i =>
                Option($"{layout}-{i}", i == 0 || (isOrdered && i == 1), _kinds[(turn + turn % 2 * i) % _kinds.Length], $"cat {i}"))],
        };
        if (layout != "PassageComprehensionSelectText") return question;
        question.testPassage.text = $"{First} {Second}";
        question.testQuestionTestOptions = [Option("first", true, _kinds[0], First), Option("second", false, _kinds[0], Second)];
        return question;
    }

    static TestQuestionTestOption Option(string id, bool isRight, (bool IsRead, string? Picture, bool IsHeard) kind, string text)
    {
        var option = new TestQuestionTestOption { testOptionId = id, target = isRight, text = kind.IsRead ? text : "" };
        if (kind.Picture != null) option.mediaItems.Add(new() { mediaName = kind.Picture, mediaType = nameof(TestMediaType.Image) });
        if (kind.IsHeard) option.mediaItems.Add(new() { mediaName = "cat", mediaType = nameof(TestMediaType.Audio) });
        return option;
    }
}
