using NV.Actions.Engine;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using NV.Services;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>The whole catalogue, from sign-in to the next activity, with the services that it ships with.</summary>
public class PlayTests
{
    /// <summary>The longest first: otherwise all other cores would wait for them at the end.</summary>
    static readonly CatalogueActivity[] _activities =
        [.. Catalogue.Load(BakedContent.Folder).Activities.OrderByDescending(activity => activity.Played.Length)];

    /// <summary>Each is played twice with other seeds, so that records which depend on chance don't agree.</summary>
    [Fact]
    public void Every_dataset_plays_to_its_end_and_is_reported_as_it_was_answered()
    {
        var results = PlayCommand.PlayAll(_activities.SelectMany(activity => new Func<PlayResult>[]
        {
            () => Playthrough.Run(BakedContent.Folder, activity, answersRight: true, seed: 1),
            () => Playthrough.Run(BakedContent.Folder, activity, answersRight: false, seed: 2),
        })).ToList();
        AssertPassed(results);
        Assert.Empty(SameQuestions.Faults(results));
        Assert.Equal(2 * _activities.Sum(activity => activity.Played.Length), results.Sum(result => result.Reports.Count));
        Assert.Empty(GuessedPlaces.Faults(results));
    }

    [Fact]
    public void Keys_and_the_screen_reader_are_enough() =>
        AssertPassed(PlayCommand.PlayAll(_activities.Select(activity => (Func<PlayResult>)(() =>
            Playthrough.RunWithKeys(BakedContent.Folder, activity with { Tried = activity.Played[..1] }, seed: 1)))));

    /// <summary>Three that are tapped, dragged, and tapped on phrases of a text; <c>./run play hands</c> plays all.</summary>
    [Fact]
    public void Hands_as_children_have_them_do_as_well_as_a_mouse() =>
        AssertPassed(PlayCommand.PlayAll(Named("CoolCars", "RimasPractica", "LostCause").Select(activity => (Func<PlayResult>)(() =>
            Playthrough.RunWithHands(BakedContent.Folder, activity with { Tried = activity.Played[..1] }, seed: 1)))));

    [Fact]
    public void A_monkey_gets_nothing_stuck() =>
        AssertPassed(PlayCommand.PlayAll(_activities.Select(activity =>
            (Func<PlayResult>)(() => Playthrough.RunMonkey(BakedContent.Folder, activity, minutes: 1, seed: 1)))));

