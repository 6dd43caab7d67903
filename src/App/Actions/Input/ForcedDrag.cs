using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>
/// Drags what lies at the start of a path along it, and everything reacts as if the student did. Meanwhile the auto-player rests. If
/// the state is left before the end, the thing goes back.
/// </summary>
public abstract class ForcedDrag : MachineAction
{
    /// <summary>Points in the world.</summary>
    public Var<Vector2>[] Path = [];
    public Var<float> Time = 1;

    Clickable? _held;
    PointerEvent _pointer = null!;
    bool _wasPlaying, _isUnderWay;

    /// <summary>The way to go.</summary>
    protected MotionPath Way { get; private set; } = null!;

    /// <summary>Presses what can be clicked at the start. Without anything there, that was all.</summary>
    protected bool Take()
    {
        _wasPlaying = AutomationManager.Instance.Live is { IsOn: true };
        _isUnderWay = true;
        AutomationManager.Instance.Live?.IsOn = false;
        Way = new([.. Path.Select(point => new Vector3(point.Value, 0))]);
        _pointer = PointerAt(0);
        _held = PointerInput.HitsAt(_pointer.Position).Select(hit => hit.Object?.Get<Clickable>()).FirstOrDefault(found => found != null);
        if (_held == null)
        {
            End();
            return false;
        }
        _held.OnPointerDown(_pointer);
        _held.OnBeginDrag(_pointer, force: true);
        return true;
    }

    /// <summary>Moves on to a part of the way.</summary>
    protected void MoveTo(float part) => Move(PointerAt(part));

    protected void Hold() => Move(_pointer);

    /// <summary>Lets go where the pointer was last.</summary>
    protected void LetGo()
    {
        LetGo(_pointer);
        End();
    }

    /// <summary>The thing is there at once, and let go.</summary>
    protected void Jump()
    {
        if (_held.Live is { } held) held.Object.Position = Way.End with { Z = held.Object.Position.Z };
        _pointer = PointerAt(1);
        LetGo();
    }

    protected override void Exit()
    {
        if (!_isUnderWay) return;
        _pointer.IsLost = true;
        LetGo(_pointer);
        RestorePlayer();
    }

    PointerEvent PointerAt(float part) => SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(Way.At(part)));

    void Move(PointerEvent pointer)
    {
        _pointer = pointer;
        _held.Live?.OnDrag(pointer, force: true);
    }

    void LetGo(PointerEvent pointer)
    {
        _held.Live?.OnPointerUp(pointer);
        _held.Live?.OnEndDrag(pointer, force: true);
        _held = null;
    }

    void End()
    {
        RestorePlayer();
        Finish();
    }

    void RestorePlayer()
    {
        _isUnderWay = false;
        AutomationManager.Instance.Live?.IsOn = _wasPlaying;
    }
}

/// <summary>Drags in steps of a frame: some ten for each second of its time. Without any time, at once.</summary>
public class ForceDrag : ForcedDrag
{
    const float FarWay = 5, Pause = 0.05f;

    protected override void Enter()
    {
        if (!Take()) return;
        if (Time.Value > 0) Start(Drag());
        else
        {
            Hold();
            Jump();
        }
    }

    IEnumerator<Wait> Drag()
    {
        var step = (Way.Length > FarWay ? 0.2f : 0.1f) / Time.Value;
        yield return Wait.Seconds(Pause);
        if (!IsActive) yield break;
        Hold();
        yield return Wait.Frame;
        for (var part = step; part <= 1 && IsActive; part += step)
        {
            MoveTo(part);
            yield return Wait.Frame;
        }
        if (IsActive) LetGo();
    }
}

/// <summary>Drags evenly, for as long as it is told to.</summary>
public class ForceDragUsingUpdate : ForcedDrag
{
    const float MINIMUM_DRAG_TIME = 0.25f;

    /// <summary>At the end, until all that it was brought to has noticed it.</summary>
    const int FramesAtEnd = 3;

    double _begun;
    int _framesAtEnd;

    protected override void Enter()
    {
        if (Time.Value < MINIMUM_DRAG_TIME)
        {
            Log.Warning($"Drag times of less than {MINIMUM_DRAG_TIME} seconds can have unpredictable effects and race conditions. Cannot force drag.");
            Finish();
        }
        else if (Take()) (_begun, _framesAtEnd) = (Clock.Now, 0);
    }

    protected override void Update()
    {
        var part = (float)(Clock.Now - _begun) / Time.Value;
        MoveTo(part);
        if (part >= 1 && ++_framesAtEnd > FramesAtEnd) LetGo();
    }
}
