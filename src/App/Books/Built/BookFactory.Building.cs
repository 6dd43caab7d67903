using System.Globalization;
using System.Text.Json;
using AssetBundles;
using NV.Common.Yieldables;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Books;

/// <summary>Making the pages: the document and its pictures come from the book's own content.</summary>
public partial class BookFactory
{
    const string Text = "Text", Image = "Image", HoverEnding = "_highlight";

    /// <summary>Where the two pages of a double-sided book meet, and where its cover's back would lie.</summary>
    static readonly Vector3 BOTTOM_MIDDLE_ANCHOR_POSITION = new(0, -3, 0), LEFT_ANCHOR_POSITION = new(-4, 0, 0);

    /// <summary>How much nearer each thing on a page is than the one before.</summary>
    const float Layer = 0.001f;

    BundleSet? _content;
    Routine? _building;

    /// <summary>What still loads pictures of the book.</summary>
    readonly List<Routine> _loading = [];

    public void BuildBook(string activityName, int bookID, bool useBookGloss, string boldJSON, Action? OnComplete = null)
    {
        _building?.Stop();
        foreach (var picture in _loading) picture.Stop();
        _loading.Clear();
        StopListening();
        Listen();
        (PreviousPageCurl, NextPageCurl) = (_previousPage.Object, _nextPage.Object);
        foreach (var page in _pageParent.Children.ToArray()) page.Destroy();
        _pages.Clear();
        (_bookClickables, _currentPageNumber) = ([], 0);
        Object.IsActive = true;
        _building = Start(Build("bookdata_" + activityName, bookID, useBookGloss, boldJSON, OnComplete));
    }

    protected virtual void PreBuildModifyPoco() { }

    protected virtual void BookBuildingComplete()
    {
        _bookClickables = [.. Object.GetAllBelow<Clickable>(withInactive: true)];
        if (_pages.Count > 0) _pages[0].SetActive(true);
        if (_poco.DoubleSided && PageExists(1))
        {
            _pages[1].SetActive(true);
            CurrentPage = 1;
        }
        PreviousPageCurl.IsActive = false;
    }

    /// <summary>The texts of all pages, with tags. If a text ends in a link "continue", it continues on the next page.</summary>
    public List<string> GetAllPagesText(bool combineContinuedPages) => TextsOf(_pages, combineContinuedPages);

    /// <summary>The texts of all pages without what is written on the cover.</summary>
    internal List<string> GetStoryText(bool combineContinuedPages) =>
        TextsOf(_pages.Where(page => page is { IsBlank: false, PageNumber: > 0 }), combineContinuedPages);

    static List<string> TextsOf(IEnumerable<BookPageData> pages, bool combineContinuedPages)
    {
        const string goesOn = """<link="continue"></link>""";
        var texts = new List<string>();
        var begun = "";
        foreach (var page in pages)
        {
            var shown = page.TextBoxes.Where(box => box.Text != "").Select(box => box.HtmlEncodedText.TrimEnd()).ToList();
            if (shown.Count == 0) continue;
            var text = begun + string.Join(' ', shown);
            begun = combineContinuedPages && text.EndsWith(goesOn, StringComparison.Ordinal) ? text + " " : "";
            if (begun == "") texts.Add(text);
        }
        if (begun != "") texts.Add(begun.TrimEnd());
        return texts;
    }

    IEnumerator<Wait> Build(string activity, int book, bool withGlossary, string boldJson, Action? whenBuilt)
    {
        _content?.Close();
        _content = AssetBundleManager.Instance!.Use(activity, book.ToString(CultureInfo.InvariantCulture));
        foreach (var wait in _content.Open()) yield return wait;
        string[] bundles = [$"{activity}/{activity}_common", $"{activity}/{activity}_ds.{book}"];
        foreach (var wait in _content.Load(_excludeCommonBundle ? bundles[1..] : bundles)) yield return wait;

        var document = _content.LoadAsset<TextAsset>("bookdata");
        while (!document.IsComplete()) yield return Wait.Frame;
        if ((_content.HasFailed ? "Not all of the book comes." : Read(document.Result, withGlossary, boldJson)) is { } fault)
        {
            Log.Error(fault);
            GlobalEventManager.Instance.Live?.Activities.Fail("Failed to load bookdata for: " + activity, _content.HasFailed);
            Get<WaitForLoading>()?.IsDone = true;
            yield break;
        }

        PreBuildModifyPoco();
        BuildPages();
        while (_loading.Exists(picture => !picture.IsDone)) yield return Wait.Frame;
        BookBuildingComplete();
        Get<WaitForLoading>()?.IsDone = true;
        Callbacks.Run(whenBuilt);
    }

