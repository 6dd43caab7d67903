namespace NV.Rewards.Coaster;

/// <summary>What a rider does in its cart.</summary>
public class RiderAnimator : Component
{
    const float TurnTime = 0.8f, JumpTime = 0.35f, JumpHeight = 0.7f, ExitHeight = 2.3f;

    public float Speed { get; set; } = 1;

    public void SetTrigger(NibbitAnimation animation)
    {
        Tweens.Finish(Object);
        Start(Play(animation));
    }

    IEnumerator<Wait> Play(NibbitAnimation animation)
    {
        var speed = Math.Max(Speed, 0.1f);
        var (turn, jump) = (TurnTime / speed, JumpTime / speed);
        switch (animation)
        {
            case NibbitAnimation.Spin:
                yield return Tween.Scale(Object, Axis.X, -1, turn / 2).Ease(Ease.InOutQuad);
                yield return Tween.Scale(Object, Axis.X, 1, turn / 2).Ease(Ease.InOutQuad);
                break;
            case NibbitAnimation.Flip:
                Tween.Spin(Object, 360, jump * 2);
                goto case NibbitAnimation.Jump;
            case NibbitAnimation.Jump:
                yield return Tween.MoveLocal(Object, Axis.Y, JumpHeight, jump).Ease(Ease.OutQuad);
                yield return Tween.MoveLocal(Object, Axis.Y, 0, jump).Ease(Ease.InQuad);
                Object.LocalAngle = 0;
                break;
            case NibbitAnimation.Exit:
                Tween.Spin(Object, 360, jump * 2);
                yield return Tween.MoveLocal(Object, Axis.Y, ExitHeight, jump * 2).Ease(Ease.OutQuad);
                yield return Wait.Seconds(jump);
                yield return Tween.MoveLocal(Object, Axis.Y, 0, jump * 2).Ease(Ease.InQuad);
                Object.LocalAngle = 0;
                break;
        }
    }
}
