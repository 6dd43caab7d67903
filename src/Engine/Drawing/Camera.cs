namespace NV.Engine;

/// <summary>
/// Shows what lies before it. Cameras draw over each other by rising <see cref="Depth"/>. The play area, 4:3 and as high as
/// <see cref="Size"/> says, always fits into the viewport; the picture goes on beside it.
/// Screen positions count pixels from the bottom left, viewport positions run from 0 to 1.
/// </summary>
public sealed class Camera : Component
{
    const float PlayAreaShape = 4 / 3f;

    internal float _size = 3, _depth, _fieldOfView = 60, _near = -1000, _far = 1000;
    internal bool _isMain = true, _isPerspective;
    internal Rect _viewport = new(0, 0, 1, 1);
    internal int _mask = Layers.All;
    internal Color _background = Color.Clear;

    /// <summary>The first that works and counts as main; a scene need not have one.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in TreeOrder.Of<Camera>())
                if (camera._isMain && !camera.IsDestroyed) return camera;
            return null;
        }
    }

    /// <summary>Half the height of the play area in world units.</summary>
    public float Size { get => _size; set => _size = value; }

    public float Depth { get => _depth; set => _depth = value; }
    public bool IsMain { get => _isMain; set => _isMain = value; }

    /// <summary>The part of the screen that it draws on.</summary>
    public Rect Viewport { get => _viewport; set => _viewport = value; }

    /// <summary>The layers that it shows, a bit for each: see <see cref="Layers.Mask"/>.</summary>
    public int Mask { get => _mask; set => _mask = value; }

    /// <summary>Fills the viewport first; a clear one leaves what cameras before it have drawn.</summary>
    public Color Background { get => _background; set => _background = value; }

    /// <summary>The distances between which things are seen; without perspective they may lie behind the camera.</summary>
    public float Near { get => _near; set => _near = value; }
    public float Far { get => _far; set => _far = value; }

    public bool IsPerspective { get => _isPerspective; set => _isPerspective = value; }

    /// <summary>The angle from the lower to the upper edge, in degrees, with perspective.</summary>
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }

    /// <summary>The viewport in pixels from the bottom left.</summary>
    public Rect PixelViewport => new(_viewport.X * Screen.Width, _viewport.Y * Screen.Height, _viewport.Width * Screen.Width,
        _viewport.Height * Screen.Height);

    /// <summary>Where the camera shows a point: in pixels from the bottom left, with the distance from the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world) => View.ToScreen(world);

    /// <summary>The point at that distance before the camera which is seen there.</summary>
    public Vector3 ScreenToWorld(Vector2 screen, float distance = 0) => View.ToWorld(screen, distance);

    public Vector3 ViewportToWorld(Vector2 viewport, float distance = 0) => ScreenToWorld(ViewportToScreen(viewport), distance);

    public Vector2 ScreenToViewport(Vector2 screen)
    {
        var area = PixelViewport;
        return (screen - new Vector2(area.X, area.Y)) / area.Size;
    }

    public Vector2 ViewportToScreen(Vector2 viewport)
    {
        var area = PixelViewport;
        return new Vector2(area.X, area.Y) + viewport * area.Size;
    }

    /// <summary>What it sees now, as a picture of its own; the camera may be switched off.</summary>
    public Texture Capture(int width, int height)
    {
        var (oldWidth, oldHeight) = (Screen.Width, Screen.Height);
        Screen.Resize(width, height);
        try
        {
            using var painter = new Painter(this);
            painter.Draw(isAtRest: true);
            return new(painter.Bitmap.Copied());
        }
        finally
        {
            Screen.Resize(oldWidth, oldHeight);
        }
    }

    /// <summary>The height in pixels of the largest 4:3 area that fits.</summary>
    internal static float PlayAreaHeight(Vector2 size) => Math.Min(size.Y, size.X / PlayAreaShape);

    /// <summary>How it shows the world now.</summary>
    internal View View
    {
        get
        {
            var area = PixelViewport;
            var before = Matrix4x4.CreateTranslation(-Object.Position)
                * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Object.Rotation));
            var halfHeight = PlayAreaHeight(area.Size) / 2;
            return _isPerspective
                ? View.Perspective(before, area, halfHeight / MathF.Tan(_fieldOfView * MathF.PI / 360)) with { Near =
                    Math.Max(_near, 0.01f), Far = _far, Mask = _mask }
                : View.Flat(before, area, halfHeight / _size) with { Near = _near, Far = _far, Mask = _mask };
        }
    }
}
