namespace NV.Activities.escribeconmigo;

/// <summary>A leaf grows with each word that is solved, from below, and somebody climbs onto it.</summary>
public class Ladder : Component
{
    internal Label[] _rungs = [];
    internal SceneObject[] _leaves = [];
    internal SceneObject _climber = null!;

    /// <summary>How far it is from one rung to the next.</summary>
    internal float _step;

    public void Climb(int rung, string word)
    {
        const float Time = 0.6f;
        if (rung >= _rungs.Length) // what is at the bottom makes room
        {
            foreach (var (lower, upper) in _rungs.Zip(_rungs.Skip(1))) lower.Text = upper.Text;
            _rungs[^1].Text = word;
            return;
        }
        _leaves[rung].IsActive = true;
        _leaves[rung].LocalScale = new(1, 0, 1);
        Tween.Scale(_leaves[rung], 1, Time).Ease(Ease.OutBack);
        _rungs[rung].Text = word;
        Tween.MoveLocal(_climber, Axis.Y, _climber.LocalPosition.Y + _step, Time).Ease(Ease.OutBack);
    }

    protected override void Created()
    {
        foreach (var leaf in _leaves) leaf.IsActive = false;
    }
}
