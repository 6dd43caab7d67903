using NV.Input;

namespace NV.Activities;

/// <summary>Clues that come to light one after the other: when an answer was wrong, when the child waits for long or taps one.</summary>
public class Helps : Component
{
    /// <summary>Until the next one comes by itself, and until a thing that is lit can be read.</summary>
    const float Patience = 12, Moment = 0.35f;

    internal WordPicture[] _clues = [];

    /// <summary>How many are lit from the start.</summary>
    internal int _atFirst;

    int _lit;
    float _waited;
    bool _isOpen, _isRead;
    Routine? _reading;

    /// <summary>A new question has come, and its clues are on their things.</summary>
    public void Begin()
    {
        _isOpen = _isRead = false;
        foreach (var clue in _clues)
        {
            clue.Get<Animator>()!.Play("waits");
            clue.Hide();
        }
        for (_lit = 0; _lit < Math.Min(_atFirst, _clues.Length); _lit++) Start(Light(_clues[_lit]));
    }

    /// <summary>From now on the child may wait too long. What is lit already is read after the question.</summary>
    public void Open()
    {
        if (!_isRead) _reading = Start(Read(_clues[.._atFirst]));
        (_isOpen, _isRead, _waited) = (true, true, 0);
        AudioManager.Instance?.AddToInstruction(_clues[.._lit].SelectMany(clue => clue.Clips));
    }

    /// <summary>The question has been answered. What wasn't read by then is read when it is asked again.</summary>
    public void Close()
    {
        _isOpen = false;
        if (_reading is not { IsDone: false }) return;
        _reading.Stop();
        _isRead = false;
    }

    /// <summary>Lights the next clue, if there is one, and reads it.</summary>
    public IEnumerator<Wait> Next()
    {
        _waited = 0;
        if (_lit >= _clues.Length) yield break;
        var clue = _clues[_lit++];
        yield return Start(Light(clue));
        yield return Start(Read(clue));
    }

    /// <summary>What is known is clear: nobody has to read it any more.</summary>
    public void LightAll()
    {
        while (_lit < _clues.Length) Start(Light(_clues[_lit++]));
    }

    protected override void SwitchedOn()
    {
        foreach (var clue in _clues) clue.Get<Clickable>()!.PointerClick += OnClick;
    }

    protected override void SwitchedOff()
    {
        foreach (var clue in _clues) clue.Get<Clickable>()!.PointerClick -= OnClick;
    }

    protected override void Update()
    {
        if (!_isOpen || AudioManager.Instance is { AudioPlaying: true }) return;
        _waited += Clock.Delta;
        if (_waited >= Patience) Start(Next());
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        if (!_isOpen) return;
        var clue = ((Component)sender!).Get<WordPicture>()!;
        Start(Array.IndexOf(_clues, clue) < _lit ? clue.Say() : Next());
    }

    static IEnumerator<Wait> Light(WordPicture clue)
    {
        clue.Get<Animator>()!.Play("right");
        yield return Wait.Seconds(Moment);
        clue.Reveal();
    }

    static IEnumerator<Wait> Read(params WordPicture[] clues)
    {
        do yield return Wait.Frame;
        while (AudioManager.Instance is { AudioPlaying: true });
        foreach (var clue in clues) yield return clue.Start(clue.Say());
    }
}
