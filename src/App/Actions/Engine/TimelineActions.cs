namespace NV.Actions.Engine;

/// <summary>Something that a director is told.</summary>
public abstract class DirectorAction : OneShotAction
{
    public Var<SceneObject?>? DirectorGO;

    protected virtual string Name => GetType().Name;

    protected abstract void Act(Director director);

    protected sealed override void Act()
    {
        if (DirectorGO?.Value?.Get<Director>() is { } director) Act(director);
        else Log.Warning($"No Playable Director component found on DirectorGO GameObject for the {Name} action.");
    }
}

/// <summary>Chooses the object with which a track of a timeline does something.</summary>
public class SetTrackBinding : DirectorAction
{
    public Storyboard? Timeline;
    public Var<string> TrackName = "";

    /// <summary>Counts if no track has the name.</summary>
    public Var<int> TrackNumber = 0;
    public Var<SceneObject?>? ObjectToBind;

    protected override void Act(Director director)
    {
        if (Timeline == null) Log.Info("No Timeline asset specified to bind to in the SetTrackBinding aciton.");
        else if ((Timeline.FirstOrDefault(track => track.Name == TrackName.Value)
            ?? Timeline.ElementAtOrDefault(TrackNumber.Value)) is { } found)
            director.Bind(found, ObjectToBind?.Value);
    }
}

public class SetTimelinePlaybackSpeed : DirectorAction
{
    public Var<float> PlaybackSpeed = 1;

    protected override string Name => "SetTimelineSpeed";

    protected override void Act(Director director)
    {
        if (director.HasBegun) director.Speed = PlaybackSpeed.Value;
        else Log.Warning("Playable Director not currently playing a playable. Cannot adjust playback speed.");
    }
}

/// <summary>Jumps to the end of a timeline.</summary>
public class FinishTimeline : DirectorAction
{
    public Var<bool> StopDirector = false;

    protected override void Act(Director director)
    {
        director.Time = director.Duration;
        if (StopDirector.Value) director.Stop();
    }
}
