namespace NV.Activities;

/// <summary>An hourglass whose sand runs as the child gets on. Turned over, it begins anew.</summary>
public class Hourglass : Component
{
    const float RunTime = 1.1f, TurnTime = 0.9f;

    /// <summary>Sand, which shrinks and grows around the places where these stand, and what falls in between.</summary>
    internal SceneObject _upper = null!, _lower = null!, _stream = null!;

    /// <summary>Lets the sand run until this part of it is below.</summary>
    public IEnumerator<Wait> Run(int done, int of)
    {
        var part = (float)done / of;
        _stream.IsActive = true;
        Tween.Scale(_upper, new Vector3(1 - part, 1 - part, 1), RunTime);
        Tween.Scale(_lower, new Vector3(float.Lerp(0.6f, 1, part), part, 1), RunTime);
        yield return Wait.Seconds(RunTime);
        _stream.IsActive = false;
    }

    public IEnumerator<Wait> Turn()
    {
        Tween.RotateLocal(Object, new(0, 0, 180), TurnTime).Ease(Ease.InOutCubic);
        yield return Wait.Seconds(TurnTime);
        Object.LocalAngle = 0;
        (_upper.LocalScale, _lower.LocalScale) = (Vector3.One, new(0.6f, 0, 1));
    }

    protected override void Created()
    {
        _stream.IsActive = false;
        (_upper.LocalScale, _lower.LocalScale) = (new(0, 0, 1), Vector3.One);
    }
}
