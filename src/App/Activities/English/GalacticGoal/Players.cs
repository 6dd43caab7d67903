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

    /// <summary>Whether it is the red one, which the child plays.</summary>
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

/// <summary>
/// The ball is thrown at the answer. Before that the other player has it, from the goal of the last question, and throws it in.
/// </summary>
public class ThrowWay : Way
{
    internal GalacticGoal _script;
    internal Player _blue;
    internal Animator _blueLook;

    public override void Begin()
    {
        base.Begin();
        _script.GiveToBlue();
        _blue.HasBall = true;
        _blueLook.Play("throws");
    }

    /// <summary>Does nothing: the ball came back by itself.</summary>
    public override void Return() { }

    protected override Wait Carry(SceneObject thing, ChoiceCard answer) => _script.Start(Throw(answer));

    /// <summary>Throws the ball, but not before it has been caught.</summary>
    IEnumerator<Wait> Throw(ChoiceCard answer)
    {
        while (_blue.HasBall) yield return Wait.Frame;
        yield return _script.Start(_script.ThrowAt(answer.Object));
    }
}

/// <summary>Floats to where the other player's ball goes.</summary>
public class Catcher : Component
{
    /// <summary>How high the child can go: above that, it would be behind the sentence.</summary>
    internal const float Highest = 1.3f;

    const float Speed = 5, Above = 0.4f;

    internal GalacticGoal _galacticGoal;
    internal SceneObject _ball;

    protected override void Update()
    {
        if (_galacticGoal.PlayerBall || !_galacticGoal.IsFlying) return;
        var (place, to) = (Object.Position, Math.Min(_ball.Position.Y + Above, Highest));
        Object.Position = place with { Y = place.Y + Math.Clamp(to - place.Y, -Speed * Clock.Delta, Speed * Clock.Delta) };
    }
}

/// <summary>Stops what is thrown at a wrong word. Where the right one is, it is fooled, and laughs.</summary>
public class Keeper : Component
{
    /// <summary>How far up and down the players go: above that they would be behind the sentence, or before the crowd.</summary>
    internal const float Highest = 0.75f, Lowest = -0.9f;

    internal StateMachine _machine;

    /// <summary>The arms that the ball bounces off.</summary>
    internal SceneObject _arms;
    internal Sprite _look;
    internal Picture _calm, _happy;

    /// <summary>Floats to the goal at which the ball is thrown, or away from it.</summary>
    public IEnumerator<Wait> Follow()
    {
        const float inTime = 0.25f, laughter = 1.6f;
        if (_machine.Get<SceneObject?>("TargetGoal").Live is not { } goal) yield break;
        var isFooled = NV.Input.CorrectAnswer.IsRight(goal.Parent);
        _arms.IsActive = !isFooled;
        var height = !isFooled ? Math.Min(goal.Position.Y, Highest) : goal.Position.Y > 0 ? Lowest : Highest;
        yield return Tween.Move(Object, Axis.Y, height, inTime).Ease(Ease.OutSine);
        if (!isFooled) yield break;
        yield return Wait.Seconds(inTime);
        _look.Picture = _happy;
        yield return Wait.Seconds(laughter);
        _look.Picture = _calm;
    }
}
