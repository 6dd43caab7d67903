using NV.Input;
using NVEAutomation;
using ClickType = NVEAutomation.AutomationManager.ClickType;

namespace NV.Actions.Input;

/// <summary>Waits until the student selects a word of a text, and tells which.</summary>
public abstract class WordWait : WaitingAction
{
    public Var<SceneObject?>? Sentence;
    [Output] public Var<string>? StoreClickedWord;
    [Output] public Var<int>? StoreClickedOccurance, StoreClickedIndex;

    /// <summary>Whether the word that was clicked last counts, too, if nobody waited then, and it isn't the one before once more.</summary>
    public bool TakesEarly;

    SmartText? _text;
    (string, int) _last;

    /// <summary>Whether a sign beside a word is an answer, too. Otherwise the finger only came down beside the word.</summary>
    protected abstract bool TakesSigns { get; }

    /// <summary>Tells the auto-player what there is to select.</summary>
    protected abstract void Offer(SmartText text);
    protected abstract void Withdraw(SmartText text);

    protected override bool Listen()
    {
        _text = Sentence?.Value?.Get<SmartText>();
        if (_text == null)
        {
            Log.Warning($"{Machine!.Describe()} waits for a word, but has no text.");
            return false;
        }
        Offer(_text);
        _text.OnWordSelected += OnWordSelected;
        _text.Object.GetOrAdd<KeyboardWords>().IsOn = true;
        if (TakesEarly && SmartText.Unheard is var (text, early) && text == _text && (early.Word, early.Instance) != _last)
            OnWordSelected(this, early);
        return true;
    }

    protected override void StopListening()
    {
        if (_text == null) return;
        _text.OnWordSelected -= OnWordSelected;
        _text.Get<KeyboardWords>()?.IsOn = false;
        Withdraw(_text);
        _text = null;
    }

    void OnWordSelected(object? sender, WordInstanceArgs e)
    {
        SmartText.Unheard = null;
        if (!TakesSigns && SmartText.IsSign(e.Word)) return;
        _last = (e.Word, e.Instance);
        StoreClickedWord?.Value = e.Word;
        StoreClickedOccurance?.Value = e.Instance;
        StoreClickedIndex?.Value = e.Index;
        Report();
    }
}

/// <summary>Waits until the student clicks a word. The auto-player is told which one is right.</summary>
public class WaitForWordClick : WordWait
{
    public Var<string> CorrectWord = "";
    public Var<int> CorrectOccurance = 0;

    /// <summary>Where the auto-player clicks if no word is given.</summary>
    public Var<Vector2>? AutomationClickLocation;

    /// <summary>Whether each word of <see cref="CorrectWord"/> is a right one.</summary>
    public Var<bool> CorrectWordContainsMultipleAnswers = false;
    public Var<bool> CorrectWordIsSubstring = false;

    Vector2? _point;

    protected override bool TakesSigns => SmartText.IsSign(CorrectWord.Value);

    protected override void Offer(SmartText text)
    {
        if (!CorrectWordContainsMultipleAnswers.Value) text.JoinPhrase(CorrectWord.Value);
        if (CorrectWord.Value != "" && CorrectWordIsSubstring.Value)
            text.TrackSubstringForAutomation(CorrectWord.Value, CorrectOccurance.Value);
        else if (CorrectWord.Value != "") text.TrackWordsForAutomation(CorrectWord.Value, CorrectOccurance.Value,
            CorrectWordContainsMultipleAnswers.Value);
        else if ((_point = AutomationClickLocation?.Value) is { } point) AutomationManager.Instance.Live?.Track(point, ClickType.Correct);
    }

    protected override void Withdraw(SmartText text) => text.RemoveWordAutomationTracking();

    protected override void StopListening()
    {
        base.StopListening();
        if (_point is { } point) AutomationManager.Instance.Live?.Remove(point, ClickType.Correct);
        _point = null;
    }
}
