using NVEAutomation;

namespace NV.Actions.Engine;

/// <summary>Lets a director play a timeline. Its end, or a skip, sends an event; skipped, the timeline plays on.</summary>
public class PlayTimeline : MachineAction
{
    public Var<SceneObject?>? DirectorGO;
    public Storyboard? Timeline;
    public string FinishedEvent = "";
    public Var<bool> WaitForFinish = true;
    public WrapMode WrapMode = WrapMode.None;

    Director? _director;
    NVTimelineEventListener? _listener;

    protected override void Enter()
    {
        _director = DirectorGO?.Value?.Get<Director>();
        if (_director == null)
            Log.Warning("No Playable Director component found on DirectorGO GameObject for the PlayTimeline action.");
        else if (Timeline == null) Log.Info("No Timeline asset specified to play in the PlayTimeline action.");
        else
        {
            Play(_director);
            if (WaitForFinish.Value) return;
        }
        Finish();
    }

    /// <summary>What is hidden stops, and then nobody would tell of its end. What is shown only later still plays.</summary>
    protected override void Update()
    {
        if (_director.Live is not { HasBegun: true }) OnFinish(this, EventArgs.Empty);
    }

    protected override void Exit()
    {
        StopListening();
        if (_director.Live is { } director) AutomationManager.Instance?.Remove(director);
    }

    void Play(Director director)
    {
        director.Stop();
        (director.Storyboard, director.WrapMode) = (Timeline, WrapMode);
        AutomationManager.Instance?.Track(director);
        GlobalEventManager.Instance?.Skip += OnFinish;
        director.Play();
        _listener = director.Object.GetOrAdd<NVTimelineEventListener>();
        _listener.NotPlaying += OnFinish;
        _listener.StartListening();
    }

    void StopListening()
    {
        GlobalEventManager.Instance?.Skip -= OnFinish;
        _listener.Live?.NotPlaying -= OnFinish;
    }

    void OnFinish(object? sender, EventArgs e)
    {
        StopListening();
        Send(FinishedEvent);
        Finish();
    }
}
