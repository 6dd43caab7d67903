namespace NV.Activities.WhatsTheStory;

/// <summary>A part of the story board: empty, or with what the child found.</summary>
public class StoryPart : Component
{
    internal SceneObject _empty = null!, _full = null!;
    internal Sprite _picture = null!;
    internal Label _text = null!;

    /// <summary>The size of the paper, in units.</summary>
    internal Vector2 _paper;

    public string Text => _text.Text;
    public Vector2 Size => _paper;

    /// <summary>Brings what the picture shows into the middle of its window: it is a piece of a page.</summary>
    public void Prepare(Picture? piece)
    {
        _picture.Picture = piece;
        _picture.Object.LocalPosition = new(-_picture.Extent.Center, 0);
    }

    public void Fill(string text)
    {
        _text.Text = text;
        (_empty.IsActive, _full.IsActive) = (false, true);
    }
}
