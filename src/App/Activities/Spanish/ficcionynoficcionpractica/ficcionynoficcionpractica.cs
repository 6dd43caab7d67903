namespace NV.Activities.ficcionynoficcionpractica;

/// <summary>Books that belong on one of two shelves, which also tell what kinds of books they hold.</summary>
#pragma warning disable CS8981 // a name in lower case: content knows it by this one
public class ficcionynoficcionpractica
#pragma warning restore CS8981
    : DatasetScript<ficcionynoficcionpracticaQuestionData>
{
    /// <summary>The names of the shelf for fiction, and of the other one.</summary>
    internal string[] _shelves = [];
    internal SceneObject[] _places = [];

    /// <summary>The objects that have a text for each kind of books.</summary>
    internal List<SceneObject> _fictionCategories = [], _nonFictionCategories = [];

    int _shelf;

    /// <summary>The index of the shelf on which the present book belongs.</summary>
    public int Shelf => _shelf;

    /// <summary>The name of a shelf.</summary>
    public string NameOf(int shelf) => _shelves.ElementAtOrDefault(shelf) ?? "";

    public IEnumerator<Wait> SayName(int shelf) => SpokenText.Say(NameOf(shelf));

    /// <summary>Lets each shelf hop and say what it is called: not all can read it.</summary>
    public IEnumerator<Wait> NameShelves()
    {
        foreach (var (i, place) in _places.Index())
        {
            place.Jump(0.15f);
            yield return Start(SayName(i));
            yield return Wait.Seconds(0.3f);
        }
    }

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var first, ..]) return;
        if (first.FictionCategoryText.Length == 0 || first.NonFictionCategoryText.Length == 0)
            Log.Error("Invalid amount of categories provided.");
        Fill(_fictionCategories, first.FictionCategoryText, "Fiction");
        Fill(_nonFictionCategories, first.NonFictionCategoryText, "NonFiction");
    }

    protected override void Carry(ficcionynoficcionpracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _shelf = question.IsFictionOrNonFiction.Plain() switch
        {
            var kind when kind.StartsWith("fic", StringComparison.Ordinal) => 0,
            var kind when kind.StartsWith("no", StringComparison.Ordinal) => 1, // "No ficción", "NonFiction"
            _ => -1,
        };
        if (_shelf >= 0) _gameplayFSM.Set(nameof(question.IsFictionOrNonFiction), NameOf(_shelf));
        if (_shelf < 0) Lacks("'IsFictionOrNonFiction' says neither");
    }

    /// <summary>Whether a field may be empty: a book may have text on one of its pages only.</summary>
    protected override bool MayLack(string field) => field is "LeftPageText" or "RightPageText";

    void Fill(List<SceneObject> categories, string[] texts, string shelf)
    {
        _gameplayFSM.Set($"NumCategoriesFor{shelf}Shelf", texts.Length);
        foreach (var (i, category) in categories.Index())
        {
            category.IsActive = i < texts.Length;
            if (i < texts.Length) category.GetBelow<SmartText>(withInactive: true)!.Text =
                i < categories.Count - 1 ? texts[i] : string.Join(", ", texts[i..]); // the last one has room for all others
        }
        _gameplayFSM.Set<SceneObject?[]>(shelf + "CategoryGameObjects",
            [.. texts.Select((_, i) => categories.ElementAtOrDefault(i))]);
    }
}

public class ficcionynoficcionpracticaQuestionData
{
    public int QuestionNumber;
    public string Skillname = "", BookTitle = "", IsFictionOrNonFiction = "", LeftPageText = "", RightPageText = "";

    /// <summary>The kinds of books on each shelf; those of the first question count.</summary>
    public string[] FictionCategoryText = [], NonFictionCategoryText = [];
}
