using NV.Input;

namespace NV.Activities;

/// <summary>Clues that come to light one after the other: when an answer was wrong, when the child waits for long or taps one.</summary>
public class Helps : Component
{
    /// <summary>How many seconds there are until the next clue comes by itself, and until a new clue can be read.</summary>
    const float Patience = 12, Moment = 0.35f;

    internal WordPicture[] _clues = [];

    /// <summary>How many clues are lit from the start.</summary>
    internal int _atFirst;

    /// <summary>The clues that have a text in the present question.</summary>
    WordPicture[] _given = [];
    int _lit;
    float _waited;
    bool _isOpen, _isRead;

    /// <summary>The clue that may still be coming to light: the next one ends it.</summary>
    Routine? _telling;

    /// <summary>Hides the clues again, as a new question has come.</summary>
    public void Begin()
    {
        (_isOpen, _isRead, _given, _lit) = (false, false, [], 0);
        foreach (var clue in _clues)
        {
            clue.Get<Animator>()!.Play("waits");
            clue.Hide();
        }
    }

    /// <summary>Begins to wait for the child. Clues that are lit from the start are read after the question.</summary>
    public void Open()
    {
        if (_given.Length == 0) Give();
        if (!_isRead) Tell(ReadFirst());
        (_isOpen, _waited) = (true, 0);
        AudioManager.Instance?.AddToInstruction(_given[.._lit].SelectMany(clue => clue.Clips));
    }

    /// <summary>
    /// Lights no more clues, as the question has been answered. Those that haven't been read yet are read when it is asked again.
    /// </summary>
    public void Close()
    {
        _isOpen = false;
        _telling?.Stop();
    }

    /// <summary>Lights the next clue, if there is one, and reads it.</summary>
    public IEnumerator<Wait> Next()
    {
        _waited = 0;
        if (_lit >= _given.Length) yield break;
        var clue = _given[_lit++];
        yield return Start(Light(clue));
        foreach (var wait in Read(clue)) yield return wait;
    }

    /// <summary>Lights all clues without reading them: the answer is known.</summary>
    public void LightAll()
    {
        while (_lit < _given.Length) Start(Light(_given[_lit++]));
    }

    /// <summary>Shows the clues of the question, and hides those without a text.</summary>
    void Give()
    {
        _given = [.. _clues.Where(clue => !clue.IsEmpty)];
        foreach (var clue in _clues.Except(_given)) clue.Object.IsActive = false;
        while (_lit < Math.Min(_atFirst, _given.Length)) Start(Light(_given[_lit++]));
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
        if (_telling is { IsDone: false }) _waited = 0; // films speak, too
        if (!_isOpen || AudioManager.Instance is { AudioPlaying: true }) return;
        _waited += Clock.Delta;
        if (_waited >= Patience) Tell(Next());
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        if (!_isOpen) return;
        var clue = ((Component)sender!).Get<WordPicture>()!;
        Tell(Array.IndexOf(_given, clue) < _lit ? clue.Say() : Next());
    }

    void Tell(IEnumerator<Wait> steps)
    {
        _telling?.Stop();
        _telling = Start(steps);
    }

    IEnumerator<Wait> ReadFirst()
    {
        foreach (var wait in Read(_given[..Math.Min(_atFirst, _given.Length)])) yield return wait;
        _isRead = true;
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
        foreach (var clue in clues)
            foreach (var wait in clue.Say()) yield return wait;
    }
}
