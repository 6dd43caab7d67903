using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class RescatandoLetrasYMarcianosTests
{
    [Theory]
    [InlineData("""{"Targetletter":"m","Distractor1":"a","Distractor2":"s"}""", "mams", false)]
    [InlineData("""{"Targetletter":"H","Distractor1":"N","Distractor2":"B","Distractor3":"T"}""", "HNHBHT", true)]
    [InlineData("""{"Targetletter":"d","Distractor1":"b","Distractor2":"p","Distractor3":"q","Distractor4":"a"}""", "dbdpdqda", false)]
    public void Half_of_all_letters_are_the_right_one(string question, string letters, bool isH)
    {
        using var run = new SteppedRun();
        StateMachine play = new("Gameplay");
        var silent = play.Bool("bool_isLetterH", !isH);
        var script = new RescatandoLetrasYMarcianos
        {
            _json = new() { Name = "questions", Text = $$$"""{"Datasets":{"3":[{"Question":{{{question}}}}]}}""" }, _gameplayFSM = play,
        };
        script.Setup(3);
        Assert.Equal((letters, letters[..1], isH), (string.Concat(script._letters), script.CorrectLetter, silent.Value));
    }
}
