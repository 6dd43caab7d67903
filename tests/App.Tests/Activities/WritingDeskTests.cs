using System.Numerics;
using NV.Activities;
using NV.Activities.DecodableBooks;
using NV.Activities.ExcellentEditor;
using NV.Activities.RespondiendoALaLectura;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class WritingDeskTests
{
    /// <summary>The arrow of the bar leaves the focus to the text. The next letter lies before the sheet.</summary>
    [Fact]
    public void Whoever_has_sent_an_answer_does_not_write_behind_the_next_letter()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("RespondiendoALaLectura"));
        var (desk, letter, next) = (Scenes.Find<WritingDesk>()!, Scenes.Find<LetterBehind>()!, NavButtons.CenterButton.Find()!);
        application.Stepped.Play(15);
        letter.Turn();
        PointerInput.ReportText("Esto es lo que pienso.");
        application.Stepped.Play(0.5);
        foreach (var box in desk._checklist) box.IsChecked = true;
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(next.Object));
        Assert.True(application.Stepped.PlayUntil(() => letter._letter.IsActive, 20));
        PointerInput.ReportText("Y…");
        application.Stepped.Play(0.5);
        Assert.Equal("", desk.Response);
    }

    /// <summary>The check stays grey, and the list, too.</summary>
    [Fact]
    public void Who_has_written_too_little_is_told_so_and_then_what_is_left_to_do()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ApplicationStation", 4));
        application.Stepped.Play(10);
        HashSet<string> heard = [];
        AudioManager.Instance!.AudioQueued += (_, sound) => heard.UnionWith(sound.AudioToPlay.Select(SubtitleManager.CaptionOf));
        foreach (var (text, said) in new[] { ("Yes", "Write a little more."), (", he was.", "Read the list, and tick all boxes.") })
        {
            PointerInput.ReportText(text);
            Assert.DoesNotContain(said, heard);
            Assert.True(application.Stepped.PlayUntil(() => heard.Contains(said), 30), said);
        }
    }

    /// <summary>A child scrolls the text, ticks a box, points at something, or looks into the book.</summary>
    [Fact]
    public void No_letter_is_lost_after_a_tap_beside_the_sheet()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ApplicationStation", 4));
        var desk = Scenes.Find<WritingDesk>()!;
        application.Stepped.Play(2);
        Write("Duke");
        Vector2[] places = [SyntheticPointer.PlaceOf(desk._checklist[0].Object), SyntheticPointer.PlaceOf(Scenes.FindObject("Heading")!),
            new(20, Screen.Height - 20), SyntheticPointer.PlaceOf(Scenes.FindObject("Open the book")!)];
        foreach (var place in places)
        {
            PointerInput.ReportFingerDown(0, place);
            application.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, place);
            application.Stepped.Play(5);
            if (Scenes.Find<DecodableBook>() != null) SyntheticPointer.Click(Scenes.FindObject("close")!);
            application.Stepped.Play(1);
            Write("!");
        }
        Assert.Equal("Duke!!!!", desk.Response);

        void Write(string text)
        {
            PointerInput.ReportText(text);
            application.Stepped.Play(0.5);
        }
    }

    [Fact]
    public void Who_has_found_a_mistake_may_type_before_the_keys_are_there()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ExcellentEditor"));
        application.Stepped.Play(4);
        var typed = Scenes.Find<TypedWord>()!;
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(Scenes.Find<LinkedPassage>()!.Phrases
            .Single(word => word.Object.Name == "haerts")._grounds[0].Object));
        foreach (var key in (Key[])[Key.J, Key.H, Key.E, Key.A, Key.R, Key.T, Key.S])
        {
            application.Stepped.Play(0.2);
            PointerInput.ReportKey(key, isDown: true);
            PointerInput.ReportText($"{key}");
        }
        application.Stepped.Play(0.1);
        Assert.Equal(("hearts", 0), (typed.Typed, Scenes.Find<ExcellentEditor>()!._gameplayFSM.Get<int>("Misses")));
    }
}
