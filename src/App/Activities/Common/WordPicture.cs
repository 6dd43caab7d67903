using AssetBundles;

namespace NV.Activities;

/// <summary>Shows a word of a dataset by its picture, and says it. One without a picture is shown by its letters.</summary>
public class WordPicture : Component
{
    /// <summary>The picture of the word; left out where only letters or sounds are shown.</summary>
    internal Sprite? _picture;

    /// <summary>The word; it is hidden where it must not be read, but records still know it.</summary>
    internal Label _word = null!;

    /// <summary>Whether the word must not be read anywhere, since reading it would give the answer: captions leave it out, too.</summary>
    internal bool _isOnlyHeard;

    /// <summary>Whether the word is said slowly, part by part.</summary>
    internal bool _isSlow;

    /// <summary>Whether the word is said slowly, part by part, after a wrong answer.</summary>
    internal bool _helpsInParts;

    /// <summary>The width of a round place, which a picture without transparent edges fills; others lie within it.</summary>
    internal float _roundPlace;

    /// <summary>Whether letters stand in for a picture that the word doesn't have.</summary>
    internal bool _isWritten;

    /// <summary>Whether a picture shown here is a clue, and its word would be the answer. Texts without a picture may be said.</summary>
    internal bool _isSecret;

    /// <summary>The name of the picture and the sound, where content calls them something else than the word.</summary>
    internal string _id = "";

    /// <summary>Whether the word is shown, but never said.</summary>
    internal bool _isSilent;

    /// <summary>Whether the next word has a voice.</summary>
    private protected virtual bool IsSaid => !_isSilent;

    AudioClip?[] _clips = [];
    AudioClip? _inParts;

    /// <summary>The size of the letters before they were made as small as those beside them.</summary>
    float _mostSize;

    /// <summary>Whether the letters take the place of a picture.</summary>
    bool _lacksPicture;
    bool _isHidden;
    Vector3 _home;

    public string Word => _word.Text;
    public AudioClip? Clip => _clips.FirstOrDefault().Live;

    /// <summary>The clips of all its lines.</summary>
    public AudioClip?[] Clips => _clips;

    /// <summary>Whether the question has no text for it.</summary>
    internal virtual bool IsEmpty => Word == "";

    /// <summary>Whether nobody may say what it shows: it is still hidden, or its word would be the answer.</summary>
    internal bool IsGuessed => _isHidden || (_isSecret && _picture.Live is { Picture: not null });

    /// <summary>The clip that asks for the word after this many wrong answers.</summary>
    public AudioClip? ClipAfter(int misses) => misses > 0 && _inParts.Live is { } parts ? parts : Clip;

    /// <summary>The first words of the note that the auto-player makes of texts that are hard to read.</summary>
    internal const string SmallText = "Hard to read, only ";

    /// <summary>How many pixels letters need to be read, and how many each unit of a label's size has, on a screen of 1280 × 720.</summary>
    private protected const float LeastPixels = 28, PixelsPerSize = 12;

    /// <summary>The name of the clip that says a word in its parts.</summary>
    internal static string Slowly(string word) => word + " slowly";

    /// <summary>Words that are compared have one size: the largest at which all of them fit.</summary>
    internal static void MakeEqual(IEnumerable<WordPicture> shown) => MakeEqual(shown.Select(picture => picture._word),
        shown.FirstOrDefault()?.Object.Parent?.Scale.X ?? 1); // they themselves may still have to grow

    /// <param name="scale">At which they are seen.</param>
    internal static void MakeEqual(IEnumerable<Label> compared, float scale)
    {
        var words = compared.Where(word => word is { IsOn: true, AutoSize: true, Text: not "" }).ToList();
        if (words.Count == 0) return;
        if (scale < 1) // what has become smaller as a whole still has letters that can be read, if there is room for them
            foreach (var word in words) word.MaxSize = Math.Max(word.MaxSize, LeastPixels / PixelsPerSize / scale);
        var size = words.Min(word => word.Size);
        foreach (var word in words) word.MaxSize = size;
        TellIfSmall(size * scale, words.MaxBy(word => word.Text.Length)!.Text);
    }

    internal static void TellIfSmall(float size, string text)
    {
        var pixels = size * PixelsPerSize;
        if (MathF.Round(pixels) < LeastPixels) Log.Info($"{SmallText}{pixels:00} pixels for '{text}'");
    }

