using NVEAutomation;

namespace NV.Activities.ApplicationStation;

/// <summary>The checklist can be ticked once there is an answer, and the answer be sent once all is ticked.</summary>
public class WritingDesk : Component, IAutomatable
{
    internal ApplicationStation _script = null!;
    internal TextField _response = null!;

    /// <summary>Has the response on it.</summary>
    internal SceneObject _sheet = null!;

    /// <summary>
    /// How far it gets out of the way of the drawn keyboard, and how much lower the response is meanwhile: the question stays in sight.
    /// </summary>
    internal float _rise, _loss;

    bool _isRaised;

    public string Response => _response.Text.Trim();

    /// <summary>What the coin depends on: none, or as many as are possible.</summary>
    public int Misses => _script.IsValidResponse(Response) ? 0 : 2;

    /// <summary>The student writes from now on.</summary>
    public void Open()
    {
        Look();
        Focus.Set(_response.Object, isShown: false);
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    public void Automate(bool useCorrect)
    {
        _response.Text = useCorrect ? "I read it twice, and this is what I think." : "?";
        foreach (var toggle in _script._checklistToggles) toggle.IsChecked = useCorrect;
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
        foreach (var toggle in _script._checklistToggles) toggle.Changed += OnTicked;
    }

    protected override void SwitchedOff()
    {
        _response.Changed -= OnWritten;
        foreach (var toggle in _script._checklistToggles) toggle.Changed -= OnTicked;
    }

    void OnWritten(object? sender, string text) => Look();

    void OnTicked(object? sender, bool isChecked)
    {
        TimerManager.Instance.Live?.RestartTimeoutTimer(false); // whoever ticks is there
        Look();
    }

    void Look()
    {
        var isAnswer = _script.IsValidResponse(_response.Text);
        if (isAnswer) _script.SetChecklistEnabled();
        NavBarManager.Instance.Live?.NavbarNextButton.Enabled = isAnswer && _script.IsChecklistComplete();
    }
}
