using AssetBundles;
using NV.Common.Yieldables;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Activities.DecodableBooks;

/// <summary>
/// The card of a word: what it means, with a picture or a line below, read aloud part by part. While it is open, pages can't be turned and
/// the activity can't be left by the next button.
/// </summary>
public class Glossary : Component
{
    internal SmartText _wordText, _partOfText, _descriptionAText, _footerText;
    internal Clickable _translateButton;
    internal SceneObject _iconGameObject;
    internal Image _icon;

    /// <summary>What is said between the word as it was clicked and the headword.</summary>
    internal AudioClip? _comesFromClip;

    /// <summary>The tip of the card, which points at the word that was clicked.</summary>
    internal SceneObject? _tip;

    /// <summary>The room for the definition.</summary>
    internal Vector2 _besidePicture = new(300, 200), _withoutPicture = new(565, 200);

    DecodableBook? _book;
    GlossaryWord _glossaryWord = new();
    AudioClip? _wordAudio, _clickedWordAudio, _partOfAudio, _descriptionAudio, _footerAudio, _footerAudio2, _translateAudio;
    bool _nextButtonState, _isLoaded;
    int _openings;

    /// <summary>What helps on the page, and what while the card is open: the page can't be turned then.</summary>
    List<AudioClip>? _pageHelp, _cardHelp;

    public enum WordType { Adjective, Adverb, Misc, Noun, Verb, Adverb_Phrase, Adjective_Phrase, Verb_Phrase, Idiom, Interjection, None }

    public bool IsActive => Object.IsActive;

    /// <summary>Opens the card of a word.</summary>
    /// <param name="word">Where the word stands in the world, if the card is to point at it.</param>
    public void Setup(DecodableBook book, GlossaryWord glossaryWord, Vector3? word = null)
    {
        var next = NavBarManager.Instance.Live?.nextButton.Live;
        if (IsActive) Hide(); // and what is said of another word
        else (_nextButtonState, _pageHelp) = (next is { IsOn: true }, AudioManager.Instance.Live?.TimeoutAudio);
        next?.Enabled = false;
        book.AbortReadPage(); // or its next line would cut the card short
        AudioManager.Instance.Live?.StopAll();
        _book = book;
        _glossaryWord = glossaryWord;
        Object.IsActive = true;
        _tip.Live?.IsActive = word != null;
        if (word is { } place && _tip != null) PointAt(place);
        Start(Show(++_openings));
    }

    public void CloseGlossary()
    {
        SetTurning(true);
        Hide();
        if (_cardHelp != null && AudioManager.Instance.Live is { } audio && audio.TimeoutAudio == _cardHelp) audio.TimeoutAudio = _pageHelp;
        NavBarManager.Instance.Live?.nextButton.Live?.Enabled = _nextButtonState;
        TimerManager.Instance.Live?.RestartTimeoutTimer(false);
        _book!.SendFsmEvent("CloseGlossary");
    }

    public void UnhilightAll()
    {
        Routines.StopAll(this);
        foreach (var text in (SmartText[])[_wordText, _partOfText, _descriptionAText, _footerText]) text.UnHighlight(HighlightType.Mark);
    }

    /// <summary>Reads all parts of the card; the book's machine hears "GlossaryTut" then.</summary>
    public IEnumerator<Wait> ReadGlossary()
    {
        yield return Wait.Frame;
        foreach (var part in (IEnumerator<Wait>[])[ReadWord(), ReadPartOfSpeech(), ReadDefinition(), ReadFooter()])
            foreach (var wait in part) yield return wait;
        _book!.SendFsmEvent("GlossaryTut");
    }

    /// <summary>Reads the headword. The first time, it also says the word as it was clicked, if that is another form.</summary>
    public IEnumerator<Wait> ReadWord()
    {
        while (!_isLoaded) yield return Wait.Frame;
        if (_clickedWordAudio != null)
        {
            var clicked = AudioManager.Instance!.PlayAudioOnChannel([_clickedWordAudio, _comesFromClip], AudioChannel.SingleSound, 1, null,
                null, 1, false);
            _clickedWordAudio = null;
            while (!clicked.IsComplete()) yield return Wait.Frame;
        }
        foreach (var wait in Read(_wordText, _wordAudio)) yield return wait;
    }

    public IEnumerator<Wait> ReadPartOfSpeech() => Read(_partOfText, _partOfAudio);
    public IEnumerator<Wait> ReadDefinition() => Read(_descriptionAText, _descriptionAudio);
    public IEnumerator<Wait> ReadFooter() => Read(_footerText, _footerText.Object.IsActive ? _footerAudio : null, _footerAudio2);
    public IEnumerator<Wait> Translate() => Read(_wordText, _translateAudio);

    /// <summary>The name of a kind of word, as it stands on the card.</summary>
    public static string NameOf(WordType kind, Language language) => language.Choose($"{kind}", kind switch
    {
        WordType.Adjective => "Adjetivo", WordType.Adverb => "Adverbio", WordType.Noun => "Sustantivo", WordType.Verb => "Verbo",
        WordType.Adverb_Phrase => "Locución adverbial", WordType.Adjective_Phrase => "Locución adjetiva",
        WordType.Verb_Phrase => "Locución verbal", WordType.Idiom => "Modismo", WordType.Interjection => "Interjección", _ => "",
    });

