namespace NV.Activities;

/// <summary>
/// Lets the picture of its object go on as its mirror image in windows so wide, or so upright, that they show more than it.
/// </summary>
public class PlaceBeyond : Component
{
    /// <summary>What every window shows, for a camera of size 1.</summary>
    static readonly Vector2 _playArea = new(8 / 3f, 2);

    /// <summary>A part of the place that moves by itself; beyond, it rests.</summary>
    internal Picture? _moving;

    /// <summary>Whether the picture is as wide as the place, but not as high.</summary>
    internal bool _isRow;

    readonly Sprite?[] _beyond = new Sprite?[4];
    Picture? _picture;
    Vector2 _window;

    protected override void Started() => Update();

    protected override void Update()
    {
        if (Get<Sprite>() is not { Picture: { } picture } sprite || (ReferenceEquals(picture, _picture) && _window == Screen.Size)) return;
        (_picture, _window) = (picture, Screen.Size);
        var playArea = _playArea * (Camera.Main?.Size ?? 3); // in a comic, the place grows with what is seen
        var seen = _window / Math.Min(_window.X / playArea.X, _window.Y / playArea.Y);
        var (size, scale) = (sprite.Extent.Size, Object.Scale);
        var isWide = seen.X + 2 * MathF.Abs(Object.Position.X) > size.X * MathF.Abs(scale.X) + 0.01f;
        var isUpright = !_isRow && seen.Y > playArea.Y + 0.01f;
        Show(0, isWide, new(-size.X, 0));
        Show(1, isWide, new(size.X, 0));
        Show(2, isUpright, new(0, -size.Y));
        Show(3, isUpright, new(0, size.Y));
    }

    void Show(int side, bool isShown, Vector2 place)
    {
        if (!isShown)
        {
            _beyond[side].Live?.Object.IsActive = false;
            return;
        }
        var (own, part) = (Get<Sprite>()!, _beyond[side].Live);
        if (part == null)
        {
            Object.Add(new SceneObject("Beyond") { (part = _beyond[side] = new()) });
            if (_moving != null) part.Object.Add(new("Moving")
            {
                new Sprite(_moving) { FlipX = place.X != 0, FlipY = place.Y != 0, Order = own.Order - 1 },
            });
        }
        (part.Picture, part.Order) = (_picture, own.Order - 1);
        (part.FlipX, part.FlipY) = (own.FlipX ^ place.X != 0, own.FlipY ^ place.Y != 0);
        (part.Object.LocalPosition, part.Object.IsActive) = (new(place, 0), true);
    }
}
