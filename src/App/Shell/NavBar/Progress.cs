namespace NV.Managers;

/// <summary>Shows one step of an activity on the bar: a coin to be earned, with a rim that tells how the step went.</summary>
public class Progress : Component
{
    const float FlightTime = 0.6f;

    internal SceneObject _outline;
    internal Visual _fillRenderer;

    /// <summary>The coin itself, once the step has earned one.</summary>
    internal SceneObject _coin;
    internal Color _gray = new(0.898f, 0.898f, 0.898f), _red = new(0.8941f, 0.4039f, 0.4431f), _green = new(0.6745f, 0.8353f, 0.4627f),
        _yellow = new(1, 0.8784f, 0.4f);

    internal AudioClip? _landingSound;

    public ProgressState State { get; private set; }

    public void Show()
    {
        Object.IsActive = true;
        Deselect();
    }

    public void Hide()
    {
        Object.IsActive = false;
        Deselect();
    }

    public void Select() => _outline.IsActive = true;
    public void Deselect() => _outline.IsActive = false;

    public void Reset()
    {
        Hide();
        ChangeState(ProgressState.Incomplete);
    }

    public void ChangeState(ProgressState state)
    {
        State = state;
        Tweens.Stop(_coin);
        _coin.LocalPosition = default;
        ShowState();
    }

    /// <summary>Lets the coin, if the step has earned one, come from another place of the bar's world.</summary>
    public void ComeFrom(Vector3 place)
    {
        if (!_coin.IsActive) return;
        _coin.Position = _coin.Position with { X = place.X, Y = place.Y };
        Tween.MoveLocal(_coin, default, FlightTime).Ease(Ease.InOutQuad).Then(Land);
    }

    protected override void SwitchedOn() => ShowState();

    void Land()
    {
        if (_landingSound != null) AudioManager.Instance.Live?.PlayAudioOnChannel(_landingSound, AudioChannel.MultiSound);
    }

    void ShowState()
    {
        _coin.IsActive = State is ProgressState.Correct or ProgressState.Almost;
        _fillRenderer.Color = State switch
        {
            ProgressState.Incomplete => _gray,
            ProgressState.Correct => _green,
            ProgressState.Almost => _yellow,
            ProgressState.Incorrect => _red,
            _ => _fillRenderer.Color,
        };
    }
}
