using NV.Engine;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class ToldTextTests
{
    [Fact]
    public void A_story_that_is_begun_anew_is_heard_to_its_end_before_anything_is_asked()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ListenUp"));
        var spoken = new List<AudioClip>();
        AudioManager.Instance!.ClipPlayed += (_, e) => spoken.Add(e.ClipToPlay!);
        application.Stepped.Play(3);
        Assert.False(NavBarManager.Instance!.TimedOutButtonEnabled);
        for (var taps = 0; taps < 2; taps++) SyntheticPointer.Click(Scenes.FindObject("speaker")!);
        var (begun, story) = (Clock.Now, AudioManager.Instance.InstructionAndSingleSource.Clip!);
        Assert.True(application.Stepped.PlayUntil(() => spoken.Count > 0 && spoken[^1] != story, 60));
        Assert.InRange(Clock.Now - begun, story.Length, story.Length + 2);
    }

    [Theory, InlineData("StoryCircles"), InlineData("WhatsTheStory")]
    public void The_arrow_leads_on_once_a_story_that_is_asked_about_has_been_heard(string activity)
    {
        const int Least = 3; // clips: what to do or the title, and the story
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open(activity));
        var (arrow, spoken, begun) = (NavBarManager.Instance!.NavbarNextButton, new List<AudioClip>(), Clock.Now);
        AudioManager.Instance!.ClipPlayed += (_, e) =>
        {
            if (!arrow.Enabled) spoken.Add(e.ClipToPlay!);
        };
        application.Stepped.Play(8);
        SyntheticPointer.Click(NavBarManager.Instance.NavbarReplayInstructionButton.Object); // which cuts no story short
        Assert.True(application.Stepped.PlayUntil(() => arrow.Enabled, 240));
        Assert.True(spoken.Count >= Least, $"Only {spoken.Count} clips were heard.");
        Assert.True(Clock.Now - begun >= spoken.Distinct().Sum(clip => clip.Length), "What was told has been cut short.");
    }
}
