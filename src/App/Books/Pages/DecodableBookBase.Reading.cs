using AssetBundles;
using NV.Input;

namespace NV.Activities.DecodableBooks;

/// <summary>What is said aloud: the cover, a page, a line, and the word that a student clicks.</summary>
public partial class DecodableBookBase
{
    const float AfterCover = 0.25f;

    string _currentHighlightedWord = "";
    int _currentHighlightedOccurance, _currentHighlightedCount;
    DecodablePage? _readingPage; // the cover's, too
    int _reading; // _reading counts up when reading begins or is broken off
    bool _coverAudioSetup;

    /// <summary>
    /// Reads the open page, or the cover. Any reading before that ends. If the student looks up a word meanwhile, the page is then read
    /// again from its beginning.
    /// </summary>
    public IEnumerator<Wait> ReadPage()
    {
        for (var isOver = false; !isOver;)
        {
            foreach (var wait in InterruptReadPage()) yield return wait;
            var reading = ++_reading;
            _readingPage = CurrentPage;
            foreach (var wait in CurrentPageNumber == 0 ? ReadCover() : CurrentPage.ReadPage()) yield return wait;
            isOver = reading == _reading || !HasCard;
            if (reading == _reading) _readingPage = null;
            while (!isOver && HasCard) yield return Wait.Frame;
        }
    }

    /// <summary>Whether the card of a word is open on the page.</summary>
    protected virtual bool HasCard => false;

    /// <summary>Waits as long as a child needs to read the page by itself.</summary>
    public IEnumerator<Wait> LetRead() => LongText.LetRead(CurrentPage.WordsOnPage);

    /// <summary>Title, author and illustrator, in the languages that were chosen for the student the first time.</summary>
    public IEnumerator<Wait> ReadCover()
    {
        var reading = _reading;
        foreach (var picture in (NVButton[])[_titlePageTitle, _titlePageAuthor, _titlePageIllustrator])
        {
            if (reading != _reading) yield break;
            if (!picture.Object.IsActive) continue;
            picture.HoverState();
            try
            {
                foreach (var wait in Read(picture)) yield return wait;
            }
            finally { picture.Live?.NormalState(); }
        }
        _coverAudioSetup = true;
        yield return Wait.Seconds(AfterCover);
    }

    /// <param name="lineNumber">From 0, like the text's.</param>
    public virtual IEnumerator<Wait> ReadLineOnPage(int lineNumber, int boxNumber)
    {
        if (CurrentPageNumber == 0) yield break;
        foreach (var wait in CurrentPage.ReadLine(lineNumber, boxNumber)) yield return wait;
    }

    /// <summary>Stops reading, and takes the light off all words.</summary>
    public IEnumerator<Wait> InterruptReadPage()
    {
        if (_readingPage == null) yield break;
        AbortReadPage();
        AudioManager.Instance.Live?.StopAll();
        UnHighlightPage();
        yield return Wait.Frame;
    }

    /// <summary>Ends the reading with what is being said.</summary>
    public void AbortReadPage()
    {
        _reading++;
        _readingPage.Live?.AbortReadPage();
        _readingPage = null;
    }

    /// <summary>Lights up a word of the first text.</summary>
    public void HighlightWord(string word)
    {
        if (CurrentPage.TextBoxes.Count > 0) GetFirstTextBox().MarkWord(word, 0, null, 0);
    }

    public virtual void UnHighlightPage()
    {
        _currentHighlightedCount = 0;
        CurrentPage.UnHighlightAll();
    }

    /// <summary>Says the word, which stays lit up until its last clip has ended.</summary>
    /// <param name="altFile">The clip, if it isn't the word's own.</param>
    public virtual void WordClicked(SmartText smrtText, int boxNumber, string word, int occurrence, string? altFile)
    {
        if (!SmartText.IsSign(word)) SayWord(smrtText, word, occurrence, altFile);
    }

    protected void SayWord(SmartText text, string word, int occurrence, string? clip)
    {
        LogHandler.ForceLog(new ClickedWordLogEntry
        {
            Message = string.Create(null, $"Clicked '{word}' on page {CurrentPageNumber}"), ClickedWord = word.ToLowerInvariant(),
            Occurrence = occurrence, PageNumber = CurrentPageNumber,
        });
        CurrentPage.UnHighlightAll();
        CountWordHighlights(word, occurrence);
        text.MarkWord(word, occurrence, null, 0);
        Start(AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(clip ?? ClipOf(word), sound =>
        {
            if (sound == null) UnhighlightWordCallback(word, occurrence);
            else AudioManager.Instance!.PlayAside([sound], () => UnhighlightWordCallback(word, occurrence));
        }));
    }

    /// <summary>The name of a word's clip; some words are said slowly.</summary>
    protected string ClipOf(string word)
    {
        var name = NameOfClip(word);
        return _stretchWords.Contains(name) ? name + "_stretch" : name;
    }

    /// <summary>A word as it is written in file names.</summary>
    public static string NameOfClip(string word) => ReplaceIllegalCharacters(word).ToLowerInvariant().Replace(",", "");

    public static string ReplaceIllegalCharacters(string word) =>
        word.Replace(" ", "").ReplaceApostropheTypes("_").Replace('-', '_');

    void CountWordHighlights(string word, int occurrence)
    {
        var isSame = _currentHighlightedCount > 0 && (word, occurrence) == (_currentHighlightedWord, _currentHighlightedOccurance);
        (_currentHighlightedWord, _currentHighlightedOccurance) = (word, occurrence);
        _currentHighlightedCount = isSame ? _currentHighlightedCount + 1 : 1;
    }

    void UnhighlightWordCallback(string word, int occurrence)
    {
        if ((word, occurrence) != (_currentHighlightedWord, _currentHighlightedOccurance)) return;
        if (--_currentHighlightedCount <= 0) UnHighlightPage();
    }

    IEnumerator<Wait> Read(NVButton picture)
    {
        var audio = AudioManager.Instance!;
        if (picture.Get<PlayAudioOnClick>() is { AudioClip: { } clip })
        {
            var sound = audio.PlayAudioOnChannel(clip, AudioChannel.Instruction);
            while (!sound.IsComplete()) yield return Wait.Frame;
        }
        else if (picture.Get<InteractiveAudio>() is { AudioClips: [var first, var second, var third, var language] clips })
        {
            if (!_coverAudioSetup)
            {
                var chosen = audio.GetLanguageAudioClips([first], [second], AudioChannel.Instruction, false);
                (clips[0], clips[1]) = (chosen.ElementAtOrDefault(0), chosen.ElementAtOrDefault(1));
            }
            if (!clips.Exists(static clip => clip != null)) yield break;
            var sound = audio.PlayAudioOnChannel(_coverAudioSetup ? clips : clips[..3], AudioChannel.Instruction, 1, null, null, 1, false);
            while (!sound.IsComplete()) yield return Wait.Frame;
            if (_coverAudioSetup || language == null) yield break;
            sound = audio.PlayLanguageAudio([language], [], AudioChannel.Instruction, false, null);
            while (!sound.IsComplete()) yield return Wait.Frame;
        }
    }
}
