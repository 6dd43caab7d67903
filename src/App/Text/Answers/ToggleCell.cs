using NV.Input;

namespace NV.Engine;

/// <summary>An answer that is switched on and off.</summary>
public abstract class ToggleCell : Component
{
    /// <summary>The button that is selected while the answer is on.</summary>
    internal NVButton _toggle = null!;

    /// <summary>What is seen while it is on.</summary>
    internal SceneObject? _tick;

    /// <summary>Whether it was handed in, and right.</summary>
    internal bool _correct;

    public bool On
    {
        get => _correct || _toggle.ButtonState == NVButtonState.Selected;
        set
        {
            if (value) _toggle.SelectedState();
            else _toggle.NormalState();
        }
    }

    public Clickable Clickable => _toggle.Get<Clickable>()!;

    protected abstract (SceneObject? Right, SceneObject? Wrong) Marks { get; }

    /// <summary>Marks it as right or wrong; a wrong one goes off.</summary>
    public void SetAnswers(bool correct)
    {
        ShowMarks(correct, !correct);
        _toggle.NormalState();
    }

    /// <summary>Forgets that it was marked, and switches it off.</summary>
    internal void Clear()
    {
        ShowMarks(false, false);
        _toggle.NormalState();
    }

    /// <summary>Lets the student use it. Its look stays.</summary>
    internal void Open(bool isOpen)
    {
        Clickable.IsOn = isOpen;
        _toggle.Get<PressButton>()?.IsInteractable = isOpen;
    }

    protected override void Created()
    {
        if (_toggle.Get<Clickable>() == null) Log.Warning($"{Object.Name} is lacking a ClickableComponent!");
        _toggle.OnVisualStateChange += OnStateChange;
    }

    void OnStateChange(object? sender, ColorArgs e)
    {
        var isOn = _toggle.ButtonState == NVButtonState.Selected;
        _tick.Live?.IsActive = isOn;
        _toggle.Get<ScreenReaderElement>()?.IsChosen = isOn;
    }

    void ShowMarks(bool isRight, bool isWrong)
    {
        _correct = isRight;
        var (right, wrong) = Marks;
        right.Live?.IsActive = isRight;
        wrong.Live?.IsActive = isWrong;
    }
}
