namespace NV.Engine;

/// <summary>
/// The root of a tree of interface elements, at scale 0.01: 100 of its units are one unit of the world. It stands in the world
/// with the size that its <see cref="Rectangle"/> is given, or fills the screen and follows it.
/// </summary>
public sealed class Canvas : Component
{
    const float WorldUnit = 0.01f;

    internal Camera? _camera;
    internal bool _isOverScreen, _fillsScreen;
    internal Vector2 _reference = new(800, 600);

    /// <summary>The only camera that shows the tree; without one, every camera does whose mask has its layer.</summary>
    public Camera? Camera { get => _camera.Live; set => _camera = value; }

    /// <summary>Whether it is drawn over everything that cameras show, as if a still camera stood before the canvas.</summary>
    public bool IsOverScreen { get => _isOverScreen; set => _isOverScreen = value; }

    /// <summary>Whether its rectangle is as large as what its camera shows, and stands before it wherever it goes.</summary>
    public bool FillsScreen { get => _fillsScreen; set => _fillsScreen = value; }

    /// <summary>The size in interface units that the layout was made for. It fits in as a whole; beside it there may be more.</summary>
    public Vector2 Reference { get => _reference; set => _reference = value; }

    /// <summary>How many pixels an interface unit has now.</summary>
    public float ScaleFactor
    {
        get
        {
            var ratio = Pixels / _reference;
            return Math.Min(ratio.X, ratio.Y);
        }
    }

    /// <summary>How an object of the interface layer is seen; without any camera, as if one stood before the play area.</summary>
    internal static View ViewOf(SceneObject target)
    {
        var canvas = target.GetAbove<Canvas>();
        if (canvas is { IsOverScreen: true }) return ViewPort.Of(canvas).View;
        return (canvas?.Camera ?? Engine.Camera.Main)?.View
            ?? View.Flat(Matrix4x4.Identity, new(0, 0, Screen.Width, Screen.Height), Screen.Scale * 120);
    }

    protected override void Created()
    {
        if (Object.LocalScale == Vector3.One && Object.Parent?.GetAbove<Canvas>() is null) Object.LocalScale = new(WorldUnit);
        FitScreen();
    }

    internal void FitScreen()
    {
        if (!_fillsScreen) return;
        var rectangle = Object.Rectangle ?? Object.Add(new Rectangle());
        var (scale, pixels) = (ScaleFactor, Pixels);
        if (Viewer is { } camera) StandBefore(camera, scale);
        if (!IsNear(rectangle.Size, pixels / scale)) rectangle.Size = pixels / scale;
    }

    /// <summary>The camera whose view it fills.</summary>
    Camera? Viewer => _isOverScreen ? null : Camera ?? Engine.Camera.Main;

    Vector2 Pixels => Viewer?.PixelViewport.Size ?? Screen.Size;

    void StandBefore(Camera camera, float scale)
    {
        var view = camera.View;
        var distance = view.ToScreen(Object.Position).Z;
        var unit = scale / view.ScaleAt(distance);
        if (!(unit > 0)) return; // a camera with perspective, and the canvas at its eye
        var place = view.ToWorld(view.Area.Center, distance);
        if (Vector3.Distance(Object.Position, place) > unit / 100) Object.Position = place;
        if (Object.Rotation != camera.Object.Rotation) Object.Rotation = camera.Object.Rotation;
        if (Math.Abs(Object.Scale.X / unit - 1) > 1e-4f) Object.Scale = new(unit);
    }

    static bool IsNear(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-4f;
}