    /// <summary>All is touched while the first question is still coming, and then only right answers are given.</summary>
    [Theory, InlineData("RimasPractica"), InlineData("SpellBall")]
    public void What_a_hand_does_before_the_question_is_no_answer(string name)
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 1);
        var activity = Named(name).Single();
        student.Begin(activity, activity.Played[0]);
        for (var touch = 0; TrackingManager.Instance!.Questions.Count == 0; touch++)
        {
            var things = Scenes.FindAll<Clickable>().FindAll(thing => thing.Object.Scene == Scenes.Active);
            if (things.Count > 0) SyntheticPointer.Click(things[touch % things.Count].Object);
            if (Scenes.FindAll<Dragable>() is { Count: > 0 } tiles && Scenes.Find<DropZone>() is { } place)
            {
                SyntheticPointer.Press(SyntheticPointer.PlaceOf(tiles[^1].Object));
                SyntheticPointer.Move(SyntheticPointer.PlaceOf(place.Object));
                SyntheticPointer.Release();
            }
            student.Stepped.Frame();
        }
        student.Finish(AutomationManager.Mode.CorrectOnly);
    }

    /// <summary>These go on where they were left.</summary>
    [Fact]
    public void Who_is_interrupted_loses_nothing_of_what_is_on_record()
    {
        var results = PlayCommand.PlayAll(Named("VocrabIsland", "PreAndPlacementTest", "TestFramework").Select(activity =>
            (Func<PlayResult>)(() => Playthrough.RunWithBreaks(BakedContent.Folder, activity, seed: 1)))).ToList();
        AssertPassed(results);
        Assert.All(results, result => Assert.InRange(result.Reports.Count, 5, 100));
    }

    /// <summary>
    /// Whether several exercises share it, of which only the first is answered wrong here, or the child chooses itself what it answers next.
    /// </summary>
    /// <param name="sharing">How many exercises of a question have a coin together; each further one has its own.</param>
    [Theory, InlineData("VocrabIsland"), InlineData("VocabularioAcademicoIntroduccionG2"), InlineData("SortCourt"),
        InlineData("StoryCircles"), InlineData("ExcellentEditor", 2)]
    public void A_coin_tells_of_each_mistake_in_its_question(string name, int sharing = 100)
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 3);
        var activity = Named(name).Single();
        student.Watches = () => PlayedStudent.Player.Options.InitialChoiceMode =
            int.TryParse(TrackingManager.Instance?.QuestionIdentifier, out var number) && number >= 100
                ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.Random;
        student.Begin(activity, activity.Played[0]);
        var steps = student.Finish(AutomationManager.Mode.Random).Lines(null).First();
        var expected = student.Tracked.Single().ScoreData.GroupBy(question => PlaceOf(int.Parse(question.QuestionIdentifier)))
            .Select(question => SetProgressByNumber.StateAfter(question.Sum(part => part.Attempts.Count(attempt => !attempt.Correct))));
        Assert.Equal($"steps: {string.Join(' ', expected.Order())}", steps);

        (int, int) PlaceOf(int number) => (number % 100, number / 100 / sharing);
    }

    [Fact]
    public void The_farewell_knows_how_many_words_were_learned()
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 1);
        foreach (var activity in Named("VocrabIsland", "WordATron"))
        {
            student.Begin(activity, activity.Played[0]);
            student.Finish(AutomationManager.Mode.CorrectOnly);
            Assert.Equal(activity.Activity == "VocrabIsland" ? 4 : 6, SessionDataManager.Instance!.WordsLearned);
            student.Leave();
        }
    }

    /// <summary>On cards, in a text, on the letters of a word, and where nothing but the sound tells it.</summary>
    [Theory, InlineData("CoolCars"), InlineData("FindTheWord"), InlineData("UnderstandingContext"), InlineData("AffixAction"),
        InlineData("WordChop")]
    public void A_child_hears_whether_an_answer_is_right(string name)
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 1);
        var (activity, heard) = (Named(name).Single(), new List<string>());
        student.Begin(activity, activity.Played[0]);
        AudioManager.Instance!.AudioQueued += (_, queued) => heard.AddRange(queued.AudioToPlay.Select(clip => clip!.Name));
        student.Finish(AutomationManager.Mode.Random);
        var mistakes = student.Tracked.Single().ScoreData.Sum(question => question.Attempts.Count(attempt => !attempt.Correct));
        Assert.Contains("right", heard);
        Assert.Equal(mistakes, heard.Count(sound => sound == "wrong"));
    }

    /// <summary>The yaks come down among the stars meanwhile.</summary>
    [Fact]
    public void No_star_is_caught_before_the_child_has_heard_what_to_do()
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 1);
        var (activity, told) = (Named("YakkityYak").Single(), new HashSet<AudioClipYieldable>());
        student.Watches = () =>
        {
            (PlayedStudent.Player.Options.ThinkingTime, PlayedStudent.Player.Options.Listens) = (0.3f, true);
            if (AudioManager.Instance!.Voice is AudioClipYieldable voice
                && $"{voice}".StartsWith("Catch the stars!", StringComparison.Ordinal)) told.Add(voice);
        };
        student.Begin(activity, activity.Played[0]);
        student.Finish(AutomationManager.Mode.CorrectOnly);
        Assert.Equal(5, told.Count);
        Assert.DoesNotContain(told, voice => voice.WasCutShort);
    }

    static IEnumerable<CatalogueActivity> Named(params string[] names) => _activities.Where(activity => names.Contains(activity.Activity));

    /// <summary>Wrong answers are chosen by chance, and times are reported to a fraction of a second.</summary>
    [Fact]
    public void The_same_seed_gives_the_same_run()
    {
        var activity = _activities[0] with { Tried = _activities[0].Played[..2] };
        var runs = PlayCommand.PlayAll(Enumerable.Repeat(() => Playthrough.Run(BakedContent.Folder, activity, answersRight: false, seed: 5),
            2)).ToList();
        Assert.Equal(runs[0].Reports, runs[1].Reports);
        Assert.Equal(runs[0].Played, runs[1].Played);
    }

    static void AssertPassed(IEnumerable<PlayResult> results) =>
        Assert.Empty(results.Where(result => result.Fault != null).Select(result => $"{result.Activity} {result.Way}: {result.Fault}"));
}
