using System.Globalization;
using NV.Input;
using NVEAutomation;

namespace NV.Activities.CaracteristicasdelTextoPractica;

/// <summary>
/// Questions about the parts of a book whose pages are turned. It keeps the pages that are right, and tells the auto-player when to turn.
/// </summary>
public class CaracteristicasdelTextoPractica : Component
{
    const string HotSpot = "hotspot", PageNumber = "page#", FirstText = "Text_0";

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;
    internal TextAsset _bookTags = null!;

    /// <summary>What each dataset's clips ask for, whatever the order of its questions is.</summary>
    internal string[][] _concepts = [];

    /// <summary>What asks for each concept, in the student's own language and in the product's, and what helps after a miss.</summary>
    internal AudioClip[] _targetAudioL1 = [], _targetAudioL2 = [], _reminderAudioL1 = [], _reminderAudioL2 = [];

    /// <summary>Holds the pages, and what turns them.</summary>
    internal SceneObject _automationBook = null!;

    List<QuestionData> _datasetData = [];
    List<int> _correctPages = [];
    int _currentDataset;

    static AutomationManager? Player => AutomationManager.Instance.Live is { IsOn: true,
        Object.IsActiveInScene: true } player ? player : null;

    SceneObject? Turner => FindMyGameObject(_automationBook, "Next_curl");

    public void SetupDataset(int dataset)
    {
        _currentDataset = dataset;
        _datasetData = JSONHelper.GetDatasetQuestionData<QuestionData>(_json.Text, dataset, _json.Name);
        _gameplayFSM.Set("TotalQuestions", _datasetData.Count);
        if (_datasetData is [var first, ..]) _gameplayFSM.Set("Concept", first.Concept);
        else Log.Error($"'{_json.Name}' has no dataset {dataset}.");
        _gameplayFSM.Set("bookTags", _bookTags.Text);
    }

    /// <summary>What is looked for, in a word or two.</summary>
    public string[] Targets => [.. _datasetData.Select(question => question.Target == "" ? question.Concept : question.Target)];

    /// <param name="questionNumber">From 0 on.</param>
    public void SetupQuestion(int questionNumber)
    {
        AutomationClearCorrects();
        AutomationResetPageTurner();
        if (_datasetData.ElementAtOrDefault(questionNumber) is not { } question) return;
        _correctPages = [.. question.TargetPageNumber.Select(PageOf).OfType<int>()];
        if (_correctPages.Count == 0)
        {
            Log.Error($"Question {questionNumber} of dataset {_currentDataset} names no page.");
            _correctPages.Add(0);
        }
        _gameplayFSM.Set("SkillName", question.SkillName);
        _gameplayFSM.Set("ReviewTF", question.ReviewTF);
        _gameplayFSM.Set("Concept", question.Concept);
        _gameplayFSM.Set("QuestionType", question.QuestionType);
        _gameplayFSM.Set("TargetPageNumber", _correctPages[0]);
        _gameplayFSM.Set<string[]>("TargetClickableText", [.. question.TargetClickableText]);
        _gameplayFSM.Set<int[]>("TargetCorrectPages", [.. _correctPages]);
        _gameplayFSM.Set("TargetClickable", question.TargetClickable);
        var place = Array.IndexOf(_concepts.ElementAtOrDefault(_currentDataset - 1) ?? [], question.Concept);
        _gameplayFSM.Set("Audio/FindTargetL1", _targetAudioL1.ElementAtOrDefault(place));
        _gameplayFSM.Set("Audio/FindTargetL2", _targetAudioL2.ElementAtOrDefault(place));
        _gameplayFSM.Set("Audio/ReminderL1", _reminderAudioL1.ElementAtOrDefault(place));
        _gameplayFSM.Set("Audio/ReminderL2", _reminderAudioL2.ElementAtOrDefault(place));
        var texts = question.TargetClickableText;
        var isHeading = question.TargetClickable == "heading";
        if (texts is [var first, ..]) _gameplayFSM.Set("FindHotSpot", first.Contains(HotSpot, StringComparison.Ordinal));
        _gameplayFSM.Set("Automation/CorrectPage",
            question.TargetClickable == "pagenum" ? 1 : isHeading ? _correctPages.ElementAtOrDefault(1) : _correctPages[0]);
        _gameplayFSM.Set("Automation/CorrectWord", texts.Count == 0 ? "Tabla de contenido"
            : texts[0].Contains(HotSpot, StringComparison.Ordinal) ? "" : texts.ElementAtOrDefault(isHeading ? 1 : 0) ?? "");
        _gameplayFSM.Set("Automation/CorrectOccurance", 0);
        SetupAutomation(questionNumber);
    }

