using NV.Animation;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class AnimationTrackerTests
{
    [Fact]
    public void A_pause_gives_each_animator_its_switch_back_unless_its_tracker_has_gone()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var (on, off, gone) = (Tracked(), Tracked(), Tracked());
        off.IsOn = false;
        AnimationTracker.PauseAll();
        Assert.False(on.IsOn || off.IsOn || gone.IsOn);
        gone.Get<AnimationTracker>()!.IsOn = false;
        AnimationTracker.ResumeAll();
        Assert.Equal((true, false, false), (on.IsOn, off.IsOn, gone.IsOn));

        Animator Tracked() => scene.Add(new SceneObject("thing") { new Animator(), new AnimationTracker() }).Get<Animator>()!;
    }
}
