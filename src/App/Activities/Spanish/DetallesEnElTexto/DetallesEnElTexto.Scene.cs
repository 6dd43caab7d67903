using NV.Baker.English;
using NV.Activities.DetallesEnElTexto;

namespace NV.Baker.Spanish;

static class DetallesEnElTextoScene
{
    /// <summary>The same as the English key details, with pots that bloom.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity DetallesEnElTexto() => Stage.Activity<DetallesEnElTexto>("garden", s =>
        KeyDetails.Play(s, Stage.LivePerson("child-6"), Stage.Finds("flower-pot", motion: Stage.Becomes("flower-pot-bloom"))));
}
