using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>The whole catalogue, from sign-in to the next activity, with the services that it ships with.</summary>
public class PlayTests
{
    static readonly CatalogueActivity[] _activities = Catalogue.Load(BakedContent.Folder).Activities;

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

    [Fact]
    public void A_monkey_gets_nothing_stuck() =>
        AssertPassed(PlayCommand.PlayAll(_activities.Select(activity =>
            (Func<PlayResult>)(() => Playthrough.RunMonkey(BakedContent.Folder, activity, minutes: 1, seed: 1)))));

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
