namespace NV.Common;

/// <summary>Tells once that the timeline on its object doesn't play, or has come to its end. Without listeners it rests.</summary>
public class NVTimelineEventListener : Component
{
    Director? _director;

    public event EventHandler? NotPlaying;

    public void StartListening() => IsOn = true;

    protected override void Started() => _director = Get<Director>();

    protected override void Update()
    {
        if (NotPlaying != null && _director.Live is { IsPlaying: true } director && director.Time < director.Duration) return;
        IsOn = false;
        NotPlaying.RaiseEvent(this, EventArgs.Empty);
    }
}
