namespace NV.Engine;

/// <summary>Tells the layout around an object what it would not find out by itself.</summary>
public sealed class LayoutElement : Component, IMeasured
{
    internal Vector2 _minSize, _preferredSize = new(-1), _weight = new(-1);
    internal bool _isLeftOut;

    /// <summary>Where room is short it shrinks no further.</summary>
    public Vector2 MinSize { get => _minSize; set => _minSize = value; }

    /// <summary>The size that it asks for, before text or picture do; a negative part says nothing.</summary>
    public Vector2 PreferredSize { get => _preferredSize; set => _preferredSize = value; }

    /// <summary>Its share of the room that is left; a negative part leaves that to the row or column.</summary>
    public Vector2 Weight { get => _weight; set => _weight = value; }

    /// <summary>Whether the layout passes over it.</summary>
    public bool IsLeftOut { get => _isLeftOut; set => _isLeftOut = value; }
}
