using NV.Effects;

namespace NV.FSMActions.Effects;

/// <summary>Turns all pictures of an object grey, hidden ones included.</summary>
public class GrayAll : OneShotAction
{
    /// <summary>The machine's own object if left out.</summary>
    public Var<SceneObject?>? ObjectToGray;

    protected override void Act()
    {
        foreach (var sprite in GivenOrOwn(ObjectToGray)?.GetAllBelow<Sprite>(withInactive: true) ?? [])
        {
            var gray = sprite.Object.GetOrAdd<GrayEffect>();
            (gray.IsOn, gray.GrayAmount) = (true, 1);
        }
    }
}

public class UngrayAll : OneShotAction
{
    /// <summary>The machine's own object if left out.</summary>
    public Var<SceneObject?>? ObjectToUngray;

    protected override void Act()
    {
        foreach (var gray in GivenOrOwn(ObjectToUngray)?.GetAllBelow<GrayEffect>(withInactive: true) ?? [])
            gray.IsOn = false;
    }
}