    /// <param name="word">It may have tags, which nothing but its letters show. Several words stand each in a line of their own.</param>
    public IEnumerator<Wait> Show(string word)
    {
        word = AsShown(word);
        var name = SmartText.StripTags(word);
        if (name is [>= 'A' and <= 'D', '.', ' ', .. var answer]) name = answer; // its letter is only to be seen
        var bundles = AssetBundleManager.Instance!;
        var clips = SmartText.LinesOf(IsSaid ? name : "")
            .Select(line => bundles.LoadAssetAsync<AudioClip>(_isSlow ? Slowly(line) : Named<AudioClip>(line))).ToList();
        if (_isWritten) (_picture!.Picture, _word.IsOn, _lacksPicture) = (null, true, true);
        else if (_picture is { IsDestroyed: false } shown)
        {
            var picture = bundles.LoadAssetAsync<Picture>(Named<Picture>(name), supressFileNotFound: _isSecret);
            if (word != Word) shown.Picture = null; // nobody sees the one before meanwhile
            while (!picture.IsComplete()) yield return Wait.Frame;
            shown.Picture = picture.Result;
            if (!picture.Success || _lacksPicture) TakePlace(!picture.Success);
            if (picture.Success && _roundPlace > 0)
            {
                shown.Size = new(picture.Result!.Overhang == default ? _roundPlace : _roundPlace * 0.8f);
                shown.Picture = picture.Result.WithPivot(picture.Result.MiddleOfImage); // a bed lies low in its frame
            }
            if (picture.Success && _isSecret) clips = [];
        }
        while (clips.Exists(clip => !clip.IsComplete())) yield return Wait.Frame;
        if (_helpsInParts)
        {
            var parts = bundles.LoadAssetAsync<AudioClip>(Slowly(name));
            while (!parts.IsComplete()) yield return Wait.Frame;
            _inParts = parts.Result;
        }
        if (_mostSize == 0) _mostSize = _word.MaxSize;
        _word.MaxSize = _mostSize;
        (_word.Text, _clips) = (word, [.. clips.Select(clip => clip.Result)]);
        _word.Get<SmartText>()?.HtmlEncodedText = word; // whoever joins its words to phrases begins with that
        if (_isOnlyHeard && SubtitleManager.Instance is { } captions) captions.Unwritten = _clips;
        OnShown();

        string Named<T>(string word) where T : Asset => _id != "" && bundles.AssetBundleContains<T>(_id) ? _id : word;
    }

    /// <summary>Lets a clip of another name say the word, if there is one.</summary>
    public IEnumerator<Wait> TakeVoice(string name)
    {
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(name, supressFileNotFound: true);
        while (!clip.IsComplete()) yield return Wait.Frame;
        if (clip.Success) _clips = [clip.Result];
    }

    /// <summary>Says what is shown, to its end.</summary>
    public virtual IEnumerator<Wait> Say()
    {
        if (_clips.Length > 0 && AudioManager.Instance is { } audio)
            yield return audio.PlayLanguageAudio([], _clips, AudioChannel.SingleSound, false, null);
    }

    /// <summary>The text as it is shown, made from a text of the data.</summary>
    private protected virtual string AsShown(string word) => word;

    /// <summary>Shows another word, and says it.</summary>
    public virtual IEnumerator<Wait> Tell(string word)
    {
        yield return Start(Show(word));
        yield return Start(Say());
    }

    /// <summary>Says the word part by part, where it can be heard so.</summary>
    public IEnumerator<Wait> SayInParts()
    {
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(Slowly(Word));
        while (!clip.IsComplete()) yield return Wait.Frame;
        if (clip.Success && AudioManager.Instance is { } audio)
            yield return audio.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound);
    }

    /// <summary>Tells those who can't see the picture what it shows.</summary>
    public void Describe(string text) => Object.GetOrAdd<ScreenReaderElement>().Text = text;

    /// <summary>Lets the screen reader say the word in a language, whichever the activity teaches.</summary>
    public void ReadIn(ScreenReaderLanguages language)
    {
        var element = Object.GetOrAdd<ScreenReaderElement>();
        (element.OverridesVoice, element.Language) = (true, language);
    }

    /// <summary>Leaves what it shows unseen, until <see cref="Reveal"/>.</summary>
    public void Hide()
    {
        _isHidden = true;
        ShowParts(false);
    }

    public void Reveal()
    {
        _isHidden = false;
        ShowParts(true);
    }

    protected virtual void OnShown() { }

    /// <summary>The letters stand where the picture would be, or go back to their own place.</summary>
    void TakePlace(bool lacksPicture)
    {
        if (!_lacksPicture) _home = _word.Object.LocalPosition;
        _word.IsOn = _lacksPicture = lacksPicture;
        var letters = _word.Object;
        if (lacksPicture) letters.Position = _picture!.Object.Position with { Z = letters.Position.Z };
        else letters.LocalPosition = _home;
    }

    protected virtual void ShowParts(bool areSeen)
    {
        _word.Object.IsActive = areSeen;
        _picture.Live?.Object.IsActive = areSeen;
    }
}
