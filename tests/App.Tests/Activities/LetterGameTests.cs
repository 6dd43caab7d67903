using System.Text.Json.Nodes;
using NV.Activities;
using NV.Activities.BuildAMonster;
using NV.Activities.superlaboratoriodeletras;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class LetterGameTests : IDisposable
{
    readonly SteppedRun _run = new();

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(1, "A")]
    [InlineData(5, "T")]
    [InlineData(26, "X")]
    [InlineData(27, "a")]
    [InlineData(30, "s")]
    public void Each_dataset_has_a_letter_among_four_others_of_its_case(int dataset, string letter)
    {
        var letters = LearnedLetters.Choose(dataset, 5);
        Assert.Equal(letter, letters[0]);
        Assert.Equal(5, letters.Distinct().Count());
        Assert.All(letters, other => Assert.Equal(char.IsLower(letter[0]), char.IsLower(other[0])));
    }

    [Fact]
    public void Letters_of_the_lab_come_as_often_as_the_dataset_says_and_each_has_its_clip()
    {
        var script = new SuperLaboratorioDeLetras { _words = new(), _json = new() { Text = new JsonObject { ["Datasets"] = new JsonObject
        {
            ["1"] = new JsonArray(Question("m", 2), Question("H", 3), Question("x", 0)),
        } }.ToJsonString() } };
        script.SetupData(1);
        Assert.Equal(5, script.Turns);
        var asked = new List<string>();
        for (var turn = 0; turn < 5; turn++)
        {
            script.SetChoices();
            asked.Add($"{script.SkillName} {script.GetCorrectSoundName()} {script.IsLetterH()}");
        }
        Assert.Equal(["H_lettersound targetletteraudio2 True", "m_lettersound targetletteraudio1 False"], asked.Distinct()
            .Order(StringComparer.Ordinal));
        Assert.Equal(3, asked.Count(turn => turn[0] == 'H'));
        script.SetChoices(); // one too many: the last letters stay
        Assert.Equal(asked[^1], $"{script.SkillName} {script.GetCorrectSoundName()} {script.IsLetterH()}");
        Assert.Equal("distractor3audio" + asked[^1].Split(' ')[1][^1], script.GetChoiceAudioName(Letter("3")));

        static JsonObject Question(string letter, int times) => new()
        {
            ["Question"] = new JsonObject { ["NumberofTimestoPresentQuestion"] = times, ["TargetLetter"] = letter, ["Distractor1"] = "1",
                ["Distractor2"] = "2", ["Distractor3"] = "3", ["Distractor4"] = "4" },
        };
    }

    [Theory]
    [InlineData("B", "capitalb")]
    [InlineData("b", "b")]
    public void Capitals_are_said_as_such(string letter, string clip) =>
        Assert.Equal(clip, new BuildAMonster().GetChoiceAudioName(Letter(letter)));

    static SceneObject Letter(string letter)
    {
        var label = new Label(letter);
        return new("Letter") { label, new ChoiceCard { _word = label } };
    }
}
