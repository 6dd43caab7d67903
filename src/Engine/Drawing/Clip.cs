namespace NV.Engine;

/// <summary>Cuts off everything below the object that lies outside its area; pointers miss it there, too.</summary>
public sealed class Clip : Component
{
    internal Rect _area;

    /// <summary>The area in the object's own space; its <see cref="Rectangle"/> comes first if it has one.</summary>
    public Rect Area { get => Object?.Rectangle?.Rect ?? _area; set => _area = value; }
}
