namespace NV.Engine;

/// <summary>How the mouse pointer looks over the window.</summary>
public static class PointerLook
{
    sealed class State
    {
        public bool IsVisible = true;
        public Texture? Picture;
        public Vector2 Hotspot;
        public int Changes;
    }

    static readonly PerRun<State> _state = new(() => new());

    public static bool IsVisible
    {
        get => _state.Value.IsVisible;
        set
        {
            _state.Value.IsVisible = value;
            _state.Value.Changes++;
        }
    }

    /// <summary>The picture that it has; null for the system's own look.</summary>
    public static Texture? Picture => _state.Value.Picture.Live;

    /// <summary>The pixel that points, from the upper left.</summary>
    public static Vector2 Hotspot => _state.Value.Hotspot;

    /// <summary>Moves on with every change, for the host.</summary>
    public static int Version => _state.Value.Changes;

    public static void Set(Texture? picture, Vector2 hotspot)
    {
        (_state.Value.Picture, _state.Value.Hotspot) = (picture, hotspot);
        _state.Value.Changes++;
    }
}
