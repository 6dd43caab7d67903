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
}
