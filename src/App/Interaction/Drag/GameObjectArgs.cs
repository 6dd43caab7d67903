namespace NV.Common;

public class GameObjectArgs : EventArgs
{
    /// <summary>What was moved, dropped or placed; none when a slot was emptied.</summary>
    public SceneObject? GameObject;

    /// <summary>The drop zone or other object involved.</summary>
    public SceneObject? Triggered;
}
