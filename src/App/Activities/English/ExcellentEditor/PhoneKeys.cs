using NV.Input;

namespace NV.Activities.ExcellentEditor;

/// <summary>
/// A field and small keys that slide up in a telephone. A key that is tapped types its letter, and each letter that is typed on a real
/// keyboard presses its key.
/// </summary>
public class PhoneKeys : Component
{
    const float SlideTime = 0.3f, PressTime = 0.18f;

    /// <summary>The keys, named after their letters; each has a part "Down".</summary>
    internal SceneObject[] _keys = [];
    internal TypedWord _word = null!;

    /// <summary>How far down the keys wait.</summary>
    internal float _height;

    Vector3 _up;
    bool _isUp, _isExpected;

    /// <summary>Lets letters count from now on, though the keys are still to come: whoever has found a mistake types at once.</summary>
    public void Expect()
    {
        _isExpected = true;
        _word.Expect();
    }

    public void SlideUp()
    {
        if (!_isUp) Slide(_up);
        _isUp = _isExpected = true;
    }

    public void SlideDown()
    {
        if (_isUp) Slide(Down);
        _isUp = _isExpected = false;
    }

    Vector3 Down => _up - new Vector3(0, _height, 0);

    protected override void Created()
    {
        _up = Object.LocalPosition;
        Object.LocalPosition = Down;
        foreach (var key in _keys)
        {
            var button = key.Get<PressButton>()!;
            button._countsEachTap = true;
            button.Clicked += (_, _) => KeyboardInputManager.Instance?.SendKeyPressedEvent(key.Name);
        }
        Allow(false);
    }

    protected override void SwitchedOn() => KeyboardInputManager.Instance?.OnKeyPressedEvent += Press;
    protected override void SwitchedOff() => KeyboardInputManager.Instance?.OnKeyPressedEvent -= Press;

    /// <summary>Keeps what is typed while the next word comes onto the screen: nobody else hears of a key then.</summary>
    protected override void Update()
    {
        if (_isExpected && Keys.AnyWentDown && Clickable.AnswersNobody && !Clickable.InputDisabled) _word.Keep(Keys.Typed);
    }

    void Slide(Vector3 place)
    {
        Tween.MoveLocal(Object, Axis.Y, place.Y, SlideTime);
        Allow(place == _up);
    }

    void Allow(bool isOn)
    {
        Object.GetOrAdd<ScreenReaderGroup>().IsOn = isOn;
        foreach (var key in _keys) key.Get<PressButton>()!.IsInteractable = isOn;
    }

    void Press(object? sender, KeyPressedEventArgs typed)
    {
        if (_isExpected && typed.InputString == "Backspace") _word.Delete();
        var key = Array.Find(_keys, key => key.Name.Equals(typed.InputString, StringComparison.OrdinalIgnoreCase));
        if (!_isExpected || key == null) return;
        _word.Keep(key.Name);
        Start(ShowDown(key));
    }

    static IEnumerator<Wait> ShowDown(SceneObject key)
    {
        var down = key.FindBelow("Down")!;
        down.IsActive = true;
        yield return Wait.Seconds(PressTime);
        down.IsActive = false;
    }
}
