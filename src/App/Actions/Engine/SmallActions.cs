using NV.Input;

namespace NV.Actions.Engine;

/// <summary>Shakes a camera, more or less strongly in the course of time.</summary>
public class CameraShake : MachineAction
{
    public Camera? CameraToShake;

    /// <summary>How many units it goes to each side.</summary>
    public Var<float> Amplitude = 1;

    /// <summary>How many swings it makes in a second.</summary>
    public Var<float> Vibrato = 5;
    public Var<float> Duration = 2;

    /// <summary>How strongly, by the part of the time that has passed: points in order, with straight lines between them.</summary>
    public Var<Vector2[]> IntensityCurve = new Vector2[] { new(0, 1), new(1, 1) };

    SceneObject? _shaken;
    Vector3 _origin;
    float _elapsed;

    protected override void Enter()
    {
        if (CameraToShake.Live is not { } camera)
        {
            Finish();
            return;
        }
        _origin = camera.Object.Position;
        _shaken = new SceneObject("CameraShakeParent") { LocalPosition = _origin };
        if (camera.Object.Parent is { } parent) parent.Add(_shaken);
        else camera.Object.Scene!.Add(_shaken);
        _shaken.Position = _origin;
        camera.Object.MoveTo(_shaken);
        _elapsed = 0;
    }

    protected override void Update()
    {
        if (_elapsed > Duration.Value || _shaken.Live is not { } shaken)
        {
            Exit();
            Finish();
            return;
        }
        var time = (float)Clock.Now * Vibrato.Value;
        var strength = StrengthAt(_elapsed / Duration.Value) * Amplitude.Value;
        shaken.Position = _origin + new Vector3(Sway(time, 1), Sway(time, 2), 0) * strength;
        _elapsed += Clock.Delta;
    }

    /// <summary>Whether the time is over or the state is left, the camera is put back.</summary>
    protected override void Exit()
    {
        if (_shaken.Live is not { } shaken) return;
        shaken.Position = _origin;
        if (CameraToShake.Live is { } camera) camera.Object.MoveTo(shaken.Parent);
        shaken.Destroy();
    }

    float StrengthAt(float part)
    {
        var points = IntensityCurve.Value;
        var next = Array.FindIndex(points, point => point.X > part);
        if (next <= 0) return points.Length == 0 ? 1 : next < 0 ? points[^1].Y : points[0].Y;
        var (from, to) = (points[next - 1], points[next]);
        return float.Lerp(from.Y, to.Y, (part - from.X) / (to.X - from.X));
    }

    /// <summary>A number of smooth chance between −1 and 1, the same for the same time.</summary>
    static float Sway(float time, int axis)
    {
        var step = MathF.Floor(time);
        var part = time - step;
        return float.Lerp(Slope((int)step) * part, Slope((int)step + 1) * (part - 1), part * part * (3 - 2 * part)) * 2;

        float Slope(int step)
        {
            var mixed = unchecked((uint)(step * 374761393 + axis * 668265263));
            mixed = unchecked((mixed ^ (mixed >> 13)) * 1274126177);
            return (mixed & 0xFFFF) / 32767.5f - 1;
        }
    }
}

/// <summary>Changes the light in which all solid things of the scenes stand. What isn't given stays.</summary>
public class SetAmbientLight : MachineAction
{
    static readonly PerRun<Ambient> _ambient = new(() => new());

    public Var<float>? SetIntensity;
    public Var<Color>? SetColor;
    public Var<bool> EveryFrame = false;

    protected override void Enter()
    {
        Shine();
        if (!EveryFrame.Value) Finish();
    }

    protected override void Update() => Shine();

    void Shine()
    {
        if (SetColor == null && SetIntensity == null) return;
        if (_ambient.Value.Scene != Scenes.Active) _ambient.Value = new() { Scene = Scenes.Active };
        var ambient = _ambient.Value;
        if (SetColor != null) ambient.Color = SetColor.Value;
        if (SetIntensity != null) ambient.Intensity = float.Clamp(SetIntensity.Value, 0, 1);
        var (color, intensity) = (ambient.Color, ambient.Intensity);
        foreach (var diorama in Scenes.FindAll<Diorama>())
            diorama.Color = new(color.R * intensity, color.G * intensity, color.B * intensity, diorama.Color.A);
    }

    sealed class Ambient
    {
        public Scene? Scene;
        public Color Color = Color.White;
        public float Intensity = 1;
    }
}

public class IsGameObjectActive : TargetAction
{
    [Output] public Var<bool>? ObjectState;
    public string ActiveEvent = "", InactiveEvent = "";

    protected override void Act(SceneObject? target)
    {
        var isActive = target.Live is { IsActiveInScene: true };
        ObjectState?.Value = isActive;
        Send(isActive ? ActiveEvent : InactiveEvent);
    }
}

