using System.Numerics;
using NV.Activities;
using NV.Activities.UnderwaterAdventure;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class LetterBubbleTests : IDisposable
{
    readonly ActivityFixture _test = new(Product.NVW);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_same_play_has_the_same_result_at_any_frame_rate()
    {
        var results = new[] { 30, 120 }.Select(rate =>
        {
            _test.Open("UnderwaterAdventure", 1);
            var game = Scenes.Find<UnderwaterAdventure>()!;
            for (var second = 0; second < 29; second++)
            {
                for (var frame = 0; frame < rate; frame++) Frame(1.0 / rate);
                if (second % 5 == 4 && _test.Machine.ActiveStateName == "Listen"
                    && Array.Find(_test.Cards, card => CorrectAnswer.IsRight(card.Object)) is { } right)
                    right.Get<Clickable>()!.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(right.Object)));
            }
            return (game.TotalInARow, _test.Machine.Get<int>("Question"));
        }).ToList();
        Assert.InRange(results[0].TotalInARow, 3, 6);
        Assert.Equal(results[0], results[1]);
    }

    [Fact]
    public void A_game_that_begins_again_is_no_faster_and_a_letter_of_no_sound_ends_nothing()
    {
        _test.Open("UnderwaterAdventure", 1);
        var game = Scenes.Find<UnderwaterAdventure>()!;
        _test.Machine.IsOn = false;
        _test.Machine.Set("AnswerValues", new[] { "ü", "7", "" });
        game.UpdateSpawner();
        _test.Stepped.Play(5); // the question has been spoken by then
        for (var i = 0; i < 3; i++) Assert.Equal(2, Bubbles());

        int Bubbles()
        {
            game.EndSpawner();
            Assert.Empty(_test.Cards);
            for (var i = 0; i < 2; i++) game.StartSpawner();
            for (var frame = 0; frame < 84; frame++) Frame(1 / 60.0);
            return _test.Cards.Length;
        }
    }

    [Fact]
    public void The_letter_that_is_shown_in_the_end_lies_beside_all_others()
    {
        _test.Open("UnderwaterAdventure", 1);
        var game = Scenes.Find<UnderwaterAdventure>()!;
        _test.Machine.IsOn = false;
        for (var place = 0; place < 5; place++) game.SpawnBubbleAtIndex(place);
        _test.Machine.Set("AnswerValues", new[] { "z", "m" });
        game.UpdateSpawner();
        game.Start(game.ShowRight());
        _test.Stepped.Play(1);
        var shown = _test.Cards.Single(card => card.Word == "z").Object;
        Assert.All(_test.Cards.Where(card => card.Object != shown),
            card => Assert.True(Vector3.Distance(card.Object.Position, shown.Position) > 1.1f, $"'{card.Word}' lies over it"));
    }

    /// <summary>As small children do: by then the bubble isn't there any more.</summary>
    [Fact]
    public void A_press_catches_a_bubble_however_late_the_finger_leaves_it()
    {
        _test.Open("UnderwaterAdventure", 1);
        ChoiceCard? right = null;
        Assert.True(_test.Stepped.PlayUntil(() => _test.Machine.ActiveStateName == "Listen" && !AudioManager.IsListenedTo
            && (right = Array.Find(_test.Cards, card => CorrectAnswer.IsRight(card.Object) && card.Object.LocalScale.X > 0.8f)) != null, 20));
        SyntheticPointer.Press(SyntheticPointer.PlaceOf(right!.Object));
        _test.Stepped.Play(0.3);
        Assert.Equal("Tell", _test.Machine.ActiveStateName);
        _test.Stepped.Play(4);
        var state = _test.Machine.ActiveStateName;
        SyntheticPointer.Release();
        _test.Stepped.Play(0.1);
        Assert.Equal(("Listen", "Listen"), (state, _test.Machine.ActiveStateName));
    }

    void Frame(double seconds)
    {
        _test.Stepped.Run.AwaitWork();
        _test.Stepped.Run.Frame(seconds);
    }
}
