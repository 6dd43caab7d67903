namespace NV.Activities;

/// <summary>Shows the picture of a book, by its title.</summary>
public class BookPictures : Component
{
    internal Sprite _shown;
    internal string[] _titles = [];
    internal Picture[] _pictures = [];

    public void Show(string title) => _shown.Picture = _pictures.ElementAtOrDefault(Array.IndexOf(_titles, title));
}
