using NV.Baker.English;
using NV.Activities.DetallesEnElTexto;

namespace NV.Baker.Spanish;

static class DetallesEnElTextoScene
{
    /// <summary>The same as the English key details.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity DetallesEnElTexto() => Stage.Activity<DetallesEnElTexto>(s => KeyDetails.Play(s, new()));
}
