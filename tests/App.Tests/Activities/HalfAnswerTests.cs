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
        (player.Options.Hand, player.Options.TakesItsTime, player.Options.ThinkingTime) = (Hand.All().First(), true, 12);
        player.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => isSaid, 600));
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
}
