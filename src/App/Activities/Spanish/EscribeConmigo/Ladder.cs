namespace NV.Activities.escribeconmigo;

/// <summary>Each word that is solved gets a rung, from below, and somebody climbs onto it.</summary>
public class Ladder : Component
{
    internal Label[] _rungs = [];
    internal SceneObject _climber = null!;

    /// <summary>From one rung to the next.</summary>
    internal float _step;

    public void Climb(int rung, string word)
    {
        const float Time = 0.35f;
        _rungs[rung].Text = word;
        Tween.MoveLocal(_climber, Axis.Y, _climber.LocalPosition.Y + _step, Time).Ease(Ease.OutBack);
    }
}
