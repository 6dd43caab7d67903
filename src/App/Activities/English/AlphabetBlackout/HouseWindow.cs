namespace NV.Activities.AlphabetBlackout;

/// <summary>A window that is shut, open with a letter that can be tapped, or asleep.</summary>
public class HouseWindow : Component
{
    /// <summary>How many seconds a window takes until it is as narrow as a line, and again until it is wide.</summary>
    const float TurnTime = 0.15f;

    internal SceneObject _shut = null!, _asleep = null!;
    internal ChoiceCard _card = null!;

    Routine? _turning;

    /// <summary>The letter that the window shows when it is open.</summary>
    public string Letter { get; set; } = "";

    /// <param name="number">0 for the right answer.</param>
    public IEnumerator<Wait> Open(int number)
    {
        yield return _card.Start(_card.Prepare(Letter, number, ""));
        Turn(_card.Object);
        yield return _turning!;
    }

    public void Shut() => Turn(_shut);
    public void Sleep() => Turn(_asleep);

    protected override void Created()
    {
        _card.Object.IsActive = _asleep.IsActive = false;
    }

    void Turn(SceneObject side)
    {
        _turning?.Stop();
        _turning = Start(TurnTo(side));
    }

    IEnumerator<Wait> TurnTo(SceneObject side)
    {
        Tween.Scale(Object, Axis.X, 0, TurnTime);
        yield return Wait.Seconds(TurnTime);
        foreach (var other in (SceneObject[])[_shut, _asleep, _card.Object]) other.IsActive = other == side;
        side.LocalScale = Vector3.One;
        Tween.Scale(Object, Axis.X, 1, TurnTime);
        yield return Wait.Seconds(TurnTime);
    }
}
