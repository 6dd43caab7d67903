namespace NV.Activities.GalacticGoal;

/// <summary>The ball: players whom it touches deflect it.</summary>
public class Ball : Component
{
    internal GalacticGoal _galacticGoal;

    protected override void TriggerEnter(Collider other)
    {
        var name = other.Object.Name;
        if (name.Contains("goal", StringComparison.Ordinal)) return;
        if (!_galacticGoal.PlayerBall && name.Contains("RedPlayerDeflect", StringComparison.Ordinal)) _galacticGoal.RedBlockBall();
        else if (_galacticGoal.PlayerBall && name.Contains("BluePlayerDeflect", StringComparison.Ordinal)) _galacticGoal.BlueBlockBall();
    }
}

/// <summary>Throws the ball at a moment of its own motion.</summary>
public class Player : Component
{
    internal GalacticGoal _galacticGoal;

    /// <summary>The red one.</summary>
    internal bool _isPlayer;
    public bool HasBall;

    public void HandlePassAnimationEvent()
    {
        if (!HasBall) return;
        HasBall = false;
        if (_isPlayer) _galacticGoal.RedThrowBall();
        else _galacticGoal.BlueThrowBall();
    }
}

/// <summary>Stretches when the other player's ball is near.</summary>
public class PlayerBlock : Component
{
    internal GalacticGoal _galacticGoal;
    internal Animator _playerAnimator;
    internal bool _isRed;

    protected override void TriggerEnter(Collider other)
    {
        if (other.Object.Name == "ball" && _galacticGoal.PlayerBall != _isRed) _playerAnimator.SetTrigger("Block");
    }
}

/// <summary>The ball is thrown at the answer.</summary>
public class ThrowWay : Way
{
    internal GalacticGoal _script;

    protected override Wait Carry(SceneObject thing, ChoiceCard answer) => _script.Start(_script.ThrowAt(answer.Object));
}

/// <summary>
/// Follows the ball, but too late for the right word: then it is good for a laugh.
/// </summary>
public class Keeper : Component
{
    /// <summary>Above that, players would be behind the sentence.</summary>
    internal const float Highest = 0.75f;

    internal StateMachine _machine;

    /// <summary>Floats to the goal at which the ball is thrown.</summary>
    public IEnumerator<Wait> Follow()
    {
        const float inTime = 0.5f, late = 1.3f;
        if (_machine.Get<SceneObject?>("TargetGoal").Live is not { } goal) yield break;
        yield return Tween.Move(Object, Axis.Y, Math.Min(goal.Position.Y, Highest), NV.Input.CorrectAnswer.IsRight(goal) ? late : inTime)
            .Ease(Ease.InOutSine);
    }
}
