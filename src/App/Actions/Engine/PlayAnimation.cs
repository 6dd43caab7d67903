namespace NV.Actions.Engine;

/// <summary>Plays an object's animation once, or over and over: its animator leads from "idle" to "play" while "play" is set.</summary>
public class PlayAnimation : AnimationAction
{
    const string Idle = "idle", Play = "play";

    public Var<SceneObject?>? Animator;
    public string OnFinsihEvent = "";
    public Var<bool> Loop = false;

    /// <summary>Whether to wait until the animator leads over to the animation; off, that begins at once.</summary>
    public Var<bool> WaitForIdleToStart = true;

    AudioSource? _sound;

    protected override string EventWhenOver => OnFinsihEvent;

    protected override void Enter()
    {
        if (Animator?.Value?.Get<Animator>() is not { } animator) GiveUp("Your game object has no animator");
        else if (animator.Clips.All(clip => clip.Name == "Play")) GiveUp("Clip not found!");
        else if (!animator.States.Any(state => state.Name == Idle) || !animator.States.Any(state => state.Name == Play))
            GiveUp($"The animator of '{animator.Object.Path}' needs the states '{Idle}' and '{Play}'");
        else
        {
            _sound = animator.Get<AudioSource>();
            GlobalEventManager.Instance?.OnPause += OnPause;
            GlobalEventManager.Instance?.OnPauseEnd += OnPauseEnd;
            Run(animator);
        }
    }

    protected override IEnumerator<Wait> Begin(Animator animator)
    {
        animator.Rebind();
        try
        {
            while (IsOnItsWay(animator, animator.StateName == Idle)) yield return NV.Engine.Wait.Frame;
            animator.SetBool(Play, true);
            if (!WaitForIdleToStart.Value) animator.Play(Play);
            while (IsOnItsWay(animator, animator.StateName == Play)) yield return NV.Engine.Wait.Frame;
        }
        finally
        {
            if (animator.Live is { StateName: not Play }) animator.Play(Play); // the state was left too soon: it plays all the same
            animator.SetBool(Play, Loop.Value);
        }
    }

    protected override void ShowEnd(Animator animator)
    {
        animator.Play(Play, 1);
        _sound.Live?.Stop();
    }

    protected override void Exit()
    {
        base.Exit();
        GlobalEventManager.Instance?.OnPause -= OnPause;
        GlobalEventManager.Instance?.OnPauseEnd -= OnPauseEnd;
    }

    void GiveUp(string problem)
    {
        Log.Warning(problem);
        Finish();
    }

    void OnPause(object? sender, EventArgs e) => _sound.Live?.Pause();
    void OnPauseEnd(object? sender, EventArgs e) => _sound.Live?.Resume();
}
