using NV.Services;

namespace NV.Player;

/// <summary>How much faster than real time activities are played without a window, signing in and changes of scene included.</summary>
static class PlayMeasures
{
    const int Rounds = 4; // the machine has other things to do, too

    public static readonly Measure[] All = [new("play without a window: a simulated second", 10, "ms", Take)];

    static double Take()
    {
        var activity = Catalogue.Load(Folders.Content).Activities.Single(entry => entry.Activity == "RimasPractica"); // a plain one
        return Enumerable.Range(0, Rounds).Select(_ => Playthrough.Run(Folders.Content, activity, answersRight: false, seed: 1))
            .Min(result => result.Taken.TotalMilliseconds / result.Played.TotalSeconds);
    }
}
