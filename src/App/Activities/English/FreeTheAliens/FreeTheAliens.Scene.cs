using NV.Activities.FreeTheAliens;

namespace NV.Baker.English;

static class FreeTheAliensScene
{
    /// <summary>The child taps every alien that carries the asked letter, and learns to know that letter quickly among others.</summary>
    [Recipe("K-1", Trains.Games)]
    static Activity FreeTheAliens() => AliensScene.Of(new FreeTheAliens(), "Letters", "Catch every", datasets: ("1-52", "1,2,27,28"));
}
