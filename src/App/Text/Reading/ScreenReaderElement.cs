using System.Globalization;
using NV.Activities;
using NV.Input;

namespace NV.Managers;

/// <param name="isHighlighted">The focus came, or went.</param>
public class HighlightArgs(bool isHighlighted) : EventArgs
{
    public bool IsHighlighted = isHighlighted;
}

/// <summary>Something that the screen reader stops at, and what it says there.</summary>
public class ScreenReaderElement : Component, IFocusable
{
    /// <summary>How many others can be ordered by hand before those that go by their places.</summary>
    const int Unordered = 1_000_000;

    /// <summary>What is said; empty for what can be read on the object.</summary>
    public string Text = "";

    public string Prefix = "";

    /// <summary>Whether the prefix comes after the text.</summary>
    public bool PrefixIsPostfix;

    /// <summary>What is said last, if it is wanted.</summary>
    public string HintText = "";
    public bool HasCustomHint;

    /// <summary>Its turn: lower ones are read first, then all without one (−1) as they stand on the screen.</summary>
    public int ManualPositionOrder = -1;

    /// <summary>Whether it asks, or is what the question is about: answers are read after it, wherever they stand.</summary>
    public bool IsQuestion;

    /// <summary>Whether it shows by itself that the reader has come to it.</summary>
    public bool HasOwnFrame;

    /// <summary>Whether it says, while it can't be used, that its time is still to come.</summary>
    public bool TellsIfOff;

    /// <summary>What is seen of it besides, while it is neither chosen nor off: voices say "Tap the green arrow".</summary>
    public string Look = "";

    /// <summary>What it stands for, if that is another object.</summary>
    public SceneObject? ReferenceObject;

    /// <summary>Whether it is said in its own language, not in that of what lies around.</summary>
    public bool OverridesVoice;
    public ScreenReaderLanguages Language;

    EventHandler<HighlightArgs>? _stored;

    /// <summary>Raised when the focus has come here, or left.</summary>
    public event EventHandler<HighlightArgs>? Highlighted;

    /// <summary>The one listener that can be exchanged.</summary>
    public EventHandler<HighlightArgs>? StoredCallback
    {
        get => _stored;
        set
        {
            Highlighted -= _stored;
            Highlighted += _stored = value;
        }
    }