    /// <summary>Answers what is wrong with the document.</summary>
    string? Read(TextAsset? document, bool withGlossary, string boldJson)
    {
        var json = document?.Text;
        if (OverrideJson != "" && !SessionData.Instance.SessionActive)
        {
            Log.Error("Using Manual Override JSON for book building.");
            json = OverrideJson;
        }
        if (json == null) return "There is no bookdata.";
        try
        {
            _poco = JSONHelper.Read<LotBPOCO>(json, pieces: nameof(VorAPageElement.Text));
            _ = _poco.Pages.SelectMany(page => page).Count(element => element.Alignment == default); // an unknown one throws
            _specialCaseData = BoldWordData.Of(_poco.SpecialCases);
            _boldData = [.. BoldWordData.Read(boldJson), .. withGlossary ? BoldWordData.Of(_poco.Glossary) : []];
        }
        catch (Exception exception) when (exception is JsonException or ArgumentException)
        {
            return "Error parsing book json: " + exception.Message;
        }
        (DoubleSided, SkipCover) = (_poco.DoubleSided, _poco.SkipCover);
        PageNumberColor = Color.TryParse(_poco.PageNumberColor, out var color) ? color : Color.Black;
        return null;
    }

    void BuildPages()
    {
        var count = _poco.Pages.Count;
        if (DoubleSided)
        {
            _pageParent.LocalPosition = BOTTOM_MIDDLE_ANCHOR_POSITION;
            if (!SkipCover) _pages.Add(new(PageAt("Page_null", LEFT_ANCHOR_POSITION), 0, isBlank: true));
            // the last page lies on the right, too; panels of a comic don't
            if ((!SkipCover || _poco.DoubleSided) && (_pages.Count + count) % 2 != 0) count++;
        }
        for (var page = 0; page < count; page++) BuildPage(page);
    }

    SceneObject PageAt(string name, Vector3 place) => _pageParent.Add(new SceneObject(name) { LocalPosition = place, IsActive = false });

    void BuildPage(int number)
    {
        var page = new BookPageData(PageAt("Page_" + number, DoubleSided && SkipCover && number == 0 ? LEFT_ANCHOR_POSITION : default),
            number, isBlank: false);
        _pages.Add(page);
        var bolded = new Dictionary<string, int>();
        foreach (var element in _poco.Pages.ElementAtOrDefault(number) ?? [])
        {
            if (element.Type is not (Text or Image))
            {
                Log.Error("Unknown element type: " + element.Type);
                continue;
            }
            var thing = element.Type == Text ? BuildText(page, element, bolded) : BuildPicture(page, element);
            var index = page.TextBoxes.Count + page.Images.Count;
            thing.LocalPosition = new(element.Position.Vector, -Layer * index);
            (thing.LocalAngles, thing.LocalScale) = (element.Rotation.Vector, element.ScaleValue);
            OnItemCreation.RaiseEvent(this, new() { GO = thing, Data = element, Page = number, Index = index });
        }
        if (SkipCover || number > 0) BuildPageNumber(page, number);
    }

