namespace NV.Activities;

/// <summary>What goes on beside, above and below a place. It is there only in windows so wide or upright that they show it.</summary>
public class PlaceBeyond : Component
{
    /// <summary>The shape of the play area, beyond which windows show more above and below.</summary>
    const float Narrowest = 4 / 3f;

    internal SceneObject[] _sides = [], _ends = [];

    /// <summary>The shape of the place itself.</summary>
    internal float _widest;

    Vector2 _window;

    protected override void Started() => Update();

    protected override void Update()
    {
        if (_window == Screen.Size) return;
        _window = Screen.Size;
        foreach (var side in _sides) side.IsActive = _window.X > _widest * _window.Y;
        foreach (var end in _ends) end.IsActive = _window.X < Narrowest * _window.Y;
    }
}
