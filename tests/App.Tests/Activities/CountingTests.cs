using NV.Activities;
using NV.Activities.SyllableCount;
using NV.Engine;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class CountingTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public void Dispose() => _application.Dispose();

    [Fact]
    public void Nothing_is_lit_before_there_is_a_word_to_count()
    {
        Assert.True(_application.Open("SoundPlay"));
        var board = Scenes.Find<CountBoard>()!;
        for (var lamp = 0; board._play.ActiveStateName != "Listen"; lamp++)
        {
            SyntheticPointer.Click(board._lamps[lamp % board._lamps.Length].Object);
            _application.Stepped.Frame();
        }
        Assert.DoesNotContain(board._lights, light => light.IsActive);
    }

    /// <summary>Small children tap a candle several times, and must not blow it out with that.</summary>
    [Fact]
    public void Who_taps_a_light_twice_at_once_has_lit_it()
    {
        Assert.True(_application.Open("SoundPlay"));
        var board = Scenes.Find<CountBoard>()!;
        _application.Stepped.PlayUntil(() => board._play.ActiveStateName == "Listen", 10);
        _application.Stepped.Play(1);
        foreach (var isLit in (bool[])[true, false])
        {
            for (var taps = 0; taps < 2; taps++)
            {
                PointerInput.ReportFingerDown(0, SyntheticPointer.PlaceOf(board._lamps[0].Object));
                _application.Stepped.Play(0.1);
                PointerInput.ReportFingerUp(0, SyntheticPointer.PlaceOf(board._lamps[0].Object));
                _application.Stepped.Play(0.1);
            }
            Assert.Equal(isLit, board._lights[0].IsActive);
            _application.Stepped.Play(1);
        }
    }

    [Fact]
    public void What_was_too_much_leaves_what_lacks_is_shown_and_parts_are_read_from_the_top_down()
    {
        Assert.True(_application.Open("SyllableCount"));
        var board = Scenes.Find<ScoopBoard>()!;
        foreach (var machine in Machines.Running.ToList()) machine.IsOn = false;
        board.SetUp(2);
        board.Expect(["mir", "ror"]);
        board.Open(true);

        Tap(4, 0, 2);
        Assert.Equal([4, 0, 2], FromBelow());
        Assert.False(board.Judge("mirror"));
        board.Start(board.ShowWrong());
        _application.Stepped.Play(0.6f);
        Assert.True(board._fallen.IsActive && !board._lamps[2].Object.IsActive);
        _application.Stepped.Play(2);
        Assert.True(!board._fallen.IsActive && board._lamps[2].Object.IsActive);

        board.PutOut();
        Tap(1);
        board.Start(board.ShowWrong());
        _application.Stepped.Play(0.3f);
        Assert.True(board._missing.IsActive && board._missing.Position.Y > board._lamps[1].Object.Position.Y);
        _application.Stepped.Play(2);

        Tap(3, 1, 1); // one of them is taken back, and comes again
        Assert.Equal([3, 1], FromBelow());
        Assert.True(board.Judge("mirror"));
        board.Start(board.ShowRight(Scenes.Find<AskedQuestion>()!));
        _application.Stepped.Play(2);
        Assert.Equal(["ror", "mir"], FromBelow().Select(lamp => board._words[lamp].Text));

        void Tap(params int[] lamps)
        {
            foreach (var lamp in lamps) board._lamps[lamp]
                .Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(board._lamps[lamp].Object)));
            _application.Stepped.Play(1);
        }

        int[] FromBelow() => [.. Enumerable.Range(0, board._lights.Length).Where(lamp => board._lights[lamp].IsActive)
            .OrderBy(lamp => board._lamps[lamp].Object.Position.Y)];
    }
}
