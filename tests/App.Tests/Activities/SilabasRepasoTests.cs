using System.Numerics;
using NV.Activities;
using NV.Activities.silabasrepaso;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class SilabasRepasoTests
{
    [Fact]
    public void Whoever_still_pulls_the_sling_when_the_next_question_comes_shoots_at_none_of_its_answers()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("SilabasRepaso"));
        var play = Scenes.Find<SilabasRepaso>()!._gameplayFSM;
        Await("Listen");
        SyntheticPointer.Click(Scenes.Find<ChoiceBoard>()!.RightCard.Object);
        Await("Tell");
        var sling = SyntheticPointer.PlaceOf(Scenes.Find<SilabasRepaso>()!._draggable.Object);
        SyntheticPointer.Press(sling);
        SyntheticPointer.Move(sling + new Vector2(-60, 0));
        Await("Listen");
        SyntheticPointer.Move(sling + new Vector2(-120, 0));
        SyntheticPointer.Release();
        application.Stepped.Play(2);
        Assert.Equal(1, Answers.Instance.TotalAnswers);

        void Await(string state) => Assert.True(application.Stepped.PlayUntil(() => play.ActiveStateName?.EndsWith(state) == true, 20));
    }

    [Fact]
    public void A_sling_that_is_let_go_behind_a_pause_springs_back()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("SilabasRepaso"));
        var script = Scenes.Find<SilabasRepaso>()!;
        Assert.True(application.Stepped.PlayUntil(() => script._gameplayFSM.ActiveStateName?.EndsWith("Listen") == true, 20));
        var sling = SyntheticPointer.PlaceOf(script._draggable.Object);
        SyntheticPointer.Press(sling);
        SyntheticPointer.Move(sling + new Vector2(120, 0));
        Assert.True(script._slingPocket.Position.X > 0.5f);
        GlobalEventManager.Instance!.Pause();
        SyntheticPointer.Release();
        application.Stepped.Play(1);
        GlobalEventManager.Instance.Resume();
        application.Stepped.Play(1);
        Assert.Equal(0, script._slingPocket.Position.X, 0.1f);
        Assert.Equal(0, Answers.Instance.TotalAnswers);
    }
}
