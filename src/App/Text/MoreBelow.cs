namespace NV.Common;

/// <summary>Lets a text fade out at its lower edge for as long as it goes on there.</summary>
public class MoreBelow : Component
{
    internal ScrollView _view = null!;
    internal SceneObject _fade = null!;

    protected override void LateUpdate() => _fade.IsActive = _view.VerticalPosition > 0.01f
        && _view.Content?.Size.Y > _view.Viewport?.Size.Y;
}
