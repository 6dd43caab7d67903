namespace NV.Input;

/// <summary>Things below it are moved among these places by keys, not to drop zones.</summary>
public interface IDropPlaces
{
    IEnumerable<SceneObject> Places { get; }
}
