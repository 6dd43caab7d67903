using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using Xunit;

namespace NV.App.Tests;

public sealed class SilabasPracticaTests
{
    [Theory]
    [InlineData(1, 8)]
    [InlineData(2, 20)]
    [InlineData(3, 12)]
    public void Each_syllable_comes_several_times_and_counts_as_missed_after_one_mistake(int dataset, int turns)
    {
        using var test = new ActivityFixture(Product.NT);
        test.Open("SilabasPractica", dataset);
        test.Machine.IsOn = false;
        var game = Scenes.Find<SilabasPractica>()!;
        var missed = game.SkillName;
        game.OnIncorrectAnswer(null);
        var answers = 1;
        for (; game.SetupQuestion(); answers++) game.OnCorrectAnswer(null);
        game.SetupOutro();
        Assert.InRange(answers, turns, turns + 1); // a mistake may bring a syllable once more
        Assert.Equal([missed], Answers.Instance.CompletelyIncorrectAnswerIds);
        Assert.All(Answers.Instance.CompletelyCorrectAnswerIds, id => Assert.StartsWith("esp_phonics_syllablerec_", id));
    }
}
