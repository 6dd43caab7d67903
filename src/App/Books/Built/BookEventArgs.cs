namespace NV.Books;

/// <summary>Tells that something has been put on a page.</summary>
public class ItemCreationArgs : EventArgs
{
    public SceneObject GO;
    public VorAPageElement Data;

    /// <summary>The page as the document counts.</summary>
    public int Page;

    /// <summary>How many things the page has by now.</summary>
    public int Index;
}

/// <summary>A word of a book that was clicked.</summary>
public class BookTextArgs : EventArgs
{
    public string Word = "";

    /// <summary>Which occurrence in its text, from 0.</summary>
    public int Instance;

    /// <summary>Which text of the page, and which page of the book.</summary>
    public int BoxBumber, Page;

    public SmartText SmartTextComponent;
    public bool IsBold;
}
