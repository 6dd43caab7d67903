namespace NV.Input;

/// <summary>Marks places among which keys move the things below it, in place of drop zones.</summary>
public interface IDropPlaces
{
    IEnumerable<SceneObject> Places { get; }
}
