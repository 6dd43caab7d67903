using NV.Input;

namespace NV.Actions.Engine;

/// <summary>Does something with a component of a given object; the log says if that one lacks it.</summary>
public abstract class ComponentAction<T> : OneShotAction where T : Component
{
    protected abstract SceneObject? Owner { get; }

    protected abstract void Act(T component);

    protected sealed override void Act()
    {
        if (Owner.Live?.Get<T>() is { } component) Act(component);
        else Log.Error($"Missing {typeof(T).Name} component in {Machine!.Name}");
    }
}

public abstract class SpawnerAction : ComponentAction<Spawner>
{
    public Var<SceneObject?>? Spawner;

    protected sealed override SceneObject? Owner => Spawner?.Value;
}

/// <summary>Lets a spawner work, for as long as it is on.</summary>
public class StartSpawn : SpawnerAction
{
    protected override void Act(Spawner component) => component.IsOn = true;
}

public class StopSpawn : SpawnerAction
{
    protected override void Act(Spawner component) => component.StopSpawn();
}

public class SpawnObject : SpawnerAction
{
    [Output] public Var<SceneObject?>? SpawnedObject;

    protected override void Act(Spawner component)
    {
        var spawned = component.SpawnNewObject(); // without a variable, "?." wouldn't even call it
        SpawnedObject?.Value = spawned;
    }
}

public class GetSpawnedObjects : SpawnerAction
{
    [Output] public Var<SceneObject?[]>? SpawnedObjects;

    protected override void Act(Spawner component) => SpawnedObjects?.Value = [.. component.GetSpawnedObjects() ?? []];
}

public class SpawnerUpdateCorrectAnswer : SpawnerAction
{
    public Var<string[]> CorrectAnswers = Array.Empty<string>();

    protected override void Act(Spawner component) => component.UpdateCorrectAnswer(CorrectAnswers.Value);
}

public class AdjustSpawnTime : SpawnerAction
{
    public Var<float> TimeBetween = 1;
    public Var<bool> UseRemainingTime = false;

    protected override void Act(Spawner component) =>
        component.SetNewTimeBetween(float.Max(TimeBetween.Value, 0.01f), UseRemainingTime.Value);
}

public abstract class SlingshotAction : ComponentAction<Slingshot>
{
    public Var<SceneObject?>? Slingshot;

    protected sealed override SceneObject? Owner => Slingshot?.Value;
}

public class SlingshotResetDropZones : SlingshotAction
{
    protected override void Act(Slingshot component) => component.ResetDropZones();
}

public class SlingshotGetAimLocationFromAnswer : SlingshotAction
{
    public Var<SceneObject?>? Answer;
    [Output] public Var<SceneObject?>? AimLocation;

    protected override void Act(Slingshot component)
    {
        if (Given(Answer) is { } answer) AimLocation?.Value = component.GetAimLocationFromAnswer(answer);
    }
}

public class SlingshotGetAnswerFromDropZone : SlingshotAction
{
    public Var<SceneObject?>? DropZone;
    [Output] public Var<SceneObject?>? Answer;

    protected override void Act(Slingshot component)
    {
        if (Given(DropZone) is { } zone) Answer?.Value = component.GetAnswerFromDropZone(zone);
    }
}

public class SlingshotSetAimLocations : SlingshotAction
{
    public Var<SceneObject?[]> AimLocations = Array.Empty<SceneObject?>();

    protected override void Act(Slingshot component) => component.AimLocations = [.. AimLocations.Value.OfType<SceneObject>()];
}
