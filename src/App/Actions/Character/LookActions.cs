namespace NV.Actions.Character;

/// <summary>Lets a character look at something.</summary>
public class SetLookTarget : OneShotAction
{
    public Var<SceneObject?>? EyeTrackingObject, TargetObject;

    protected override void Act()
    {
        if (EyeTrackingObject?.Value is not { } character) return;
        if (character.Get<SpriteCharacterEyeManager>() is { } eyes) eyes.SetLookAtTargetForAllEyes(TargetObject?.Value);
        else
            foreach (var eye in character.GetAll<SpriteCharacterEyeMovement>()) eye.SetLookAtTarget(TargetObject?.Value);
    }
}

/// <summary>Lets a character's eyes rest.</summary>
public class ClearLookTarget : OneShotAction
{
    public Var<SceneObject?>? EyeTrackingObject;

    protected override void Act()
    {
        if (EyeTrackingObject?.Value is not { } character) return;
        if (character.Get<SpriteCharacterEyeManager>() is { } eyes) eyes.ClearLookAtTargetForAllEyes();
        else
            foreach (var eye in character.GetAll<SpriteCharacterEyeMovement>()) eye.ClearLookAtTarget();
    }
}
