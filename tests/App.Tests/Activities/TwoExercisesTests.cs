using NV.Activities;
using NV.Engine;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class TwoExercisesTests
{
    [Fact]
    public void Exercises_of_one_picture_show_their_own_answers_alone()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        var loading = Scenes.Load("TwoExercises");
        application.Stepped.PlayUntil(() => loading.IsDone, 5);
        application.Stepped.PlayUntil(() => Answers() == "can cat hat", 10);
        Assert.Equal(("can cat hat", 3), (Answers(), Balloons()));
        application.Stepped.Play(1);
        SyntheticPointer.Click(Scenes.FindAll<ChoiceCard>().Single(card => card.Word == "cat").Object);
        application.Stepped.PlayUntil(() => Answers() == "cat sun", 20);
        Assert.Equal(("cat sun", 0), (Answers(), Balloons()));

        static string Answers() => string.Join(' ', Scenes.FindAll<ChoiceCard>().Select(card => card.Word).Order());
        static int Balloons() => Scenes.FindAll<Sprite>().Count(sprite => sprite.Picture?.Name.Contains("balloon") == true);
    }
}
