namespace NV.Activities.silabasrepaso;

/// <summary>Shoots the coconut at the answer.</summary>
public class SlingWay : Way
{
    internal SilabasRepaso _script;

    protected override Wait Carry(SceneObject thing, ChoiceCard answer) => _script.Start(_script.ShootAt(answer));
}
