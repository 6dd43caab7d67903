namespace NV.Activities.FreeTheAliens;

/// <summary>Steps of which some have been reached, and perhaps a ring around the next one.</summary>
public class StepGauge : Component
{
    /// <summary>What shows that a step has been reached, below the step itself.</summary>
    internal SceneObject[] _reached = [];
    internal SceneObject? _ring;

    /// <summary>Shows how many steps are reached. Answers the next one, if there is any.</summary>
    public SceneObject? Show(int count)
    {
        for (var i = 0; i < _reached.Length; i++) _reached[i].IsActive = i < count;
        var next = count >= 0 && count < _reached.Length ? _reached[count].Parent : null;
        if (_ring != null)
        {
            _ring.IsActive = next != null;
            if (next != null) _ring.LocalPosition = next.LocalPosition;
        }
        return next;
    }
}
