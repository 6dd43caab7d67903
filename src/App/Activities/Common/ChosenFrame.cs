namespace NV.Activities;

/// <summary>Surrounds the one of its neighbours that was chosen last.</summary>
public class ChosenFrame : Component
{
    public void Surround(SceneObject chosen) => Object.LocalPosition = chosen.LocalPosition with { Z = Object.LocalPosition.Z };
}
