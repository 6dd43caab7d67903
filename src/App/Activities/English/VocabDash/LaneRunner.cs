using NV.Input;

namespace NV.Activities;

/// <summary>
/// Lets the child steer the runner, by touch or with the arrows: to the lane at its left or right, and up over what lies in its way.
/// </summary>
public class LaneRunner : Component
{
    internal const float ChangeTime = 0.2f, JumpTime = 0.75f, JumpHeight = 0.8f;

    /// <summary>How many pixels beside the runner a touch still lets it jump, on a screen of 1280 × 720.</summary>
    const float Near = 86;

    /// <summary>The lanes from left to right; the run begins in the middle.</summary>
    internal SceneObject[] _lanes = [];

    /// <summary>Leaves the ground, while the runner's own place stays there.</summary>
    internal SceneObject _body = null!;

    /// <summary>The area that takes touches, and covers the screen.</summary>
    internal Clickable _touched = null!;
    internal AudioClip? _jumpSound;

    int _lane = 1;
    Sequence? _jump;

    public void GoToMiddle() => GoTo(1);

    public void Jump()
    {
        if (_jump is { IsDone: false }) return;
        AudioManager.Instance.Live?.PlayAudioOnChannel(_jumpSound, AudioChannel.MultiSound, 0.5f);
        _jump =
        [
            Tween.MoveLocal(_body, Axis.Y, JumpHeight, JumpTime / 2).Ease(Ease.OutQuad),
            Tween.MoveLocal(_body, Axis.Y, 0, JumpTime / 2).Ease(Ease.InQuad),
        ];
    }

    protected override void SwitchedOn() => _touched.PointerDown += OnPointerDown;
    protected override void SwitchedOff() => _touched.Live?.PointerDown -= OnPointerDown;

    protected override void Update()
    {
        if (Clock.Scale == 0) return;
        if (Keys.WentDown(Key.LeftArrow)) GoTo(_lane - 1);
        if (Keys.WentDown(Key.RightArrow)) GoTo(_lane + 1);
        if (Keys.WentDown(Key.UpArrow) || Keys.WentDown(Key.Space)) Jump();
    }

    void OnPointerDown(object? sender, PointerEventArgs args)
    {
        if (args.EventData is not { } pointer) return;
        var way = pointer.Position.X - Display.PlaceOf(Object).X;
        if (MathF.Abs(way) < Near * Screen.Scale) Jump();
        else GoTo(_lane + MathF.Sign(way));
    }

    void GoTo(int lane)
    {
        _lane = Math.Clamp(lane, 0, _lanes.Length - 1);
        Tween.Move(Object, Axis.X, _lanes[_lane].Position.X, ChangeTime);
    }
}
