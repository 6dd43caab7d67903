namespace NV.Managers;

/// <summary>Says what the keys have come to, and frames what has no frame of its own.</summary>
public class ScreenReaderFocus : Component
{
    /// <summary>The frame around what is read, on a canvas that fills the screen.</summary>
    internal Rectangle _frame;

    TextField? _field;
    Slider? _slider;
    string _written = "";

    protected override void Started() => Focus.Changed += OnFocusChanged;

    protected override void LateUpdate()
    {
        var current = ScreenReader.IsActive && Focus.IsShown ? Focus.Current : null;
        _frame.Object.IsActive = current != null && current.Get<Control>() == null
            && current.Get<ScreenReaderElement>()?.HasOwnFrame != true;
        if (!_frame.Object.IsActive) return;
        var (place, parent) = (Focus.PlaceOf(current!), _frame.Object.Parent!);
        var view = Canvas.ViewOf(parent);
        Vector2 low = view.PointOn(parent, new(place.Left, place.Bottom)), high = view.PointOn(parent, new(place.Right, place.Top));
        _frame.Size = high - low;
        _frame.Object.LocalPosition = new((low + high) / 2, _frame.Object.LocalPosition.Z);
    }

    protected override void Destroyed()
    {
        Focus.Changed -= OnFocusChanged;
        Follow(null, null);
    }

    void OnFocusChanged()
    {
        Follow(Focus.TextField, Focus.Current?.Get<Slider>());
        ScreenReader.Read(Focus.Current);
    }

    void Follow(TextField? field, Slider? slider)
    {
        _slider.Live?.Changed -= OnMoved;
        (_slider = slider)?.Changed += OnMoved;
        _field.Live?.Changed -= OnWritten;
        (_field, _written) = (field, field?.Text ?? "");
        field?.Changed += OnWritten;
    }

    /// <summary>Tells the value of a slider that keys have moved; where an example is heard, that tells more.</summary>
    void OnMoved(object? sender, float value)
    {
        if (Focus.Pressed is not null && _slider!.Get<SliderHelper>() == null && _slider.Get<ScreenReaderElement>() is { } read)
            ScreenReader.Tell(read.Value);
    }

    /// <summary>Says each letter to whoever writes, also one that is taken away; in a password only that there was one.</summary>
    void OnWritten(object? sender, string text)
    {
        var last = _written;
        _written = text;
        if (!ScreenReader.IsActive || Focus.Pressed is null) return; // somebody else has filled it in
        var language = ScreenReader.LanguageOf(_field!.Object);
        int start = 0, end = 0, shorter = Math.Min(last.Length, text.Length);
        while (start < shorter && last[start] == text[start]) start++;
        while (end < shorter - start && last[^(end + 1)] == text[^(end + 1)]) end++;
        string added = text[start..^end], gone = last[start..^end], changed = added == "" ? gone : added;
        var said = _field.IsPassword ? ShellTexts.Show("dot", language) : changed == " " ? ShellTexts.Show("space", language) : changed;
        ScreenReader.Say(added == "" ? $"{said}, {ShellTexts.Show("deleted", language)}" : said, language, _field.Object);
    }
}
