namespace NV.Engine;

/// <summary>The root of a tree of interface elements, at scale 0.01: 100 of its units are one unit of the world.</summary>
public sealed class Canvas : Component
{
    internal Camera? _camera;
    internal bool _isOverScreen;

    /// <summary>The only camera that shows the tree; without one, every camera does whose mask has its layer.</summary>
    public Camera? Camera { get => _camera; set => _camera = value; }

    /// <summary>Drawn over everything that cameras show, as if a still camera stood before the canvas.</summary>
    public bool IsOverScreen { get => _isOverScreen; set => _isOverScreen = value; }
}
