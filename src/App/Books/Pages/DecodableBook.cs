using System.Globalization;
using AssetBundles;
using NV.Input;
using NV.Recording;

namespace NV.Activities.DecodableBooks;

/// <summary>
/// The book of the book activities. What the sequencer sends along decides what the student does with it, and which bundles are needed
/// for that. Words of the glossary are bold and open its card.
/// </summary>
public partial class DecodableBook : DecodableBookBase
{
    const string Manifest = "DecodableBooks", DocumentName = "DecodableBooksDS", TutorialWord = "entrance";

    /// <summary>Pictures of the cover. They come with the book, whose number need not be the activity's.</summary>
    internal const string Cover = "page0", Title = "page0_title";

    const int TutorialDataset = 1001, MostRecordedPages = 5;

    /// <summary>Where the book stands while there is a panel beside it, or a question above it.</summary>
    static readonly Vector2 _besideThePanel = new(32, 96), _belowTheQuestion = new(80, 17);

    /// <summary>How large the book is when it is smaller, against its own size.</summary>
    const float SmallSize = 0.8f;

    /// <summary>Whether clicks on words open the glossary; off, they do nothing.</summary>
    public bool GlossaryEnabled = true;

    internal Glossary _glossaryManager;
    internal FindWordWindow _miniGlossary;

    /// <summary>The mark that stands at the word that was found.</summary>
    internal SceneObject? _check;

    /// <summary>The panel behind the recording buttons.</summary>
    internal Image _recordBg;
    internal Clickable _recordButton, _stopButton, _playButton, _replayButton;

    List<GlossaryWord> _glossary = [];
    bool _isGlossaryTutorial;

    public enum BookMode { Read, Listen, FindWord, Record, None }

    public BookMode Mode { get; private set; }

    public override int CurrentStep => Mode == BookMode.FindWord ? _findWordIndex + 1 : base.CurrentStep;
    public override bool IsLastPage => Mode == BookMode.FindWord ? CurrentStep >= Steps.Count : base.IsLastPage;

    public override int NumberOfPages => Mode switch
    {
        BookMode.FindWord => Steps.Count, BookMode.Record => LastPage, _ => base.NumberOfPages,
    };

    /// <summary>Whether the present page has words that open a card.</summary>
    public bool HasBoldWords => !Decodable && CurrentPageNumber > 0 && _glossary.Exists(entry => IsOnPage(entry)
        && CurrentPage.TextBoxes.Any(box => box.BoxSmartText.Text.Contains(entry.Word, StringComparison.OrdinalIgnoreCase)));

    public string GetBookName() => POCO.BookName.Trim();

    /// <summary>Opens the card of a word, as an activity around the book wishes it.</summary>
    public IEnumerator<Wait> ReadGlossaryEntry(int boxNumber, string word)
    {
        if (_glossary.Find(entry => entry.Word.Equals(word, StringComparison.CurrentCultureIgnoreCase) && IsOnPage(entry)) is not { } found)
            yield break;
        _glossaryManager.Setup(this, found);
        yield return Wait.Frame;
    }

    /// <param name="box">From 0, like the occurrence.</param>
    public void HighlightWordOnCurrentPage(string word, int box, int instance) =>
        CurrentPage.TextBoxes.ElementAtOrDefault(box)?.BoxSmartText.MarkWord(word, instance, null, 0);

    public override IEnumerator<Wait> TurnNextPage()
    {
        if (Mode == BookMode.FindWord) return GoToNextWord();
        TurnToPage(CurrentPageNumber + 1, true);
        if (Mode != BookMode.None) ShowProgress(StepOn(_proggressElement + 1));
        return WaitForTurn();
    }

    /// <summary>
    /// Shows the corner that turns back. A student who reads only a part of the book can turn back neither beyond its start, nor on its
    /// last page.
    /// </summary>
    public override void PreviousTurnIndicator(bool Enabled) => PreviousPageCurl.Object.IsActive = Enabled && Mode != BookMode.FindWord
        && CurrentPageNumber > StartPage && (!IsLastPage || _segment is BookSegment.Full or BookSegment.Invalid);

    public override IEnumerator<Wait> ReadLineOnPage(int lineNumber, int boxNumber) =>
        Mode is BookMode.Listen or BookMode.Record or BookMode.None ? base.ReadLineOnPage(lineNumber, boxNumber)
            : Enumerable.Empty<Wait>().GetEnumerator();

