using System.Numerics;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Settings;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class HalfAnswerTests
{
    /// <summary>A child does one thing, and then nothing for a while.</summary>
    [Theory]
    [InlineData("LetsBounce", "What comes next?")]
    [InlineData("LostCause", "Drag it into its box.")]
    [InlineData("ClozePassage", "Tap the next gap.")]
    [InlineData("NewsbreakComprehension", "Choose one more answer.")]
    [InlineData("ALeer", "¿Qué palabra falta?")]
    public void Whoever_has_half_an_answer_hears_how_to_go_on(string activity, string said)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        if (activity == "ALeer") ProductSetting.Instance.Product = Product.NT;
        Assert.True(application.Open(activity));
        var isSaid = false;
        AudioManager.Instance!.AudioQueued += (_, sound) =>
            isSaid |= sound.AudioToPlay.Any(clip => SubtitleManager.CaptionOf(clip) == said);
        var player = AutomationManager.Instance!;
        (player.Options.Hand, player.Options.TakesItsTime, player.Options.ThinkingTime) = (Hand.All().First(), true, 25);
        player.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => isSaid, 600));
    }

    /// <summary>After two mistakes the effect is told. The child drags the cause there, too.</summary>
    [Fact]
    public void What_is_dropped_into_a_box_that_is_done_goes_back()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("LostCause"));
        var tray = Scenes.Find<TappedPhrase>()!;
        var (tile, effect, waits) = (tray._tile, tray._script._dropZones[1].Object, Vector3.Zero);
        application.Stepped.Play(8);
        foreach (var isRight in (bool[])[false, false, true])
        {
            tray.Automate(isRight);
            application.Stepped.Play(1);
            waits = tile.Position;
            SyntheticPointer.Press(SyntheticPointer.PlaceOf(tile));
            SyntheticPointer.Move(SyntheticPointer.PlaceOf(effect));
            application.Stepped.Play(0.2);
            SyntheticPointer.Release();
            application.Stepped.Play(10);
        }
        Assert.Equal("Cause: Listen", tray._script._activityFsm.ActiveStateName);
        Assert.Equal(waits, tile.Position);
    }

    /// <summary>A letter is missing right beside it.</summary>
    [Fact]
    public void A_letter_that_is_dropped_on_the_given_apostrophe_goes_back()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ContractionCreation", 2));
        application.Stepped.Play(10);
        var letter = Scenes.FindObject("h")!;
        var waits = letter.Position;
        SyntheticPointer.Press(SyntheticPointer.PlaceOf(letter));
        SyntheticPointer.Move(SyntheticPointer.PlaceOf(Scenes.FindObject("tonePad_’")!));
        application.Stepped.Play(0.2);
        SyntheticPointer.Release();
        application.Stepped.Play(1);
        Assert.Equal(waits, letter.Position);
    }

    /// <summary>The next gap is five paragraphs further on. They want to be read first.</summary>
    [Fact]
    public void Whoever_has_filled_a_gap_reads_on_from_there()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ClozePassage", 5));
        application.Stepped.Play(5);
        foreach (var thing in (string[])["Blank12345", "vendors"])
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(Scenes.FindObject(thing)!));
            application.Stepped.Play(1);
        }
        var view = Scenes.FindAll<LinkedPassage>().Single().View!;
        application.Stepped.Play(50);
        Assert.Equal(1, view.VerticalPosition, 0.01f);
        application.Stepped.Play(20); // nobody reads so long without scrolling
        Assert.True(view.VerticalPosition < 0.5f);
    }

    /// <summary>The other gaps are out of sight, and the text would scroll to them.</summary>
    [Fact]
    public void Words_for_a_filled_gap_stay_open_while_somebody_thinks_about_them()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ClozePassage", 5));
        application.Stepped.Play(5);
        var menu = Scenes.FindAll<GapMenu>().Single();
        for (var i = 0; i < 3; i++) // the gap, a word, the gap again
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf((i == 1 ? menu._options[0] : menu._passage.Phrases[0] as Component).Object));
            application.Stepped.Play(1);
        }
        Assert.True(menu.IsChoosing);
        application.Stepped.Play(80);
        Assert.True(menu.IsChoosing);
    }

    /// <summary>A child reads for more than a minute, and then the task is repeated.</summary>
    [Fact]
    public void Whoever_is_still_reading_is_not_shown_the_answer()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("FindingDetails", 2));
        application.Stepped.Play(90);
        Assert.Equal(1, Scenes.Find<LinkedPassage>()!.View!.VerticalPosition);
    }

    /// <summary>A child has tapped all that it can see, and doesn't scroll.</summary>
    [Fact]
    public void Nobody_stays_on_a_page_with_nothing_left_to_tap()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("FindingDetails", 2));
        application.Stepped.Play(8);
        var passage = Scenes.Find<LinkedPassage>()!;
        SyntheticPointer.Click(passage.Phrases[0].Object);
        application.Stepped.Play(90);
        Assert.False(CanTap());
        application.Stepped.Play(60);
        Assert.True(CanTap());

        bool CanTap() => passage.Phrases.Any(static phrase => phrase.IsOpen && AutomationManager.IsSeen(new(phrase.Object)));
    }

    /// <summary>The answers don't all fit beside the text.</summary>
    [Fact]
    public void Whoever_takes_an_answer_back_still_sees_it()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("NewsbreakComprehension"));
        application.Stepped.Play(8);
        var sheet = Scenes.Find<NV.Activities.NewsbreakComprehension.NewsbreakComprehension>()!;
        sheet.SetupQuestion(3);
        application.Stepped.Play(1);
        var options = Scenes.FindAll<ToggleElement>().OrderBy(static option => option.Object.Position.Y).Take(2).ToList();
        var page = options[0].Object.GetAbove<ScrollView>()!;
        page.VerticalPosition = 0;
        foreach (var option in (ToggleElement[])[options[1], options[0], options[0]])
        {
            application.Stepped.Play(1);
            SyntheticPointer.Click(option.ClickableComponent.Object);
        }
        application.Stepped.Play(1);
        Assert.Equal((1, 0), (sheet.NumberSelected, page.VerticalPosition));
    }

    /// <summary>All details are found, and the next question is about one of them. Wrong phrases could still be tapped elsewhere.</summary>
    [Fact]
    public void A_text_stays_beside_a_question_about_it()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("FindingDetails"));
        application.Stepped.Play(8);
        var passage = Scenes.Find<LinkedPassage>()!;
        while (passage.HasRight)
        {
            SyntheticPointer.Click(passage.Phrases.First(static phrase => phrase.IsOpen && CorrectAnswer.IsRight(phrase.Object)).Object);
            application.Stepped.Play(8);
        }
        application.Stepped.Play(10);
        passage.View!.VerticalPosition = 1;
        application.Stepped.Play(140);
        Assert.Equal(1, passage.View.VerticalPosition, 0.01f);
    }

    /// <summary>A worm eats wrong words out of their gaps, while the child fills others.</summary>
    [Fact]
    public void Gaps_can_be_filled_while_wrong_words_are_eaten()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Screen.Resize(1024, 768);
        Assert.True(application.Open("ClozePassage", 2));
        var (play, player) = (ActivityPlay.Latest, AutomationManager.Instance!);
        (player.Options.Hand, player.Options.InitialChoiceMode, player.Options.ThinkingTime) =
            (Hand.All().First(), AutomationManager.Mode.IncorrectOnly, 0.3f);
        player.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => play.IsOver, 300));
    }

    [Fact]
    public void Whoever_chooses_a_word_is_not_sent_to_the_next_gap()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ClozePassage"));
        var menu = Scenes.FindAll<GapMenu>().Single();
        Assert.True(application.Stepped.PlayUntil(() => menu.TrackSelected && !AudioManager.IsListenedTo, 60));
        var times = 0;
        AudioManager.Instance!.AudioQueued += (_, sound) =>
            times += sound.AudioToPlay.Count(clip => SubtitleManager.CaptionOf(clip) == "Tap the next gap.");
        menu.Choose(menu._passage.Phrases[0].Id);
        application.Stepped.Play(1);
        SyntheticPointer.Click(menu._options[0].Object);
        application.Stepped.Play(1);
        menu.Choose(menu._passage.Phrases[1].Id);
        application.Stepped.Play(20);
        Assert.Equal(0, times);
        menu.Choose(menu._passage.Phrases[1].Id); // closes it
        application.Stepped.Play(25);
        Assert.Equal(1, times);
    }

    [Fact]
    public void A_text_stays_where_somebody_reads_on()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("FindingDetails"));
        var passage = Scenes.FindAll<LinkedPassage>().Single();
        Assert.True(application.Stepped.PlayUntil(() => passage.HasRight && !AudioManager.IsListenedTo
            && passage.Phrases.Any(phrase => phrase.IsOpen), 60));
        application.Stepped.Play(1);
        SyntheticPointer.Click(passage.Phrases.First(phrase => CorrectAnswer.IsRight(phrase.Object)).Object);
        application.Stepped.Play(2);
        var view = passage.View!;
        PointerInput.ReportMove(SyntheticPointer.PlaceOf(view.Object));
        PointerInput.ReportWheel(new(0, -50));
        application.Stepped.Play(90);
        Assert.Equal(0, view.VerticalPosition, 0.01f);
    }

    /// <summary>"Look for digits, or for a number in letters" has words that stand in the text, too.</summary>
    [Fact]
    public void A_text_stays_where_it_is_while_a_voice_helps()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("EvidenceNeeded"));
        var passage = Scenes.FindAll<LinkedPassage>().Single();
        var player = AutomationManager.Instance!;
        (player.Options.Hand, player.Options.TakesItsTime, player.Options.ThinkingTime) = (Hand.All().First(), true, 1);
        player.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => passage.HasRight && passage.Phrases.Any(phrase => phrase.State == PhraseState.Right)
            && !AudioManager.IsListenedTo, 60));
        player.IsOn = false;
        application.Stepped.Play(1);
        var (view, wrong) = (passage.View!, passage.Phrases.First(phrase => phrase.IsOpen && !CorrectAnswer.IsRight(phrase.Object)));
        view.Reveal(wrong.Object.Rectangle!, 0);
        application.Stepped.Play(1);
        var place = view.VerticalPosition;
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(wrong.Object));
        application.Stepped.Play(4);
        Assert.Equal((PhraseState.Wrong, place), (wrong.State, view.VerticalPosition));
    }
}
