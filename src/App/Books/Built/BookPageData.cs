namespace NV.Books;

/// <summary>A page of a built book.</summary>
/// <param name="pageNumber">As the document counts; 0 for a blank one.</param>
/// <param name="isBlank">It stands before a double-sided book's cover and is no page of the document.</param>
public class BookPageData(SceneObject page, int pageNumber, bool isBlank)
{
    public SceneObject PageGameObject { get; } = page;
    public List<SmartText> TextBoxes { get; } = [];
    public List<Sprite> Images { get; } = [];
    public int PageNumber { get; } = pageNumber;
    public bool IsBlank { get; } = isBlank;

    public void SetActive(bool isActive) => PageGameObject.IsActive = isActive;
    public void AddTextBox(SmartText text) => TextBoxes.Add(text);
    public void AddSprite(Sprite sprite) => Images.Add(sprite);
}