    /// <summary>Shows the entry, and loads its sounds. Sounds that arrive after another card was opened are dropped.</summary>
    IEnumerator<Wait> Show(int opening)
    {
        SetTurning(false);
        var (entry, name) = (_glossaryWord, _glossaryWord.FileName + "_glossary_");
        var kind = (WordType)entry.PartOfSpeech;
        _wordText.Text = entry.Display;
        _partOfText.Text = NameOf(kind, ProductSetting.Instance.DefaultLanguage);
        _translateButton.Enabled = false;
        _iconGameObject.IsActive = entry.Icon;
        _descriptionAText.TextComponent.BoxSize = entry.Icon ? _besidePicture : _withoutPicture;
        _descriptionAText.Text = entry.Definition;
        var (type, detail) = (entry.ExtraWordInfo.Type, entry.ExtraWordInfo.Detail);
        var hasFooter = !entry.Icon && type != "";
        _footerText.Object.IsActive = hasFooter;
        if (hasFooter) _footerText.Text = string.IsNullOrEmpty(detail) ? type : $"{type}: {detail}";

        var needsTranslation = SessionData.Instance.SupportLanguage is not (Language.None or Language.English);
        var icon = entry.Icon ? Load<Picture>(name + "icon") : null;
        var word = Load<AudioClip>(name + "word");
        var clicked = entry.Word != entry.Display ? Load<AudioClip>(entry.Word + "_glossary_word", isOptional: true) : null;
        var part = Load<AudioClip>("booster_" + kind.ToString().ToLowerInvariant(), isOptional: true);
        var definition = Load<AudioClip>(name + "definition");
        var footer = hasFooter ? Load<AudioClip>("booster_" + type) : null;
        var extra = hasFooter && detail != null ? Load<AudioClip>(name + "extra", isOptional: true) : null;
        var translation = needsTranslation ? Load<AudioClip>(name + "translation", isOptional: true) : null;
        Yieldable?[] all = [icon, word, clicked, part, definition, footer, extra, translation];
        do yield return Wait.Frame;
        while (opening == _openings && !all.All(static step => step?.IsComplete() != false));
        if (opening != _openings) yield break;

        if (icon?.Result is { } picture) _icon.Picture = picture;
        (_wordAudio, _clickedWordAudio, _partOfAudio, _descriptionAudio) = (word.Result, clicked?.Result, part.Result, definition.Result);
        (_footerAudio, _footerAudio2, _translateAudio) = (footer?.Result, extra?.Result, translation?.Result);
        _partOfText.Get<Clickable>()?.IsOn = _partOfAudio != null;
        _translateButton.Enabled = _translateAudio != null;
        _isLoaded = true;
        if (_book!.Mode != DecodableBook.BookMode.None) // else somebody else asks
            AudioManager.Instance.Live?.TimeoutAudio = _cardHelp = [.. new[] { _wordAudio, _descriptionAudio }.OfType<AudioClip>()];
    }

    /// <summary>Places the card below the line of the word or, where there is no room, above it.</summary>
    void PointAt(Vector3 word)
    {
        const float line = 30, lowest = -210;
        var card = Object.Rectangle!;
        var middle = Object.Parent!.Rectangle!.Rect.Center;
        var place = Object.Parent.ToLocal(word) - new Vector3(middle, 0);
        var isBelow = place.Y - line - card.Size.Y >= lowest;
        var side = isBelow ? -1 : 1;
        card.AnchoredPosition = card.AnchoredPosition with { Y = place.Y + side * (line + card.Size.Y / 2) };
        var edge = card.Size.X / 2 - line;
        _tip!.LocalScale = new(1, -side, 1);
        _tip.Rectangle!.AnchoredPosition = new(Math.Clamp(place.X - card.AnchoredPosition.X, -edge, edge), -side * card.Size.Y / 2);
    }

    /// <summary>Reads a text with its clips. Clips that don't exist are left out.</summary>
    IEnumerator<Wait> Read(SmartText text, params AudioClip?[] clips)
    {
        if (clips[0] == null) yield break;
        text.HighlightAll(null, HighlightType.Mark);
        try
        {
            var sound = AudioManager.Instance!.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, false);
            while (!sound.IsComplete()) yield return Wait.Frame;
        }
        finally { text.Live?.UnHighlight(HighlightType.Mark); }
    }

    void SetTurning(bool isOn)
    {
        (_book!.NextPageCurl.Enabled, _book.PreviousPageCurl.Enabled) = (isOn, isOn);
        _book._readButton.Live?.Enabled = isOn;
    }

    /// <summary>Hides the card and makes it silent; routines and machine end with the object.</summary>
    void Hide()
    {
        AudioManager.Instance.Live?.StopAll();
        Object.IsActive = false;
        _wordAudio = _clickedWordAudio = _partOfAudio = _descriptionAudio = _footerAudio = _footerAudio2 = _translateAudio = null;
        _isLoaded = false;
    }

    static ResultYieldable<T> Load<T>(string name, bool isOptional = false) where T : Asset =>
        AssetBundleManager.Instance!.LoadAssetAsync<T>(name, isOptional);
}