    /// <summary>Lets a concept be heard by its name alone where no clip asks for it.</summary>
    public void HearConcept(AudioClip? concept)
    {
        if (_gameplayFSM.Get<AudioClip?>("Audio/FindTargetL2") == null) _gameplayFSM.Set("Audio/FindTargetL2", concept);
    }

    /// <summary>
    /// What stands on the parts that are right, or else their kind: hot spots have names that nobody reads. A page that is looked for by
    /// itself is that of the contents.
    /// </summary>
    public string[] Wanted
    {
        get
        {
            string[] texts = [.. _gameplayFSM.Get<string[]>("TargetClickableText")!
                .Where(text => !text.Contains(HotSpot, StringComparison.Ordinal))];
            var kind = _gameplayFSM.Get<string>("TargetClickable") ?? "";
            return texts.Length > 0 ? texts : [kind == "page" ? "contents" : kind];
        }
    }

    /// <summary>Tells the auto-player which page is shown now: on the right one it stops turning.</summary>
    public void AutomationSetPageTurn(int currentPage)
    {
        if (Player != null && currentPage == _gameplayFSM.Get<int>("Automation/CorrectPage")) Turner?.Get<CorrectAnswer>()?.Destroy();
    }

    /// <summary>The right page that is nearest.</summary>
    public int GetCorrectPage(int pageNumber) => _correctPages.AsEnumerable().Reverse().MinBy(page => Math.Abs(page - pageNumber));

    /// <summary>The first thing of that name, the parent included.</summary>
    public static SceneObject? FindMyGameObject(SceneObject parent, string name) => All(parent).FirstOrDefault(thing => thing.Name == name);

    void AutomationClearCorrects()
    {
        if (FindMyGameObject(_automationBook, "Pages") is not { } pages) return;
        foreach (var marker in pages.GetAllBelow<CorrectAnswer>(withInactive: true)) marker.Destroy();
    }

    void AutomationResetPageTurner()
    {
        if (Player != null) Turner?.GetOrAdd<CorrectAnswer>().AdvanceActivity = true;
    }

    void SetupAutomation(int questionNumber)
    {
        var question = _datasetData[questionNumber];
        if (question.TargetPageNumber.Select(PageOf).FirstOrDefault() is not { } page) return;
        switch (question.TargetClickable)
        {
            case "page":
                AutomatationHelper(_automationBook, page, "page", "page" + Text(page), 0);
                break;
            case "photo" or "graph" or "map" or "caption" when question.TargetClickableText is [var target, ..]:
                AutomatationHelper(_automationBook, page, HotSpot, target, questionNumber);
                break;
        }
    }

    void AutomatationHelper(SceneObject parent, int pagenum, string targetType, string correctTarget, int questionNumber)
    {
        var isSpecial = _currentDataset == 2 && questionNumber > 2; // there the texts cover what is to be clicked
        var pageName = "Page_" + Text(pagenum);
        foreach (var page in All(parent).ToList())
        {
            if (targetType == HotSpot ? page.Name != pageName : !page.Name.Contains("Page_", StringComparison.Ordinal)) continue;
            foreach (var thing in All(page).ToList())
            {
                var isText = isSpecial && thing.Name == FirstText;
                var isMeant = thing.Name.Contains(targetType, StringComparison.Ordinal)
                    && !thing.Name.Contains(PageNumber, StringComparison.Ordinal);
                if (isMeant || isText) CorrectAnswer.Mark(thing, thing.Name == correctTarget && !isText);
            }
            if (targetType == HotSpot) return;
        }
    }

    /// <summary>An object with all below it, depth first.</summary>
    static IEnumerable<SceneObject> All(SceneObject parent) => parent.Children.SelectMany(All).Prepend(parent);

    /// <summary>The page that a number means, counted from 0; null if it is none.</summary>
    static int? PageOf(string number) =>
        int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var page) ? page - 1 : null;

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    public class QuestionData
    {
        public string SkillName = "", BookActivity = "", BookId = "", BookTitle = "", ReviewTF = "", QuestionType = "", Target = "";
        [Needed] public string Concept = "";

        /// <summary>The pages that are right, from 1 on.</summary>
        public List<string> TargetPageNumber = [];

        /// <summary>Names of what may be clicked.</summary>
        public List<string> TargetClickableText = [];

        /// <summary>The kind of part that is looked for.</summary>
        [Needed, OneOf("heading", "pagenum", "page", "photo", "graph", "map", "caption")] public string TargetClickable = "";
    }
}
