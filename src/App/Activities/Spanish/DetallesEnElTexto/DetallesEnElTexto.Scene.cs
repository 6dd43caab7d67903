using NV.Baker.English;
using NV.Activities.DetallesEnElTexto;

namespace NV.Baker.Spanish;

static class DetallesEnElTextoScene
{
    /// <summary>The child finds key details in a Spanish text, as it does in the English activity.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity DetallesEnElTexto() => Stage.Activity<DetallesEnElTexto>(s => KeyDetails.Play(s, new()));
}
