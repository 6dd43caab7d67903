namespace NV.Input;

/// <summary>The one drag of a run: what is dragged, and over what. What has gone with its scene counts as none.</summary>
static class DragState
{
    static readonly PerRun<(SceneObject? Selected, DropZone? Target, DropZone? OldTarget)> _state = new();

    public static SceneObject? Selected { get => _state.Value.Selected.Live; set => _state.Value.Selected = value; }

    /// <summary>The zone on which a release would drop.</summary>
    public static DropZone? Target { get => _state.Value.Target.Live; set => _state.Value.Target = value; }

    /// <summary>The zone before; after a drop, the one that the drop went to.</summary>
    public static DropZone? OldTarget { get => _state.Value.OldTarget.Live; set => _state.Value.OldTarget = value; }

    /// <summary>Keeps no hold on what is destroyed.</summary>
    public static void Forget(EngineObject target)
    {
        ref var state = ref _state.Value;
        if (ReferenceEquals(state.Selected, target)) state.Selected = null;
        if (ReferenceEquals(state.Target, target)) state.Target = null;
        if (ReferenceEquals(state.OldTarget, target)) state.OldTarget = null;
    }
}
