using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Books;

/// <summary>Reading aloud: each line of a text has a clip, and marks in it light up the words as they are heard.</summary>
public partial class BookFactory
{
    /// <summary>The page as the document counts it, then text and line from 1.</summary>
    public const string LineAudioFormat = "page{0}_box{1}_line{2}";

    CuePointHighlighter? _highlighter;
    TextAsset? _cueJson;
    SmartText? _targetTextBox;
    bool stopped, _lastAudioFileValid;

    /// <param name="forceSequentialHighlights">Lights up word after word; otherwise sentences.</param>
    public IEnumerator<Wait> ReadPage(int pageNumber, bool forceSequentialHighlights)
    {
        stopped = false;
        if (!PageExists(pageNumber)) yield break;
        for (var box = 0; box < GetPage(pageNumber).TextBoxes.Count && !stopped; box++)
        {
            foreach (var wait in ReadTextBox(pageNumber, box, true, forceSequentialHighlights)) yield return wait;
        }
    }

    public IEnumerator<Wait> ReadTextBox(int pageNumber, int boxNumber, bool highlight, bool forceSequentialHighlights)
    {
        var text = GetPage(pageNumber).TextBoxes[boxNumber];
        var highlighter = highlight ? text.Object.Add(new CuePointHighlighter()) : null;
        (_targetTextBox, _highlighter) = (text, highlighter);
        try
        {
            _lastAudioFileValid = true;
            for (var line = 1; _lastAudioFileValid && !stopped; line++)
            {
                foreach (var wait in ReadTextBoxLine(pageNumber, boxNumber, line, forceSequentialHighlights)) yield return wait;
            }
        }
        finally // also if nobody listens any more
        {
            highlighter.Live?.Destroy();
            if (_highlighter == highlighter) (_highlighter, _cueJson, _targetTextBox) = (null, null, null);
        }
    }

    public IEnumerator<Wait> ReadTextBoxLine(int pageNumber, int boxNumber, int lineNumber, bool forceSequentialHighlights) =>
        Play(ClipOf(pageNumber, boxNumber, lineNumber), AudioChannel.SingleSound, 1, forceSequentialHighlights, isLine: true);

    /// <summary>Plays a clip of the book, if it has one of that name.</summary>
    public IEnumerator<Wait> PlayAudio(string audioName, AudioChannel channel, float volume, bool forceSequentialHighlights) =>
        Play(audioName, channel, volume, forceSequentialHighlights, isLine: false);

    /// <param name="isLine">Silent once the reading was stopped; words can be heard then, too.</param>
    IEnumerator<Wait> Play(string audioName, AudioChannel channel, float volume, bool forceSequentialHighlights, bool isLine)
    {
        audioName = StoredAs(audioName);
        var clip = Load<AudioClip>(audioName, isOptional: true);
        var cues = _highlighter == null ? null : Load<TextAsset>(audioName + ".json", isOptional: true);
        while (!clip.IsComplete() || cues?.IsComplete() == false) yield return Wait.Frame;
        _lastAudioFileValid = clip.Result != null;
        if (clip.Result == null || (isLine && stopped)) yield break;
        _cueJson = cues?.Result;
        var sound = AudioManager.Instance!.PlayAudioOnChannel(clip.Result, channel, volume,
            audioSourceCallback: forceSequentialHighlights ? AudioCue : AudioCueWithSentenceHighlighting);
        while (!sound.IsComplete()) yield return Wait.Frame;
    }

    /// <summary>Stops reading, and takes the light off all words of the page.</summary>
    public void StopPage(int pageNumber)
    {
        if (!PageExists(pageNumber)) return;
        stopped = true;
        AudioManager.Instance.Live?.StopAudioClipOnChannel(AudioChannel.SingleSound);
        foreach (var text in GetPage(pageNumber).TextBoxes)
        {
            text.UnHighlight(HighlightType.Color);
            text.UnHighlight(HighlightType.Mark); // of a word that was being said
        }
    }

    /// <summary>The clip of a single word.</summary>
    public static string ClipOfWord(string word) => StoredAs(word.ReplaceApostropheTypes("_").ToLowerInvariant());

    /// <summary>Books come with "con" under another name, since some systems know no file that is called so.</summary>
    static string StoredAs(string clip) => clip == "con" ? "con_" : clip;

    public bool PageHasAudio(int pageNumber) => PageExists(pageNumber)
        && (_content?.Has<AudioClip>(ClipOf(pageNumber, 0, 1)) == true
            || AssetBundleManager.Instance!.AssetBundleContains<AudioClip>(ClipOf(pageNumber, 0, 1)));

    public int WordsOnPage(int pageNumber) => GetPage(pageNumber).TextBoxes.Sum(text => text.Count());

    void AudioCue(AudioSource? source) => FollowCues(source, bySentence: false);
    void AudioCueWithSentenceHighlighting(AudioSource? source) => FollowCues(source, bySentence: true);

    void FollowCues(AudioSource? source, bool bySentence)
    {
        if (_cueJson == null || _highlighter.Live is not { } highlighter) return;
        highlighter.Setup(source, _targetTextBox, _cueJson, false, null, !bySentence, null, 0, bySentence);
        highlighter.IsOn = true;
    }

    string ClipOf(int page, int box, int line) =>
        string.Format(CultureInfo.InvariantCulture, LineAudioFormat, GetPage(page).PageNumber, box + 1, line);
}
