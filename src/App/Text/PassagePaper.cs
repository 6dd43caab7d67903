namespace NV.Common;

/// <summary>The paper on which a passage lies. It becomes shorter when something stands below it.</summary>
public class PassagePaper : Component
{
    /// <summary>The least height of the paper. Below that there is room only for the heading.</summary>
    const float Least = 1.6f;

    const float ResizeTime = 0.25f, InterfaceUnits = 100;

    internal Sprite? _surface, _lip;

    /// <summary>The paper keeps its size, because everything else stands beside it or in its place.</summary>
    internal bool _isFixed;

    /// <summary>Between heading and passage.</summary>
    internal SceneObject? _line;

    /// <summary>Holds all that can stand below it.</summary>
    internal SceneObject _below = null!;

    /// <summary>Reads the passage aloud.</summary>
    internal SceneObject _reader = null!;

    /// <summary>Shows the passage; it keeps its upper edge.</summary>
    internal Rectangle _view = null!;

    /// <summary>Under way while the paper changes its height.</summary>
    public Tween? Resizing { get; private set; }

    float Height
    {
        get => _surface!.Size.Y;
        set
        {
            var more = new Vector2(0, value - Height);
            foreach (var part in (Sprite[])[_surface!, _lip!])
            {
                part.Size += more;
                part.Object.LocalPosition -= new Vector3(more / 2, 0);
            }
            _view.SizeDelta += more * InterfaceUnits;
        }
    }

    /// <summary>
    /// Makes the paper shorter. The student sees it shrink, but in a new scene it has the right height from the start, so that nothing lies
    /// over the passage.
    /// </summary>
    /// <param name="height">What is left for the paper.</param>
    public void MakeRoom(SceneObject? below, float height)
    {
        foreach (var thing in _below.Children) thing.IsActive = thing == below;
        if (_isFixed)
        {
            _surface!.Object.IsActive = _view.Object.IsActive = _reader.IsActive = height > Least;
            return;
        }
        _view.Object.IsActive = _line!.IsActive = _reader.IsActive = height > Least;
        Resizing = Tween.Value(this, static paper => paper.Height, static (paper, height) => paper.Height = height, height,
            Resizing == null ? 0 : ResizeTime);
    }
}
