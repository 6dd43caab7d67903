namespace NV.Common;

/// <summary>A sheet with a passage, and the things that stand beside it or take its place.</summary>
public class PassagePaper : Component
{
    /// <summary>The sheet, the passage on it, and what reads it aloud.</summary>
    internal SceneObject _sheet = null!, _view = null!, _reader = null!;

    /// <summary>Holds all that can stand beside it.</summary>
    internal SceneObject _beside = null!;

    /// <summary>Shows one of these things, or none.</summary>
    /// <param name="withPage">False if it takes the place of the passage.</param>
    public void Show(SceneObject? thing, bool withPage)
    {
        foreach (var other in _beside.Children) other.IsActive = other == thing;
        _sheet.IsActive = _view.IsActive = _reader.IsActive = withPage;
    }
}
