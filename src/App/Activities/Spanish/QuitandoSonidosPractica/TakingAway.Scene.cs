using NV.Activities.QuitandoSonidosPractica;


namespace NV.Baker.Spanish;

/// <summary>One part of a word is taken away, so that another word remains.</summary>
static class TakingAway
{
    /// <param name="voice">The machine that says the parts when a question comes.</param>
    /// <param name="rest">The variable with the word that remains.</param>
    /// <param name="taken">That with the index of the part that has to go, in both machines.</param>
    /// <param name="parts">Those with the parts, in the machine that says them.</param>
    public static IEnumerable<SceneObject> Play(DatasetScript script, StateMachine voice, Mascot mascot, WordPicture asks, PartsBoard board,
        string say, string es, string skill, string rest, string taken, string[] parts, Sketch? picture = null)
    {
        var play = script._gameplayFSM;
        board._rest = asks;
        var isSaid = voice.Bool("IsSaid");
        play.Int(taken);
        voice.States =
        [
            new("Wait") { On("Say", "Show") },
            new("Show") { new CallMethod(board, nameof(PartsBoard.LayOut),
                [play.Text(skill), play.Text(rest), voice.Int(taken), .. parts.Select(part => voice.Text(part))]), Then("Say") },
            new("Say") { Call(board, b => b.SayParts()), Then("Said") },
            new("Said") { new Set(isSaid, true), Then("Wait") },
        ];
        var takes = board.Ask(script, asks, say, es, play.Text(skill), play.Text(rest),
            new Set(isSaid, false), new WaitForChange(isSaid), new Send("Say", voice)).Recorded();
        return [new(voice.Name) { voice }, .. Stage.Play(script, mascot, picture == null ? takes : takes.In(picture))];
    }
}
