namespace NV.Activities.Fireball;

/// <summary>Shows the seconds that a machine counts: "01:15".</summary>
public class GameClock : Component
{
    const int Minute = 60;

    internal StateMachine _time = null!;
    internal Label _digits = null!;

    protected override void Update()
    {
        var seconds = _time.Get<int>("seconds");
        _digits.Text = $"{seconds / Minute:00}:{seconds % Minute:00}";
    }
}
