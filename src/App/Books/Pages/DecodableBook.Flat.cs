namespace NV.Activities.DecodableBooks;

// A book that is read on a screen within the scene of another activity.
public partial class DecodableBook
{
    /// <summary>How far the text and the cover move: nothing lies between the sides, and the closed book is in the middle.</summary>
    static readonly Vector3 _textMoves = new(-47, 0, 0), _coverMoves = new(-223, 41, 0);

    /// <summary>Takes the paper of the pages away, and leaves only what is printed on it.</summary>
    public void LieFlat()
    {
        _isFlat = true;
        foreach (var image in Object.GetAllBelow<Image>(withInactive: true))
            if (image.Object.Name == "Paper" && image.Object.GetAbove<DecodablePage>() != _pages[0]) image.IsOn = false;
        foreach (var (number, page) in _pages.Index()) page.TextSide.LocalPosition += number == 0 ? _coverMoves : _textMoves;
        _glossaryManager.Object.LocalPosition += _textMoves;
        _pageNumber.Object.Parent!.IsActive = false;
    }
}
