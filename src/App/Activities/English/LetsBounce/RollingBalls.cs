namespace NV.Activities;

/// <summary>Balls that lie on a wall in their order, and roll down side by side once none is missing.</summary>
public class RollingBalls : Component
{
    const float ArrivalTime = 0.6f, RollTime = 0.5f;

    /// <summary>By how much the balls grow when they leave the wall, where they are smaller.</summary>
    const float Growth = 1.28f;

    internal ChoiceBoard _board = null!;

    /// <summary>Where the middle of the balls' row is, and how far one is from the next.</summary>
    internal Vector3 _middle;
    internal float _step;

    /// <summary>Shows a place for each ball.</summary>
    public void ShowPlaces(string[] sounds)
    {
        foreach (var (i, place) in _board._way!._places.Index()) place.IsActive = i < sounds.Length;
    }

    public IEnumerator<Wait> RollDown()
    {
        var balls = _board._cards.Where(card => card.Object.IsActive).ToList();
        while (balls.Exists(ball => !ball._right.IsActive)) yield return Wait.Frame;
        yield return Wait.Seconds(ArrivalTime);
        ShowPlaces([]);
        foreach (var (i, ball) in balls.OrderBy(ball => ball.Object.Position.X).Index())
        {
            var place = _middle + new Vector3((i - (balls.Count - 1) / 2f) * _step, 0, ball.Object.Position.Z);
            Tween.Scale(ball.Object, ball.Object.LocalScale.X * Growth, RollTime);
            Tween.Move(ball.Object, Axis.X, place.X, RollTime);
            Tween.Move(ball.Object, Axis.Y, place.Y, RollTime).Ease(Ease.OutBounce);
        }
    }
}
