using NV.Input;

namespace NV.Rewards.Smoothie;

/// <summary>A fruit on the belt. Dropped on the catapult, or tapped, it is loaded or does what it can.</summary>
public abstract class FruitIcon : Component
{
    const float HopTime = 0.25f;

    internal FruitProjectile.FruitType fruitType;

    /// <summary>Whether it helps in another way, and is never thrown.</summary>
    internal bool isPowerup;

    /// <summary>How likely it comes: see <see cref="ConveyorBelt.Pick"/>.</summary>
    internal int weight;

    internal int minAllowedLevel = 1;
    internal float _moveSpeed = 2, minDistanceToPosition = 0.05f;

    Dragable _dragable = null!;

    /// <summary>Where it rolls to, on the belt.</summary>
    SceneObject? _place;

    public int posIndex { get; private set; }
    public bool move { get; private set; }
    public bool positioned { get; private set; }

    public abstract void DropAction();

    /// <summary>Sends it to a place on the belt, to which it also returns when it is let go.</summary>
    internal void RollTo(int index, SceneObject place)
    {
        (posIndex, _place, move, positioned) = (index, place, true, false);
        _dragable.StartPosition = place.Position;
    }

    protected override void Created()
    {
        _dragable = Get<Dragable>()!;
        _dragable.Clickable.PointerClick += (_, _) => Start(Hop());
    }

    protected override void Update() => MoveFruit();

    void MoveFruit()
    {
        if (positioned || _place.Live is not { } place || Dragable.Selected == Object || _dragable.InReturnTween) return;
        var way = place.LocalPosition - Object.LocalPosition;
        var (left, step) = (way.Length(), _moveSpeed * Clock.Delta);
        if (left - step <= minDistanceToPosition) (positioned, move) = (true, false);
        Object.LocalPosition = positioned ? place.LocalPosition : Object.LocalPosition + way * (step / left);
    }

    IEnumerator<Wait> Hop()
    {
        if (ProjectileManager.Instance?.catapult is not { IsFree: true } catapult) yield break;
        (positioned, move) = (true, false);
        yield return Tween.Move(Object, catapult.projectilePlaceholder.Object.Position, HopTime).Ease(Ease.OutQuad);
        catapult.DropFruitOnCatapult(this, new() { GameObject = Object });
        positioned = false; // another one was faster: it rolls back
    }
}

public class FruitIconGeneric : FruitIcon
{
    public override void DropAction() { }
}

/// <summary>Shows the way of the fruit for some time.</summary>
public class TargetProjectile : FruitIcon
{
    internal AudioClip? powerupSound;

    public override void DropAction()
    {
        ProjectileManager.Instance?.catapult.ShowTrajectoryPath();
        AudioManager.PlayEffect(powerupSound);
    }
}

/// <summary>Gives more time.</summary>
public class TimerProjectile : FruitIcon
{
    internal AudioClip? powerupSound;
    internal int _addTimeAmount = 5;

    public override void DropAction()
    {
        TimeManager.Instance?.AddTime(_addTimeAmount);
        AudioManager.PlayEffect(powerupSound);
    }
}