/// <summary>Finds out whether a variable holds nothing: no object, component or clip, or one that has been destroyed.</summary>
public class ObjectIsNull : OneShotAction
{
    public Var? compareObject;
    public string isNull = "", isNotNull = "";
    [Output] public Var<bool>? storeResult;

    protected override void Act()
    {
        var isNothing = compareObject?.Boxed.Live == null;
        storeResult?.Value = isNothing;
        Send(isNothing ? isNull : isNotNull);
    }
}

public class StartFsm : OneShotAction
{
    public StateMachine? fsmToStart;

    protected override void Act()
    {
        if (fsmToStart.Live is not { } machine) return;
        machine.IsOn = true;
        machine.Begin();
    }
}

public class WaitFrame : MachineAction
{
    public Var<int> FramesToWait = 1;

    int _last;

    protected override void Enter() => _last = Clock.Frame + int.Max(1, FramesToWait.Value);

    protected override void Update()
    {
        if (Clock.Frame >= _last) Finish(); // a click may have led here before the machines' turn in the same frame
    }
}

public class ActivateGameObjectArray : OneShotAction
{
    public Var<SceneObject?[]> gameObjects = Array.Empty<SceneObject?>();
    public Var<bool> activate = false;

    /// <summary>Whether all that is below them is meant, too.</summary>
    public bool recursive;

    protected override void Act()
    {
        foreach (var target in gameObjects.Value)
            if (target.Live is { } living) Switch(living);
    }

    void Switch(SceneObject target)
    {
        target.IsActive = activate.Value;
        if (!recursive) return;
        foreach (var child in target.Children) Switch(child);
    }
}

/// <summary>Ends what moves, turns or scales an object.</summary>
public class StopTweens : OneShotAction
{
    public Var<SceneObject?>? gameObject;

    /// <summary>Whether it jumps to where it was going.</summary>
    public Var<bool> CompleteTween = false;

    protected override void Act()
    {
        if (GivenOrOwn(gameObject).Live is not { } target) return;
        if (CompleteTween.Value) Tweens.Finish(target);
        Tweens.Stop(target);
    }
}

public class SetGameObjectNames : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public Var<string[]> Names = Array.Empty<string>();

    protected override void Act()
    {
        if (GameObjects.Value.Length != Names.Value.Length) Log.Error("Game object and name array length do not match");
        else
            foreach (var (target, name) in GameObjects.Value.Zip(Names.Value)) target.Live?.Name = name;
    }
}

public class GetGameObjectFromComponent : OneShotAction
{
    public Var<Component?>? Component;
    [Output] public Var<SceneObject?>? StoredGameObject;

    protected override void Act()
    {
        if (Component != null) StoredGameObject?.Value = Component.Value.Live?.Object;
    }
}

/// <summary>Destroys an object; what comes from a spawner goes back to its pool.</summary>
public class DestroySelf : OneShotAction
{
    public Var<SceneObject?>? gameObject;
    public Var<float> delay = 0;

    /// <summary>Whether what is below it stays in the scene.</summary>
    public Var<bool> detachChildren = false;

    protected override void Act()
    {
        if (GivenOrOwn(gameObject).Live is not { } target) return;
        if (detachChildren.Value)
            foreach (var child in target.Children.ToArray()) child.MoveTo(null);
        if (Spawner.IsSpawnedObject(target))
        {
            Tweens.Stop(target);
            target.IsActive = false;
        }
        else if (delay.Value > 0) target.Destroy(delay.Value);
        else target.Destroy();
    }
}

/// <summary>Turns an object in the picture plane so that its upper side points at another.</summary>
public class LookAt2D : MachineAction
{
    public Var<SceneObject?>? gameObject, Target;

    /// <summary>How far above the other it aims.</summary>
    public Var<float> LeadOff = 0;
    public Var<float> duration = 0;

    /// <summary>Whether the duration is a speed, in degrees a second.</summary>
    public Var<bool> setSpeedBased = false;
    public Ease easeType = Ease.Linear;
    public string EventOnFinish = "";
    public Var<bool> Wait = false;

    Tween? _turn;

    protected override void Enter()
    {
        _turn?.Stop(); // of an earlier visit, whose end is none of this one
        if (GivenOrOwn(gameObject).Live is { } target && Target?.Value.Live is { } aim)
        {
            var way = aim.Position + aim.Up * LeadOff.Value - target.Position;
            var angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90;
            _turn = Tween.Rotate(target, new(0, 0, angle), duration.Value).Ease(easeType).Then(OnComplete);
            if (setSpeedBased.Value) _turn.AtSpeed(duration.Value);
            if (Wait.Value) return;
        }
        Finish();
    }

    void OnComplete()
    {
        Send(EventOnFinish);
        if (Wait.Value) Finish();
    }
}
