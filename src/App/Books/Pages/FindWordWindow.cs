using AssetBundles;
using NV.Common.Yieldables;

namespace NV.Activities.DecodableBooks;

/// <summary>Shows and says the word that is being looked for, with a clue if there is one, and closes by itself.</summary>
public class FindWordWindow : Component
{
    const float BeforeClosing = 0.25f;

    /// <summary>What is said before the word, and after a clue that is the word itself.</summary>
    internal AudioClip? _find, _booster7;

    internal Image _icon;
    internal SmartText _text;

    DecodableBook? _book;
    FindWordInstruction _instruction = new();
    string _word = "", _visualWord = "";
    string? _clueWord;

    public bool IsOpen => Object.IsActive;

    /// <summary>Closes the clue, and stops what it is saying.</summary>
    public void Close()
    {
        if (!IsOpen) return;
        AudioManager.Instance.Live?.StopAll();
        Object.IsActive = false;
    }

    /// <param name="word">As files are named.</param>
    /// <param name="visualWord">As it is written.</param>
    public void Setup(DecodableBook book, string word, string visualWord, FindWordInstruction data)
    {
        Object.IsActive = true;
        (_book, _instruction, _word, _visualWord, _clueWord) = (book, data, word, visualWord, data.Clue.Word);
        _text.Text = _clueWord == null || IsClueTheWord ? visualWord : $"{visualWord}\n{_clueWord}";
        ShowPicture(null);
        Routines.StopAll(this);
        Start(Read());
    }

    public IEnumerator<Wait> Read()
    {
        var name = DecodableBookBase.NameOfClip(_word);
        var hasFamily = _clueWord != null && !IsClueTheWord;
        var picture = _clueWord == null ? null : Load<Picture>(name + "_clue_icon");
        var word = Load<AudioClip>("booster_" + name);
        var booster = hasFamily ? Load<AudioClip>(_instruction.ClueIsWordPart ? "DBS_8_booster" : "DBS_2_booster") : null;
        var family = hasFamily ? Load<AudioClip>($"booster_{name}_family") : null;
        Yieldable?[] all = [picture, word, booster, family];
        while (!all.All(static step => step?.IsComplete() != false)) yield return Wait.Frame;
        ShowPicture(picture?.Result);

        foreach (var (clip, lit) in new (AudioClip?, string?)[]
            { (_find, null), (word.Result, _visualWord), (booster?.Result, null), (family?.Result, _clueWord),
                (_clueWord != null && IsClueTheWord ? _booster7 : null, _clueWord) })
        {
            if (clip == null) continue;
            if (lit != null) _text.MarkWord(lit, 0, null, 0);
            var sound = AudioManager.Instance!.PlayLanguageAudio([], [clip], AudioChannel.SingleSound, false, null);
            while (!sound.IsComplete()) yield return Wait.Frame;
            _text.UnHighlight(HighlightType.Mark);
        }
        yield return Wait.Seconds(BeforeClosing);
        Object.IsActive = false;
        _book!.SendFsmEvent("CloseGlossary");
    }

    /// <summary>Whether the clue is the word, as both are written: files are named otherwise.</summary>
    bool IsClueTheWord => _clueWord == _visualWord;

    void ShowPicture(Picture? picture)
    {
        _icon.Picture = picture;
        _icon.Object.IsActive = picture != null;
        _text.Alignment = picture != null ? TextAlignment.Right : TextAlignment.Center;
    }

    static ResultYieldable<T> Load<T>(string name) where T : Asset =>
        AssetBundleManager.Instance!.LoadAssetAsync<T>(name, supressFileNotFound: true);
}