    SceneObject BuildText(BookPageData page, VorAPageElement element, Dictionary<string, int> bolded)
    {
        var thing = _textPrefab.Copy();
        thing.Name = "Text_" + page.TextBoxes.Count;
        thing.IsActive = true;
        page.PageGameObject.Add(thing);
        var text = thing.Get<SmartText>()!;
        var label = text.TextComponent;
        text.OnWordSelected += OnWordClicked;
        if (thing.Get<SwipeInput>() is { } swipes) // what begins on a word doesn't reach the pages
        {
            swipes.SwipeRight += WantPrevious;
            swipes.SwipeLeft += WantNext;
        }
        text.HighlightColor = element.HighlightColorValue;
        (label.BoxSize, label.Color, label.Alignment) = (element.BoundsValue, element.ColorValue, element.Alignment);
        (label.Size, label.MinSize, label.MaxSize) = (element.FontSize, 1, element.FontSize);
        text.Text = element.Text;
        BoldWords(text, page.PageNumber, bolded);
        SetupSpecialCases(text, page.PageNumber);
        page.AddTextBox(text);
        return thing;
    }

    SceneObject BuildPicture(BookPageData page, VorAPageElement element)
    {
        var sprite = new Sprite { Color = element.ColorValue };
        var thing = page.PageGameObject.Add(new SceneObject(element.ImageName) { sprite });
        page.AddSprite(sprite);
        _loading.Add(Start(Complete(sprite, element)));
        return thing;
    }

    /// <summary>Completes a picture once all its parts have arrived, in whatever order.</summary>
    IEnumerator<Wait> Complete(Sprite sprite, VorAPageElement element)
    {
        var picture = Load<Picture>(element.ImageName);
        var hovered = element.Highlight ? Load<Picture>(element.ImageName + HoverEnding, isOptional: true) : null;
        var sound = element.AssociatedAudio != "" ? Load<AudioClip>(element.AssociatedAudio) : null;
        while (!picture.IsComplete() || hovered?.IsComplete() == false || sound?.IsComplete() == false) yield return Wait.Frame;
        var thing = sprite.Object;
        sprite.Picture = picture.Result;
        if (element.AltText != "")
            thing.Add(new ScreenReaderElement { Text = element.AltText, OverridesVoice = true, Language = m_BookLanguage });
        if (element.Highlight || sound?.Result != null)
        {
            thing.Add(new PolygonCollider());
            thing.Add(new Clickable());
        }
        if (element.Highlight) MakeButton(thing, sprite.Picture, hovered?.Result, element);
        if (sound?.Result is { } clip)
            thing.Add(new InteractiveAudio { AudioClips = [clip], Channel = AudioChannel.SingleSound, _isAside = true,
                _interactionMode = Actions.Input.InteractionStates.PointerClick });
    }

    void MakeButton(SceneObject thing, Picture? picture, Picture? hovered, VorAPageElement element)
    {
        if (hovered == null) Log.Warning("Couldn't find Highlight for: " + element.ImageName);
        var color = element.HighlightColorValue;
        thing.Add(new NVButton
        {
            _normalSprite = picture, _hoverSprite = hovered ?? picture, _pressSprite = picture, _disabledSprite = picture,
            _selectedSprite = picture, _hoverColor = color, _pressColor = color * new Color(0.9f, 0.9f, 0.9f, 0.9f),
            HoverScale = new(element.HighlightScale.Vector, 1),
        });
        thing.Get<Clickable>()!.PointerClick += OnPictureClicked;
    }

    void BuildPageNumber(BookPageData page, int number)
    {
        const float single = 8, left = 0.5f, right = 4;
        var shown = _pageNumberPrefab.Copy();
        shown.Name = "page#" + number;
        shown.IsActive = true;
        page.PageGameObject.Add(shown);
        var isLeft = DoubleSided && number % 2 != 0;
        shown.LocalPosition = new(!DoubleSided ? single : isLeft ? left : right, 0, -0.1f);
        var text = shown.Get<SmartText>()!;
        text.Text = (DoubleSided && SkipCover ? number + 1 : number).ToString(CultureInfo.InvariantCulture);
        text.FontColor = PageNumberColor;
        text.TextComponent.Alignment = isLeft ? TextAlignment.CaplineLeft : TextAlignment.Capline; // as near to the page's edge
    }

    /// <summary>An asset of the book, or one of the activity.</summary>
    ResultYieldable<T> Load<T>(string name, bool isOptional = false) where T : Asset =>
        _content?.Has<T>(name) == true ? _content.LoadAsset<T>(name)
            : AssetBundleManager.Instance!.LoadAssetAsync<T>(name, isOptional);
}
