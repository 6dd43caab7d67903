namespace NV.Activities;

/// <summary>A round glass that follows the pointer over a picture, and shows it larger.</summary>
public class Magnifier : Component
{
    const float Enlarges = 1.3f;

    /// <summary>What is seen through it: the picture of the place below, larger; and what cuts it out.</summary>
    internal Sprite _seen = null!;
    internal SceneObject _glass = null!;

    Sprite? _below;

    /// <summary>Lays the magnifier over this picture from now on.</summary>
    public void LookAt(Sprite picture)
    {
        _below = picture;
        (_seen.Picture, _seen.Size) = (picture.Picture, picture.Size * Enlarges);
    }

    protected override void Update()
    {
        var isOver = false;
        if (_below.Live is { } below && Camera.Main is { } camera)
        {
            Vector3 place = camera.ScreenToWorld(Pointer.Position), middle = below.Object.Position;
            isOver = Rect.FromCenter(new(middle.X, middle.Y), below.Size).Contains(new(place.X, place.Y));
            _glass.Position = place with { Z = _glass.Position.Z };
            _seen.Object.Position = (place + (middle - place) * Enlarges) with { Z = _seen.Object.Position.Z };
        }
        _seen.Object.IsActive = _glass.IsActive = isOver;
    }
}
