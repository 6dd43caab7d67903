using System.Numerics;
using NV.Activities;
using NV.Activities.ExcellentEditor;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Player;
using NV.Recording;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Small children tap a thing several times in a row, and mean one tap.</summary>
public sealed class SeveralTapsTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public void Dispose() => _application.Dispose();

    [Fact]
    public void A_sentence_stays_chosen()
    {
        Open("ReadingAce", static () => Sentences is { Phrases: [{ IsOpen: true }, ..] });
        var sentence = Sentences!.Phrases[0];
        TapTwice(SyntheticPointer.PlaceOf(sentence._grounds[0].Object));
        Assert.True(sentence.Object.GetAbove<MultiSelectText>()!.GetStudentAnswers()[0]);
    }

    [Fact]
    public void A_checklist_stays_ticked()
    {
        Open("ApplicationStation", static () => Boxes?.Exists(static box => box.IsUsable) == true);
        var box = Boxes!.Find(static box => !box.IsChecked)!;
        TapTwice(SyntheticPointer.PlaceOf(box.Object));
        Assert.True(box.IsChecked);
    }

    /// <summary>Its page comes over the lower edge of its picture.</summary>
    [Theory, InlineData(0), InlineData(50)]
    public void A_book_that_has_been_opened_stays_open(float down)
    {
        Open("storyinventory", static () => Scenes.FindAll<ChoiceCard>().Exists(static card => card.Get<Clickable>()!.Enabled));
        var book = Scenes.Find<ReferencePage>()!;
        TapTwice(SyntheticPointer.PlaceOf(book._closed.Object) - new Vector2(0, down));
        Assert.True(book._page.IsActive);
    }

    [Fact]
    public void A_letter_that_is_typed_twice_comes_twice()
    {
        Open("ExcellentEditor", static () => Keys is { _keys: [var key, ..] } && key.Get<PressButton>()!.IsUsable);
        var (typed, key) = ("", Keys!._keys[3]);
        KeyboardInputManager.Instance!.OnKeyPressedEvent += (_, e) => typed += e.InputString;
        TapTwice(SyntheticPointer.PlaceOf(key));
        Assert.Equal(key.Name + key.Name, typed);
    }

    [Fact]
    public void A_recording_that_has_ended_is_kept()
    {
        Assert.True(_application.Open("FluentReader"));
        var (module, button) = (Scenes.Find<RecordingSteps>()!.Get<StateMachine>()!, NavButtons.RecordAndStop.Find()!);
        Assert.True(_application.Stepped.PlayUntil(() => module.ActiveStateName == "Wait", 60));
        TapTwice(SyntheticPointer.PlaceOf(button.Object));
        Assert.True(_application.Stepped.PlayUntil(() => module.ActiveStateName == "Record", 10));
        _application.Stepped.Play(3);
        TapTwice(SyntheticPointer.PlaceOf(button.Object));
        Assert.Equal("Choose", module.ActiveStateName);
    }

    /// <summary>Slow ones of one hand, and quick ones of two in turn.</summary>
    [Theory, InlineData(0, 0.4, 12), InlineData(80, 0.15, 24)]
    public void No_product_is_chosen_by_taps_on_the_sign_in_button(float apart, double time, int times)
    {
        Assert.True(_application.Stepped.PlayUntil(() => Card is { _canvasGroupPanel.Alpha: 1 }
            && ActivityMetaManager.Instance is { HasActivities: true }, 20));
        Card!.SetSiteCode("SCHOOL1");
        Card.SetCredentials("mateo", "luna");
        _application.Stepped.Play(0.1);
        var place = SyntheticPointer.PlaceOf(Card._loginButton.Object);
        Tap(place, times, apart, time);
        var products = Scenes.FindAll<ProductSelectionAdapter>().Single();
        Assert.False(products._loadingSpinner.IsActive);
        Tap(place, 1);
        Assert.True(products._loadingSpinner.IsActive);
    }

    /// <summary>The next one is there at once, and looks much the same.</summary>
    [Fact]
    public void Who_corrects_an_answer_behind_the_check_has_not_answered_the_next_question()
    {
        Open("PreAndPlacementTest", static () => Answers.Count > 0);
        var (first, place) = (Answers[0].Object, SyntheticPointer.PlaceOf(Answers[1].Object));
        Tap(SyntheticPointer.PlaceOf(first), 1);
        PointerInput.ReportFingerDown(0, SyntheticPointer.PlaceOf(NavButtons.CenterButton.Find()!.Object));
        _application.Stepped.Play(0.1);
        PointerInput.ReportFingerUp(0, SyntheticPointer.PlaceOf(NavButtons.CenterButton.Find()!.Object));
        _application.Stepped.Play(0.4);
        Assert.True(first.IsDestroyed);
        Tap(place, 1, time: 0.1);
        Assert.DoesNotContain(Answers, static answer => answer.IsChosen);
        Tap(place, 1, time: 0.1);
        Assert.Contains(Answers, static answer => answer.IsChosen);
    }

    static List<TestAnswer> Answers => Scenes.FindAll<TestAnswer>().FindAll(static answer => answer.Object.IsActiveInScene);

    static LoginAdapter? Card => Scenes.Find<LoginAdapter>();
    static LinkedPassage? Sentences =>
        Scenes.FindAll<MultiSelectText>().Find(static text => text.Object.IsActiveInScene)?.Get<LinkedPassage>();
    static PhoneKeys? Keys => Scenes.Find<PhoneKeys>();
    static List<Toggle>? Boxes => Scenes.Find<WritingDesk>()?._checklist;

    /// <summary>Plays an activity until something can be tapped.</summary>
    void Open(string activity, Func<bool> isThere)
    {
        Assert.True(_application.Open(activity));
        var player = AutomationManager.Instance!;
        (player.Options.Hand, player.Options.ThinkingTime) = (Hand.All().First(), 0.5f);
        player.IsOn = true;
        Assert.True(_application.Stepped.PlayUntil(isThere, 300));
        player.IsOn = false;
        _application.Stepped.Play(1);
    }

    void TapTwice(Vector2 place) => Tap(place, 2);

    void Tap(Vector2 place, int times, float apart = 0, double time = 0.4)
    {
        for (var taps = 0; taps < times; taps++)
        {
            var at = place + new Vector2(taps % 2 * apart, 0);
            PointerInput.ReportFingerDown(0, at);
            _application.Stepped.Play(time);
            PointerInput.ReportFingerUp(0, at);
            _application.Stepped.Play(0.1);
        }
        _application.Stepped.Play(1);
    }
}
