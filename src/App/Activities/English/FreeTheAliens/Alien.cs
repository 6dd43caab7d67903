namespace NV.Activities.FreeTheAliens;

/// <summary>How an alien looks and moves: out of its crater, and back into it or up to the sky.</summary>
public class Alien : Component
{
    /// <summary>For how many seconds an alien looks out, by how fast the game is.</summary>
    static readonly float[] _patience = [5.5f, 5.2f, 4.9f, 4.6f, 4.3f, 4];

    internal Animator _animator = null!;
    internal Sprite _body = null!, _face = null!;

    /// <summary>The looks that an alien may have. They say nothing about the letter.</summary>
    internal Picture[] _bodies = [];
    internal Picture _calm = null!, _happy = null!;
    internal SceneObject _right = null!, _wrong = null!;

    /// <summary>Comes out, and looks around for a while.</summary>
    public IEnumerator<Wait> LookOut(int speedFrame)
    {
        (_body.Picture, _face.Picture) = (_bodies.GetRandomObject(), _calm);
        _right.IsActive = _wrong.IsActive = false;
        _animator.Play("up");
        for (var left = _patience[Math.Clamp(speedFrame, 0, _patience.Length - 1)]; left > 0;)
        {
            yield return Wait.Frame;
            if (!ScreenReader.IsSpeaking) left -= Clock.Delta; // whoever listens needs time
        }
    }

    public IEnumerator<Wait> BeFreed()
    {
        _face.Picture = _happy;
        return React(_right, isRight: true, "free");
    }

    /// <summary>Comes back, and is glad for as long as it is there.</summary>
    public IEnumerator<Wait> Cheer()
    {
        _face.Picture = _happy;
        _animator.Play("up");
        yield return Wait.Seconds(_animator.State!.Length);
        _animator.Play("cheer");
    }

    public IEnumerator<Wait> BeWrong() => React(_wrong, isRight: false, "shake");

    public IEnumerator<Wait> GoDown()
    {
        _animator.Play("down");
        yield return Wait.Seconds(_animator.State!.Length);
    }

    IEnumerator<Wait> React(SceneObject mark, bool isRight, string way)
    {
        mark.IsActive = true;
        AudioManager.PlayOutcome(isRight);
        _animator.Play(way);
        yield return Wait.Seconds(_animator.State!.Length);
    }
}
