using NV.Activities.IdentifyRhymingWords;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class DatasetScriptTests
{
    [Fact]
    public void What_a_dataset_lacks_is_logged_and_changes_nothing_else()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("TargetWord"), right = play.Text("RhymingWord", "old");
        play.Text("Distractor1");
        play.Text("Distractor2");
        play.Int("QuestionNumber");
        var total = play.Int("TotalQuestions", 5);
        var json = new TextAsset { Name = "questions", Text = """{ "Datasets": { "2": [ { "Question": { "Distractor2": "b", "Distractor1": "a", "TargetWord": "cat", "Other": 1 } } ], "3": [] } }""" };
        var script = new IdentifyRhymingWords { _json = json, _gameplayFSM = play };
        test.Scene.Add(new SceneObject("script") { script, play });

        script.SetupDataset(2);
        script.SetupQuestion(1);
        Assert.Equal((1, "cat", ""), (total.Value, word.Value, right.Value));
        Assert.Equal("'questions', dataset 2, question 1: 'RhymingWord' is missing.", Assert.Single(test.Log));

        script.SetupQuestion(2);
        Assert.Equal("cat", word.Value);
        script.SetupDataset(3);
        Assert.Equal(0, total.Value);
        script.SetupDataset(9);
        Assert.Equal(4, test.Log.Count);
    }
}
