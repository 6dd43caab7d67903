using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class VowelExplorerTests
{
    [Fact]
    public void Questions_count_from_0_and_a_third_distractor_stays_until_there_is_another()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        foreach (var name in (string[])["SkillName", "Target", "Distractor1", "Distractor2", "TargetGraphicAltText"]) play.Text(name);
        Var<int> number = play.Int("QuestionNumber"), total = play.Int("TotalQuestions");
        var isDemo = play.Bool("IsDemo");
        var third = play.Text("Distractor3");
        const string Rest = """ "SkillName": "Short a", "Target": "cat", "Distractor1": "bed", "Distractor2": "bus", "TargetGraphicAltText": "a cat" """;
        var json = new TextAsset
        {
            Name = "questions",
            Text = $$"""{ "Datasets": { "1": [ { "Question": { "QuestionNumber": 7, "IsDemo": "maybe", "Distractor3": "pig", {{Rest}} } }, { "Question": { "QuestionNumber": 8, "IsDemo": " TRUE ", {{Rest}} } } ] } }""",
        };
        var script = new VowelExplorer { _json = json };
        script.SetupFSM(play);
        test.Scene.Add(new SceneObject("script") { script, play });

        script.SetupDataset(1);
        Assert.Equal((2, 1), (total.Value, script.AnswersInAll));
        script.SetupQuestion(0);
        Assert.Equal((7, false, "pig"), (number.Value, isDemo.Value, third.Value));
        script.SetupQuestion(1);
        Assert.Equal((8, true, "pig"), (number.Value, isDemo.Value, third.Value));
        Assert.Equal("c_t", script.WordWithBlanks);

        script.SetupTurn(0); // what is shown comes first
        Assert.Equal((8, ""), (number.Value, third.Value)); // none is left of another turn
        script.SetupTurn(1);
        Assert.Equal(7, number.Value);
        Assert.Empty(test.Log);
    }
}
