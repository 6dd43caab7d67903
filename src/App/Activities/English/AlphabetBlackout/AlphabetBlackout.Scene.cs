using NV.Activities.AlphabetBlackout;

namespace NV.Baker.English;

static class AlphabetBlackoutScene
{
    /// <summary>
    /// The child finds the letter that it hears in the windows of a house, which then go to sleep: it learns to know letters fast.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity AlphabetBlackout()
    {
        var script = new AlphabetBlackout();
        return SleepyHouse.Of(script, "Letters", "Find the letter you hear.", "Find the letter", es: "Busca la letra", size: 46, play =>
        [
            Call(script, s => s.CaseAudio, play.Text("CaseName")),
            new LoadAudioFromAssetBundle { AudioName = play.Text("CaseName"), ResultClip = play.Declare<AudioClip?>("caseAudio") },
        ]);
    }
}