    public override void UnHighlightPage()
    {
        _blinkWord?.Stop();
        _blinkWord = null;
        base.UnHighlightPage();
    }

    protected override bool HasCard => _glossaryManager.IsActive;

    /// <summary>Waits until the card of a word has been read.</summary>
    public IEnumerator<Wait> WaitForCard()
    {
        while (HasCard) yield return Wait.Frame;
    }

    public override void WordClicked(SmartText smrtText, int boxNumber, string word, int occurrence, string? altFile)
    {
        if (Clickable.InputDisabled || !GlossaryEnabled || _glossaryManager.IsActive) return;
        if (RecordingManager.Instance.Live is { IsRecording: true }) return; // it would be heard on the recording
        if (Mode == BookMode.FindWord)
        {
            FindWordClicked(smrtText, word, boxNumber, occurrence);
            return;
        }
        if (SmartText.IsSign(word)) return;
        var clicked = word.ToLowerInvariant();
        var entry = _glossary.Find(entry => entry.Word.ToLowerInvariant().TrimEnd('\'', '’').Says(clicked) && IsOnPage(entry)
            && !entry.SkipOccurrences.Exists(skipped => (skipped.Page, skipped.Occurrence) == (CurrentPageNumber, occurrence)));
        if (_isGlossaryTutorial && smrtText.Text.Contains(TutorialWord, StringComparison.Ordinal)) // on other pages any word opens its card
        {
            if (word != TutorialWord || entry == null) return;
            _isGlossaryTutorial = false;
            Clickable.InputDisabled = true;
        }
        if (entry != null) _glossaryManager.Setup(this, entry, new(smrtText.WordRect(entry.Word, occurrence).Center, 0));
        else if (Mode != BookMode.None && Decodable) SayWord(smrtText, word, occurrence, altFile);
    }

    // The recording panel

    public void SetPanelRecording()
    {
        Enable(record: false, stop: true, play: false, replay: false);
        _recordButton.Get<NVButton>()?.PressState();
    }

    /// <param name="recordingName">That which can be heard, if there is one.</param>
    public void SetPanelNotRecording(string recordingName)
    {
        var isRecorded = RecordingManager.Instance.Live?.GetSavedRecording(recordingName) != null;
        Enable(record: true, stop: false, play: isRecorded, replay: isRecorded || Decodable);
    }

    public void DisableRecordingPanel() => Enable(false, false, false, false);

    protected override IEnumerator<Wait> LoadAdditionalBundles()
    {
        Mode = _sessionData.ActivitySpecificData.GetValueOrDefault("Mode", "").ToLowerInvariant() switch
        {
            "findword" => BookMode.FindWord,
            "record" => BookMode.Record,
            "listentostory" => BookMode.Listen,
            "none" => BookMode.None,
            _ => BookMode.Read,
        };
        Singleton<ActivityTroubleshootingData>.Instance.Add("Book Mode:", Mode.ToString());
        return SceneLoader.Instance!.LoadBundles(Manifest, [.. BundlesFor(Mode, Dataset, _sessionData.SupportLanguage)]);
    }

    internal static IEnumerable<string> BundlesFor(BookMode mode, int dataset, Language support)
    {
        var number = dataset.ToString(CultureInfo.InvariantCulture);
        string[] names = ["global_common", "global_ds.", "readonyourown_common", "readonyourown_ds."];
        if (dataset >= FirstReadable)
        {
            names = [.. names, "glossary_ds."];
            if (support is not (Language.None or Language.English))
            {
                var language = support.ToString().ToLowerInvariant();
                names = [.. names, $"glossary_common_lang.{language}", $"glossary_ds_lang.{language}_"];
            }
        }
        string[] more = mode switch
        {
            BookMode.Read => ["record_ds."],
            BookMode.Listen => ["passageaudio_ds.", "record_ds."],
            BookMode.FindWord => ["findaword_common", "findaword_ds."],
            BookMode.Record => ["passageaudio_ds.", "record_common", "record_ds."],
            _ => ["passageaudio_ds."],
        };
        return names.Concat(more).Select(name => $"books/books_{name}{(name[^1] is '.' or '_' ? number : "")}");
    }

