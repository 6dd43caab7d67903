using System.Globalization;
using AssetBundles;
using NV.Activities;
using NV.Activities.DecodableBooks;
using NV.Common.Yieldables;
using NV.Input;
using NV.Network.Cloud.Session;

/// <summary>
/// Questions about a book of pages, which is read on a tablet beside them: before, while or after it is read. A wrong answer leads back to
/// the lines that tell more.
/// </summary>
public partial class UnderstandWhatIRead : Component
{
    const string Book = "DecodableBooks", Bundles = "understandwhatiread/understandwhatiread_ds";

    /// <summary>The last dataset in which anything is said in other languages.</summary>
    const int LastTranslated = 999;

    internal TextAsset _json = null!;
    internal StateMachine _introFSM = null!, _gameplayFSM = null!, _deskFSM = null!;
    internal WaitForLoading _loading = null!;

    /// <summary>Where the middle of the book's page is, and how large it is seen.</summary>
    internal SceneObject _tablet = null!;

    UWIRDatasetData _datasetData = new();
    UWIRQuestionData[] _questions = [];
    Segment _segment;
    DecodableBook? _book;
    string _datasetBundle = "", _languageBundle = "";

    /// <summary>The part of the book that the questions are about.</summary>
    public enum Segment { Pre, Mid, End, Full }

    static Dictionary<string, string> Session => SessionData.Instance.ActivitySpecificData;

    public UWIRDatasetData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<UWIRDatasetData>(_json.Text, dataset);

    /// <summary>Finds out what is asked, for which nothing has to be loaded.</summary>
    public void ChooseSegment(int dataset)
    {
        _datasetData = ParseJson(dataset);
        if (_datasetData.BookNum == 0)
        {
            Log.Warning($"'{_json.Name}', dataset {dataset}: '{nameof(_datasetData.BookNum)}' is missing: book {dataset} is taken.");
            _datasetData.BookNum = dataset;
        }
        if (!Enum.TryParse(Session.GetValueOrDefault("Segment"), ignoreCase: true, out _segment)) _segment = Segment.Full;
        _questions = _segment switch
        {
            Segment.Pre => _datasetData.PreQuestions, Segment.Mid => _datasetData.MidQuestions, Segment.End => _datasetData.EndQuestions,
            _ => _datasetData.Questions,
        };
        _gameplayFSM.Set("Segment", _segment);
        _gameplayFSM.Set("isGuess", _segment == Segment.Pre ? 1 : 0);
        _gameplayFSM.Set("numQuestions", _questions.Length);
        _gameplayFSM.Set("useLetsGo", _segment is Segment.End or Segment.Full);
        foreach (var machine in (StateMachine[])[_gameplayFSM, _introFSM]) machine.Set("isFullSegment", _segment == Segment.Full);
        Singleton<ActivityTroubleshootingData>.Instance.Add("UWIR Segment:", _segment.ToString());
    }

    /// <summary>Brings what belongs to the questions, and the book.</summary>
    public IEnumerator<Wait> LoadBundles(int dataset)
    {
        var (number, language) = (dataset.ToString(CultureInfo.InvariantCulture), SessionData.Instance.SupportLanguage);
        _datasetBundle = $"{Bundles}.{number}";
        _languageBundle = dataset > LastTranslated || language is Language.None or Language.English ? ""
            : $"{Bundles}_lang.{language.ToString().ToLowerInvariant()}_{number}";
        yield return Start(SceneLoader.Instance!.LoadBundles(nameof(UnderstandWhatIRead),
            _languageBundle == "" ? [_datasetBundle] : [_datasetBundle, _languageBundle]));

        (Session["Mode"], Session["Segment"]) = (nameof(DecodableBook.BookMode.None), _segment.ToString());
        Session["uwirDataset"] = _datasetData.BookNum.ToString(CultureInfo.InvariantCulture);
        yield return Start(SceneLoader.Instance.LoadGuest(Book, _datasetData.BookNum, scene =>
            _book = scene?.Roots.Select(root => root.GetBelow<DecodableBook>()).OfType<DecodableBook>().First()));
        _loading.IsDone = _book != null;
    }

    /// <summary>Lays the book on the tablet, open where this part begins.</summary>
    public IEnumerator<Wait> Setup()
    {
        if (_book.Live is not { } book) yield break;
        var canvas = book.Object.Parent!;
        foreach (var root in book.Object.Scene!.Roots) root.IsActive = root == canvas;
        canvas.Position = _tablet.Position;
        canvas.LocalScale *= _tablet.LocalScale;
        book.LieFlat();
        book._readButton!.PointerClick += (_, _) => book.Start(book.ReadPage());
        book._glossaryManager.Get<StateMachine>()?.Set<SceneObject?>("glossaryController", _gameplayFSM.Object);
        foreach (var machine in (StateMachine[])[_gameplayFSM, _deskFSM]) machine.Set<object?>("bookComponent", book);

        var (introduction, timeout) = _segment switch
        {
            Segment.Pre => ("uwir_16", "uwir_22"), Segment.Mid => ("uwir_17", "uwir_21"), _ => ("uwir_1", "uwir_21"),
        };
        var (first, second) = (Load<AudioClip>(introduction), Load<AudioClip>(timeout));
        while (!first.IsComplete() || !second.IsComplete()) yield return Wait.Frame;
        _gameplayFSM.Set("introAudio", first.Result);
        _gameplayFSM.Set("questionTimeoutAudio", second.Result);

        foreach (var (i, choice) in _choicesObject.Get<ChoiceBoard>()!.MakeRoom(MostAnswers).Index())
        {
            choice.Name = string.Create(CultureInfo.InvariantCulture, $"Choice{i + 1}");
            _choices.Add(choice.Get<Clickable>()!, true);
        }
        _pageNumberLimit = _segment switch { Segment.Pre => book.MidSegment, Segment.Mid => book.EndSegment, _ => 0 };
        BuildPageButtons(book.NumberOfPages);
        SelectPageButton(_segment == Segment.End ? 0 : book.StartPage);
        _deskFSM.Send("Open");
    }

    /// <param name="bundle">Any that is loaded if left out; a part of a question may be missing in its own.</param>
    static ResultYieldable<T> Load<T>(string name, string bundle = "") where T : Asset =>
        AssetBundleManager.Instance!.LoadAssetAsync<T>(name, supressFileNotFound: bundle != "", bundle);
}
