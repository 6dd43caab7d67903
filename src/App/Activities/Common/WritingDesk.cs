using NVEAutomation;

namespace NV.Activities;

/// <summary>The checklist can be ticked once there is an answer, and the answer be sent once all is ticked.</summary>
public class WritingDesk : Component, IAutomatable
{
    /// <summary>Letters.</summary>
    internal const int ShortestAnswer = 5;

    internal List<Toggle> _checklist = [];
    internal TextField _response = null!;

    /// <summary>Has the response on it.</summary>
    internal SceneObject _sheet = null!;

    /// <summary>
    /// How far it gets out of the way of the drawn keyboard, and how much lower the response is meanwhile: the question stays in sight.
    /// </summary>
    internal float _rise, _loss;

    /// <summary>Time may run out before there is an answer.</summary>
    internal bool _hasEnd;

    bool _isRaised;

    public string Response => _response.Text.Trim();

    /// <summary>What the coin depends on: none, or as many as are possible.</summary>
    public int Misses => IsAnswer ? 0 : 2;

    bool IsAnswer => Response.Length >= ShortestAnswer;

    /// <summary>The student writes from now on.</summary>
    public void Open()
    {
        Look();
        Focus.Set(_response.Object, isShown: false);
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    /// <summary>What is written is handed in, and stays as it is.</summary>
    public void Close()
    {
        _response.IsInteractable = false;
        foreach (var toggle in _checklist) toggle.IsInteractable = false;
    }

    /// <summary>Takes a new sheet.</summary>
    public void Clear()
    {
        _response.Text = "";
        foreach (var toggle in _checklist) toggle.IsInteractable = toggle.IsChecked = false;
    }

    public void Automate(bool useCorrect)
    {
        var writes = useCorrect || !_hasEnd;
        _response.Text = writes ? "I read it twice, and this is what I think." : "?";
        foreach (var toggle in _checklist) toggle.IsChecked = writes;
    }

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        yield return new(_response.Object, Text: "I read it twice, and this is what I think.");
        foreach (var toggle in _checklist)
            if (!toggle.IsChecked) yield return new(toggle.Object);
    }

    protected override void Update()
    {
        const float Time = 0.5f;
        var isTyping = NavBarManager.Instance.Live?.KeyboardManager.KeyboardOpen == true;
        if (isTyping == _isRaised) return;
        _isRaised = isTyping;
        Tween.MoveLocal(_sheet, Axis.Y, isTyping ? _rise : 0, Time).Ease(Ease.OutSine);
        _response.Object.Rectangle!.Size += new Vector2(0, isTyping ? -_loss : _loss);
        _response.ShowText(); // scrolled for its new height
    }

    protected override void SwitchedOn()
    {
        _response.Changed += OnWritten;
        foreach (var toggle in _checklist) toggle.Changed += OnTicked;
    }

    protected override void SwitchedOff()
    {
        _response.Changed -= OnWritten;
        foreach (var toggle in _checklist) toggle.Changed -= OnTicked;
    }

    void OnWritten(object? sender, string text) => Look();

    void OnTicked(object? sender, bool isChecked)
    {
        TimerManager.Instance.Live?.RestartTimeoutTimer(false); // whoever ticks is there
        Look();
    }

    void Look()
    {
        if (IsAnswer)
            foreach (var toggle in _checklist) toggle.IsInteractable = true;
        if (NavBarManager.Instance.Live?.NavbarNextButton is not { } next) return;
        next.Enabled = IsAnswer && _checklist.TrueForAll(toggle => toggle.IsChecked);
        if (next.Enabled) next.Offer();
    }
}
