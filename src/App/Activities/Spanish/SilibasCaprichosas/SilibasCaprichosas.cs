namespace NV.Activities.SilabasCaprichosas;

/// <summary>Syllables that are written otherwise than one thinks, on several screens. Each screen has a machine of its own.</summary>
public class SilibasCaprichosas : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _mainFSM = null!;

    SilabasCaprichosasQuestionData[] _datasetData = [];

    /// <summary>How many words can be asked for.</summary>
    public int Words => _datasetData.Length;

    /// <summary>Tells what holds for the whole dataset.</summary>
    SilabasCaprichosasQuestionData First { get; set; } = new();

    /// <summary>Whether two columns are looked at again in the end, not one list.</summary>
    public bool HasTwoColumns => First.ReviewColumn2Words.Count > 0;

    public void SetupActivity(int dataset)
    {
        var all = JSONHelper.GetSeveral<SilabasCaprichosasQuestionData>(_json.Text, dataset, "SilibasCaprichosas");
        First = all.FirstOrDefault() ?? new();
        _datasetData = [.. all.With(question => question.MatchingWord, "SilibasCaprichosas")
            .With(question => question.MatchingLetters, "SilibasCaprichosas")];
        _mainFSM.Set("numQuestions", First.MatchingLettersVerticalOrder.Count);
    }

    // Screens that bring all they show.
    public void SetupAnimationAndInteraction(SceneObject screen) { }
    public void SetupAnimationAndInteractionLite(SceneObject screen) { }
    public void SetupVideo(SceneObject screen) { }

    public void SetupDragAndDrop(SceneObject screen) => Fill(screen, machine =>
    {
        machine.Set("data/sounds", First.MatchingLettersVerticalOrder.ToArray());
        machine.Set("data/iconIds", _datasetData.Select(question => question.MatchingLetters).ToArray());
        machine.Set("data/words", _datasetData.Select(question => question.MatchingWord).ToArray());
    });

    public void SetupDragAndDrop4(SceneObject screen) => SetupDragAndDrop(screen);
    public void SetupDragAndDrop5(SceneObject screen) => SetupDragAndDrop(screen);
    public void SetupDragAndDrop7(SceneObject screen) => SetupDragAndDrop(screen);

    public void SetupSideBySideReview(SceneObject screen)
    {
        SetupListReview(screen);
        Fill(screen, machine =>
        {
            machine.Set("ReviewColumnHeader2", First.ReviewColumnHeader2);
            machine.Set("ReviewColumn2", First.ReviewColumn2Words.ToArray());
        });
    }

    public void SetupListReview(SceneObject screen) => Fill(screen, machine =>
    {
        machine.Set("ReviewColumnHeader1", First.ReviewColumnHeader1);
        machine.Set("ReviewColumn1", First.ReviewColumn1Words.ToArray());
    });

    static void Fill(SceneObject screen, Action<StateMachine> fill)
    {
        if (screen.Get<StateMachine>() is { } machine) fill(machine);
        else Log.Error($"The screen '{screen.Name}' has no state machine.");
    }
}

public class SilabasCaprichosasQuestionData
{
    public int QuestionNumber;
    public string NumberOfQuestions = "";

    /// <summary>The letters of the dataset; the first question has them.</summary>
    public List<string> MatchingLettersVerticalOrder = [];
    public string MatchingWord = "", MatchingLetters = "";

    // In the first question; a review may have only one column.
    public string ReviewColumnHeader1 = "", ReviewColumnHeader2 = "";
    public List<string> ReviewColumn1Words = [], ReviewColumn2Words = [];
}
