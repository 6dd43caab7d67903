namespace NV.Actions.Engine;

/// <summary>Does something with an object: the machine's own, if no other is given.</summary>
public abstract class TargetAction : OneShotAction
{
    public Var<SceneObject?>? GameObject;

    protected abstract void Act(SceneObject? target);

    protected sealed override void Act() => Act(GivenOrOwn(GameObject));
}