    /// <summary>Whether it is ticked, lit or an answer: whoever has just done that with keys hears it.</summary>
    public bool IsChosen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (ReferenceEquals(Focus.Current, Object)) ScreenReader.Tell(value ? "chosen" : "not chosen");
        }
    }

    public string TextToRead
    {
        get
        {
            string text = Text != "" ? ShellTexts.Show(Text, SpokenLanguage) : TextOn(Object, SpokenLanguage),
                prefix = ShellTexts.Show(Prefix, SpokenLanguage), state = ShellTexts.Show(State, SpokenLanguage);
            string[] parts = PrefixIsPostfix ? [text, Value, prefix, state, Hint] : [prefix, text, Value, state, Hint];
            return string.Join(", ", parts.Where(part => part != ""));
        }
    }

    public Language SpokenLanguage => OverridesVoice ? Language.ToLanguage() : ScreenReader.LanguageOf(Object);

    string State => IsChosen ? "chosen" : TellsIfOff && Get<Clickable>() is { Enabled: false } ? "not yet" : Look;
    string Hint => HasCustomHint ? HintText : "";

    /// <summary>Where a slider stands, or how full a bar is.</summary>
    internal string Value => Get<Slider>() is { } slider
        ? string.Create(CultureInfo.InvariantCulture, $"{100 * slider.NormalizedValue:0}%") : "";

    /// <summary>Whether nothing around it has been faded out.</summary>
    bool IsSeen
    {
        get
        {
            for (var around = Object; around != null; around = around.Parent)
                if (around.Get<Group>() is { IsOn: true, Alpha: < 0.01f }) return false;
            return true;
        }
    }

    /// <summary>Whether it waits for its text.</summary>
    bool IsBlank => Text == "" && Object.GetBelow<Label>(withInactive: true) != null && Object.Get<PlayAudioOnClick>() == null
        && !ShellTexts.Has(Object.Name) && TextOn(Object, SpokenLanguage) == Object.Name;

    bool IFocusable.CanFocus => ScreenReader.IsOn && IsWorking && IsElementActive() && IsSeen && !IsBlank;
    int IFocusable.FocusOrder => ManualPositionOrder >= 0 ? ManualPositionOrder - Unordered : IsQuestion ? -Unordered - 1 : 0;

    public virtual bool IsElementActive() => (ReferenceObject == null || ReferenceObject.IsActiveInScene)
        && Object.GetAbove<ScreenReaderGroup>() is not { IsOn: false };

    /// <summary>Called when the student wants to use it. Where there is nothing but its text, that is read again.</summary>
    public virtual void OnInteract()
    {
        if (Object.GetAll<IFocusable>().FirstOrDefault(static other => other is not ScreenReaderElement && other.CanFocus) is { } control)
            control.Activate();
        else ScreenReader.Read(Object);
    }

    public virtual void OnHoverHighlight(bool enable) { }

    protected override void SwitchedOn()
    {
        if (Get<Toggle>() is not { } toggle) return;
        IsChosen = toggle.IsChecked;
        toggle.Changed += OnTicked;
    }

    protected override void SwitchedOff() => Get<Toggle>()?.Changed -= OnTicked;

    void OnTicked(object? sender, bool isTicked) => IsChosen = isTicked;

    void IFocusable.Activate() => OnInteract();

    void IFocusable.FocusChanged(bool isFocused)
    {
        OnHoverHighlight(isFocused);
        Highlighted.RaiseEvent(this, new(isFocused));
    }

    /// <summary>
    /// What is written on an object, or the word that it shows. Other pictures are known by the object's name, which the application's
    /// texts may have in Spanish, but not answers, nor what says itself: their names may tell where they belong.
    /// </summary>
    internal static string TextOn(SceneObject target, Language language)
    {
        if (WrittenOn(target) is { Length: > 0 } text)
            return text is [var sign] && _signs.TryGetValue(sign, out var name) ? ShellTexts.Show(name, language) : text;
        if (target.GetBelow<WordPicture>() is { Word.Length: > 0, IsGuessed: false } shown) return shown.Word;
        var isAnswer = target.Get<CorrectAnswer>() is { AdvanceActivity: false };
        return isAnswer || target.Get<PlayAudioOnClick>() != null ? "" : ShellTexts.Show(target.Name, language);
    }

    /// <summary>The names of signs: no voice says one that stands alone.</summary>
    static readonly Dictionary<char, string> _signs = new()
    {
        [','] = "comma", ['.'] = "period", ['?'] = "question mark", ['!'] = "exclamation mark", ['¿'] = "opening question mark",
        ['¡'] = "opening exclamation mark",
    };

    /// <summary>
    /// What is written on an object. A word that stands there by itself, such as the head of a card, doesn't run on into what follows.
    /// </summary>
    internal static string WrittenOn(SceneObject target) => target.GetAllBelow<Label>().Where(label => label.IsOn)
        .Select(label => (Text: TextOf(label, target), IsAlone: label.Object.Get<WordPicture>() != null))
        .Where(written => written.Text != "").DistinctBy(written => written.Text) // the name of an empty field stands there twice
        .Aggregate((Text: "", Between: ""), static (all, written) =>
            (all.Text + all.Between + written.Text, written.IsAlone ? ", " : " ")).Text;

    /// <summary>What is written there; of a password only how long it is.</summary>
    static string TextOf(Label label, SceneObject around) =>
        around.Get<TextField>() is { IsPassword: true, Text: { Length: > 0 and var length } } field && ReferenceEquals(field.Label, label)
            ? ShellTexts.With($"{length} dots").In(ScreenReader.LanguageOf(around)) : label.Layout.Text.Trim();
}
