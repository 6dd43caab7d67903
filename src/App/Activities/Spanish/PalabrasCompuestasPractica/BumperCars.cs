using NV.Input;

namespace NV.Activities.PalabrasCompuestasPractica;

/// <summary>Two cars with a word each. Tapped, they drive towards each other; once both do, they can bump.</summary>
public class BumperCars : Component
{
    const float DriveTime = 0.5f, BumpTime = 0.4f, BackTime = 0.3f;

    internal WordPicture[] _cars = [];

    /// <summary>How far they are from the middle between them: where they wait, where they come to, and where they touch.</summary>
    internal float _far, _near, _touching;

    readonly HashSet<SceneObject> _ready = [];

    public bool AreReady => _ready.Count == _cars.Length;

    public IEnumerator<Wait> Begin(string first, string second)
    {
        _ready.Clear();
        foreach (var (car, word) in _cars.Zip([first, second]))
        {
            car.Get<Clickable>()!.IsOn = true;
            car.Object.LocalPosition = car.Object.LocalPosition with { X = Math.Sign(car.Object.LocalPosition.X) * _far };
            yield return car.Start(car.Show(word));
        }
    }

    /// <summary>Lets a car come closer, and its word be heard.</summary>
    public IEnumerator<Wait> Drive(SceneObject? tapped)
    {
        if (Array.Find(_cars, car => car.Object == tapped) is not { } driving) yield break;
        _ready.Add(driving.Object);
        driving.Get<Clickable>()!.IsOn = false;
        Move(driving, _near, DriveTime);
        yield return driving.Start(driving.Say());
    }

    public IEnumerator<Wait> Bump()
    {
        foreach (var car in _cars) Move(car, _touching, BumpTime).Ease(Ease.InSine);
        yield return Wait.Seconds(BumpTime);
        foreach (var car in _cars) Move(car, _touching + 0.15f, BackTime).Ease(Ease.OutSine);
    }

    static Tween Move(WordPicture car, float aside, float seconds) =>
        Tween.MoveLocal(car.Object, Axis.X, Math.Sign(car.Object.LocalPosition.X) * aside, seconds);
}
