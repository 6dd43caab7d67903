namespace NV.Activities;

/// <summary>Tells by frame, mark and sound whether what lies on a board is right.</summary>
public class Verdict : Component
{
    const float Look = 0.9f;

    internal SceneObject _right = null!, _wrong = null!;

    public void Forget() => _right.IsActive = _wrong.IsActive = false;

    /// <summary>Shows the mark without a sound, where several are judged at once.</summary>
    public void Show(bool isRight) => (_right.IsActive, _wrong.IsActive) = (isRight, !isRight);

    /// <summary>Shows one of several right answers.</summary>
    public void Mark()
    {
        _right.IsActive = true;
        AudioManager.PlayOutcome(true);
    }

    /// <summary>Marks the answer as right. The coin that the question has earned flies from here to the bar.</summary>
    public void ShowRight()
    {
        Mark();
        ProgressManager.Instance.Live?.BringCoinFrom(Object);
    }

    /// <summary>Praises without a mark, where something else shows how it went.</summary>
    public void Praise() => AudioManager.PlayOutcome(true);
    public void Warn() => AudioManager.PlayOutcome(false);

    /// <summary>Shows for a moment that it was wrong; then the child can try again.</summary>
    public IEnumerator<Wait> ShowWrong()
    {
        _wrong.IsActive = true;
        AudioManager.PlayOutcome(false);
        Object.Shake();
        yield return Wait.Seconds(Look);
        _wrong.IsActive = false;
    }
}
