using NV.Input;
using NVEAutomation;

namespace NV.Activities.AConjugarPractica;

/// <summary>Robots that come up between the balls, each with its word, and sink again unless they are hit.</summary>
public class RobotPit : Component
{
    /// <summary>How many seconds a robot rises, and how much longer it stays than the game's own time says.</summary>
    const float Rise = 0.25f, Patience = 1.6f;

    /// <summary>How deep the pit is, in units.</summary>
    const float Depth = 2.9f;

    internal ChoiceBoard _robots = null!;

    readonly Dictionary<ChoiceCard, float> _above = [];
    readonly HashSet<ChoiceCard> _up = [];

    public SceneObject[] InPlay => [.. Robots.Select(robot => robot.Object)];

    IEnumerable<ChoiceCard> Robots => _robots._cards.Where(robot => robot.Object.IsActive);

    /// <summary>Lets all robots sink, once their words are dealt.</summary>
    public void Sink()
    {
        foreach (var robot in Robots) Lower(robot);
    }

    /// <summary>Lets a robot come up for a while.</summary>
    /// <param name="seconds">How long robots stay by the game's own time; this one stays a little longer.</param>
    public void Pop(int index, float seconds)
    {
        if (Robots.ElementAtOrDefault(index) is { IsHeld: false } robot && _up.Add(robot)) robot.Start(Visit(robot, seconds + Patience));
    }

    /// <summary>Lets the right robot come up, and stay.</summary>
    public void Keep()
    {
        var right = Robots.First(robot => robot.Number == 0);
        right.IsHeld = true;
        Move(right, 0);
    }

    IEnumerator<Wait> Visit(ChoiceCard robot, float seconds)
    {
        Move(robot, 0);
        robot.IsOpen = !robot._wrong.IsActive;
        if (AutomationManager.Instance is { } player)
        {
            player.Options.UseStrictChoiceMode = Robots.Count(left => !left._wrong.IsActive) > 1; // or no other will come
            player.Track(robot.Get<Clickable>());
        }
        yield return Wait.Seconds(Rise + seconds);
        while (robot.IsHeld) yield return Wait.Frame;
        Lower(robot);
    }

    void Lower(ChoiceCard robot)
    {
        _up.Remove(robot);
        robot.IsOpen = false;
        AutomationManager.Instance.Live?.Remove(robot.Get<Clickable>()!);
        Move(robot, -Depth);
    }

    void Move(ChoiceCard robot, float up)
    {
        if (!_above.TryGetValue(robot, out var above)) _above[robot] = above = robot.Object.LocalPosition.Y;
        Tween.MoveLocal(robot.Object, Axis.Y, above + up, Rise);
    }
}
