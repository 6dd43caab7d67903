using NV.Effects;

namespace NV.Input;

/// <summary>Lets a drop zone show the outline of the piece that is held, and its picture once that was dropped there.</summary>
public class Silhouette : Component
{
    /// <summary>The pieces that fill it.</summary>
    internal List<Clickable> _affectors = [];
    internal bool _setSpriteOnDrop = true;
    internal Color _onSelectedDragColor = Color.Black;

    readonly Dictionary<SceneObject, Picture?> _sprites = [];
    Color _originalColor;
    bool _inZone;

    /// <summary>Notes how the pieces look, after they have got other pictures.</summary>
    public void UpdateSpriteList()
    {
        StopListening();
        _sprites.Clear();
        foreach (var piece in _affectors)
        {
            _sprites[piece.Object] = piece.Get<Sprite>()?.Picture;
            piece.PointerDown += OnPress;
            piece.PointerUp += OnRelease;
        }
    }

    public Picture? GetAssociatedSprite(SceneObject piece) => _sprites.GetValueOrDefault(piece).Live;

    protected override void Created()
    {
        _originalColor = Object.LookColor;
        UpdateSpriteList();
        if (Get<DropZone>() is not { } zone) return;
        zone.OnEnterDropZone += OnEnter;
        zone.OnExitDropZone += OnExit;
    }

    protected override void Destroyed() => StopListening();

    void OnEnter(object? sender, GameObjectArgs args) => _inZone = true;
    void OnExit(object? sender, GameObjectArgs args) => _inZone = false;

    void OnPress(object? sender, PointerEventArgs args) => Show(((Clickable)sender!).Object, _onSelectedDragColor);

    void OnRelease(object? sender, PointerEventArgs args)
    {
        if (!_inZone || !_setSpriteOnDrop) Object.LookPicture = null;
        else if (Show(((Clickable)sender!).Object, _originalColor)) StopListening();
    }

    bool Show(SceneObject piece, Color color)
    {
        if (GetAssociatedSprite(piece) is not { } picture) return false;
        (Object.LookPicture, Object.LookColor) = (picture, color);
        Get<AutoAdjustCollider>()?.CropCollider();
        return true;
    }

    void StopListening()
    {
        foreach (var piece in _affectors)
        {
            piece.Live?.PointerDown -= OnPress;
            piece.Live?.PointerUp -= OnRelease;
        }
    }
}
