using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>
/// Drags what lies at the start of a path along it, and everything reacts as if the student did. Meanwhile the auto-player rests. If
/// the state is left before the end, the thing goes back.
/// </summary>
public abstract class ForcedDrag : MachineAction
{
    /// <summary>The points of the way, in the world.</summary>
    public Var<Vector2>[] Path = [];
    public Var<float> Time = 1;

    Clickable? _held;
    PointerEvent _pointer = null!;
    bool _wasPlaying, _isUnderWay;

    /// <summary>The way that the object goes.</summary>
    protected MotionPath Way { get; private set; } = null!;

    /// <summary>Presses what can be clicked at the start. Without anything there, that was all.</summary>
    protected bool Take()
    {
        if (Path.Length == 0)
        {
            Log.Warning($"{GetType().Name} has no path in {Machine!.Describe()}.");
            Finish();
            return false;
        }
        Way = new([.. Path.Select(point => new Vector3(point.Value, 0))]);
        _pointer = PointerAt(0);
        _held = PointerInput.HitsAt(_pointer.Position).Select(hit => hit.Object?.Get<Clickable>()).FirstOrDefault(found => found != null);
        if (_held == null)
        {
            Finish();
            return false;
        }
        (_isUnderWay, _wasPlaying) = (true, AutomationManager.Instance.Live is { IsOn: true });
        AutomationManager.Instance.Live?.IsOn = false;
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
        Release();
        Finish();
    }

    /// <summary>Brings the thing to the end of the way at once, and lets go.</summary>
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
        Release();
    }

    PointerEvent PointerAt(float part) => SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(Way.At(part)));

    void Move(PointerEvent pointer)
    {
        _pointer = pointer;
        _held.Live?.OnDrag(pointer, force: true);
    }

    /// <summary>Lets go. All is over before anybody hears of it: the drop may lead to the next forced drag.</summary>
    void Release()
    {
        var (held, pointer) = (_held.Live, _pointer);
        _isUnderWay = false;
        AutomationManager.Instance.Live?.IsOn = _wasPlaying;
        held?.OnPointerUp(pointer);
        held?.OnEndDrag(pointer, force: true);
    }
}

/// <summary>Drags in steps of a frame: some ten for each second of its time. Without any time, at once.</summary>
public class ForceDrag : ForcedDrag
{
    const float FarWay = 5, Pause = 0.05f;

    Routine? _drag;

    protected override void Enter()
    {
        if (!Take()) return;
        if (Time.Value > 0) _drag = Start(Drag());
        else
        {
            Hold();
            Jump();
        }
    }

    protected override void Exit()
    {
        _drag?.Stop();
        base.Exit();
    }

    IEnumerator<Wait> Drag()
    {
        var step = (Way.Length > FarWay ? 0.2f : 0.1f) / Time.Value;
        yield return Wait.Seconds(Pause);
        Hold();
        yield return Wait.Frame;
        for (var part = step; part <= 1; part += step)
        {
            MoveTo(part);
            yield return Wait.Frame;
        }
        LetGo();
    }
}

/// <summary>Drags evenly, for as long as it is told to.</summary>
public class ForceDragUsingUpdate : ForcedDrag
{
    const float MINIMUM_DRAG_TIME = 0.25f;

    /// <summary>How many frames it stays at the end, until all that it was brought to has noticed it.</summary>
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