    protected override IEnumerator<Wait> GetPOCO()
    {
        var content = AssetBundleManager.Instance!;
        var document = content.LoadAssetAsync<TextAsset>(string.Create(CultureInfo.InvariantCulture, $"{DocumentName}{Dataset}"));
        var cover = content.LoadAssetAsync<Picture>(Cover);
        var title = content.LoadAssetAsync<Picture>(Title);
        var voice = content.LoadAssetAsync<AudioClip>(Title);
        Yieldable[] all = [document, cover, title, voice];
        while (!Array.TrueForAll(all, static step => step.IsComplete())) yield return Wait.Frame;
        Read(document.Result);
        _titlePageImage.Picture = cover.Result;
        _titlePageTitle.Get<Image>()!.Picture = title.Result;
        _titlePageTitle.SetAllSprites(title.Result);
        _titlePageTitle.Get<PlayAudioOnClick>()!.AudioClip = voice.Result;
    }

    /// <summary>
    /// The steps of a part. In the word hunt, these are the words to be found; if the part has none, those of the whole book. A long book
    /// is recorded only to a certain page.
    /// </summary>
    protected override IEnumerable<BookStep> StepsBetween(int firstPage, int lastPage)
    {
        if (Mode != BookMode.FindWord)
            return base.StepsBetween(firstPage, lastPage).Take(Mode == BookMode.Record && !Decodable ? MostRecordedPages : int.MaxValue);
        var words = _findWordInstruction.ConvertAll(static task => new BookStep(task.Page, task));
        var here = words.FindAll(word => word.Page >= firstPage && word.Page <= lastPage);
        return here.Count > 0 ? here : words;
    }

    protected override int GetDataSet() =>
        int.TryParse(_sessionData.ActivitySpecificData.GetValueOrDefault("uwirDataset"), CultureInfo.InvariantCulture, out var dataset)
            ? dataset : _sessionData.DataSetNum;

    protected override void AditionalSetup()
    {
        _glossary = POCO.Glossary;
        if (_segment != BookSegment.Full) _sessionData.ActivitySpecificData[string.Create(null, $"{Mode}{Dataset}_MaxPage")] = "0";
        _isGlossaryTutorial = Mode != BookMode.None && Dataset == TutorialDataset && _sessionData.TimesThrough == 0
            && _segment == BookSegment.Full;
        if (Mode == BookMode.Record) LayOutForRecording();
        if (Mode != BookMode.FindWord) return;
        MakeSmall(_belowTheQuestion);
    }

    protected override void PostProcessTextBox(SmartText smrtText, int pageNumber)
    {
        if (Mode == BookMode.FindWord) return;
        foreach (var entry in POCO.Glossary.Where(entry => IsOnPage(entry, pageNumber)))
        {
            smrtText.BoldAllOccurances(entry.Word, true,
                [.. entry.SkipOccurrences.Where(skipped => skipped.Page == pageNumber).Select(static skipped => skipped.Occurrence)]);
            if (entry.Word.Contains(' ')) smrtText.AddLinkToWords(entry.Word, entry.Word, -1);
        }
    }

    protected override void SetPageNumber()
    {
        if (Mode == BookMode.FindWord) _pageNumber.Text = "";
        else base.SetPageNumber();
    }

    bool IsOnPage(GlossaryWord entry) => IsOnPage(entry, CurrentPageNumber);
    static bool IsOnPage(GlossaryWord entry, int page) => entry.Pages.Count == 0 || entry.Pages.Contains(page);

    void MakeSmall(Vector2 place)
    {
        Object.Rectangle!.AnchoredPosition = place;
        Object.LocalScale = new(SmallSize, SmallSize, 1);
    }

    void LayOutForRecording()
    {
        MakeSmall(_besideThePanel);
        Start(AssetBundleManager.Instance!.LoadAssetAsync<Picture>(Decodable ? "decodables_background" : "readables_background", picture =>
        {
            _recordBg.Picture = picture;
            _recordBg.Object.IsActive = true;
        }));
        DisableRecordingPanel();
    }

    void Enable(bool record, bool stop, bool play, bool replay) =>
        (_recordButton.Enabled, _stopButton.Enabled, _playButton.Enabled, _replayButton.Enabled) = (record, stop, play, replay);
}
