using NV.Input;
using NVEAutomation;

namespace NV.Activities.LluviaDePalabras;

/// <summary>A drop with a word: it falls until it is tapped, or bursts on the ground.</summary>
public class FallingWord : Component
{
    /// <summary>How far a word falls, in units.</summary>
    const float Way = 2.17f;

    internal WordRain _rain = null!;

    ChoiceCard _card = null!;
    float _gone;

    /// <summary>Whether the word can be read and tapped.</summary>
    public bool IsFalling { get; private set; }

    public string Word => _card.Word;

    /// <summary>Lets the word go in a splash.</summary>
    public IEnumerator<Wait> Burst(bool isRight = false)
    {
        const float Splash = 0.7f;
        Stop();
        if (isRight)
        {
            _card.ShowRight();
            yield return _card.Start(_card.Say());
        }
        else _card._game!.Play("right");
        yield return Wait.Seconds(Splash);
        Object.IsActive = false;
    }

    /// <summary>Shows that the word was wrong, leaps to a place, and bursts.</summary>
    public IEnumerator<Wait> FlyTo(Vector3 place)
    {
        const float Shown = 0.7f, Rise = 0.25f, Fall = 0.35f, Height = 0.5f;
        Stop();
        _card.ShowWrong();
        yield return Wait.Seconds(Shown);
        _card._wrong.IsActive = false;
        Tween.Move(Object, Axis.X, place.X, Rise + Fall);
        Tween.Move(Object, Axis.Y, Math.Max(place.Y, Object.Position.Y) + Height, Rise).Ease(Ease.OutQuad);
        yield return Wait.Seconds(Rise);
        Tween.Move(Object, Axis.Y, place.Y, Fall).Ease(Ease.InQuad);
        yield return Wait.Seconds(Fall);
        yield return Start(Burst());
    }

    protected override void Created() => _card = Get<ChoiceCard>()!;

    protected override void SwitchedOn()
    {
        _gone = 0;
        Start(Appear());
    }

    protected override void Update()
    {
        if (!IsFalling || LluviaDePalabras.IsHeld) return;
        var step = _rain.Speed * Clock.Delta;
        Object.Position -= new Vector3(0, step, 0);
        _gone += step;
        if (_gone >= Way) Start(Burst());
    }

    protected override void SwitchedOff() => Stop();

    IEnumerator<Wait> Appear()
    {
        yield return _card.Start(_card.Prepare(_rain.Next(), 1, ""));
        _rain.Mark(this);
        IsFalling = true;
        Tween.Scale(Object, 1, 0.3f);
        AutomationManager.Instance.Live?.Track(Get<Clickable>()!);
    }

    void Stop()
    {
        IsFalling = _card.IsOpen = false;
        AutomationManager.Instance.Live?.Remove(Get<Clickable>()!);
    }
}
