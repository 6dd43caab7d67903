using NV.Scripts.Video;
using NV.Video;
using NVEAutomation;

namespace NV.FSMActions.Video;

/// <summary>Reads which films the activity has; without a dataset's number, those that belong to none.</summary>
public class PopulateMediaSet : MachineAction
{
    public Var<int> Dataset = 0;

    protected override void Enter() => Start(Load());

    IEnumerator<Wait> Load()
    {
        foreach (var wait in VideoJsonReader.Instance.LoadVideoJson(Object.Scene!.Name.ToLowerInvariant(), Dataset.Value))
            yield return wait;
        Finish();
    }
}

/// <summary>Does something with a film. The action ends even if the film fails.</summary>
public abstract class FilmAction : MachineAction
{
    const string NoPlayer = "You need to select an object based on the Video prefab";

    public Var<bool> Wait = true;

    Routine? _routine;

    protected abstract bool HasPlayer { get; }

    protected internal override string? ErrorCheck() => HasPlayer ? null : NoPlayer;

    protected override void Exit() => _routine?.Stop();

    protected void Prepare(VideoPlayer? player, string name, bool showFirstFrame, MediaServerSelector? servers)
    {
        if (player == null) Finish();
        else if (VideoJsonReader.Instance.VideoPath(name) is not { } path)
        {
            if (name != "") Log.Warning("Video media name unknown or the Videos.json file has not been processed: " + name);
            player.Close(); // else the one before would be taken for it
            Finish();
        }
        else
        {
            var server = servers.Live?.GetVideoMediaServer() ?? "";
            var url = server + (server.EndsWith('/') ? "" : "/") + path;
            FinishAfter(player, whenDone => player.InitializeVideo(url, whenDone, showFirstFrame));
        }
    }

    protected void Play(VideoPlayer? player)
    {
        if (player is not { Url: not "" })
        {
            Finish();
            return;
        }
        player.Play();
        if (Wait.Value) _routine = Start(Watch(player));
        else Finish();
    }

    void FinishAfter(VideoPlayer player, Action<Action?> begin)
    {
        if (Wait.Value) _routine = Start(Await(player, begin));
        else
        {
            begin(null);
            Finish();
        }
    }

    /// <summary>Waits for the end of the film; the auto-player may skip it.</summary>
    IEnumerator<Wait> Watch(VideoPlayer player)
    {
        AutomationManager.Instance?.SkipableItems += 1;
        try
        {
            foreach (var wait in Await(player, player.WaitForFinish)) yield return wait;
        }
        finally { AutomationManager.Instance?.SkipableItems -= 1; }
    }

    IEnumerator<Wait> Await(VideoPlayer player, Action<Action?> begin)
    {
        var isDone = false;
        begin(() => isDone = true);
        while (!isDone && player.Live is { IsWorking: true }) yield return NV.Engine.Wait.Frame; // one that is put away tells nothing
        Finish();
    }
}

[Obsolete("Use the actions for scene objects, such as Play_Video.")]
public abstract class VideoAction : FilmAction
{
    public Var<VideoPlayer?>? VideoPlayer;

    protected override bool HasPlayer => VideoPlayer is { } player && !(player.IsLiteral && player.Value == null);
}

[Obsolete("Use PrepVideo.")]
public class InitializeVideo : VideoAction
{
    public Var<string>? VideoMediaName = "";
    public bool ShowFirstFrame;

    protected internal override string? ErrorCheck() => base.ErrorCheck() ?? (VideoMediaName == null ? PrepVideo.NoName : null);

    protected override void Enter() =>
        Prepare(VideoPlayer?.Value, VideoMediaName?.Value ?? "", ShowFirstFrame, MediaServerSelector.Instance);
}

[Obsolete("Use Play_Video.")]
public class PlayVideo : VideoAction
{
    protected override void Enter() => Play(VideoPlayer?.Value);
}

[Obsolete("Use Pause_Video.")]
public class PauseVideo : VideoAction
{
    protected override void Enter()
    {
        if (VideoPlayer?.Value is { Url: not "" } player) player.Pause();
        Finish();
    }
}

[Obsolete("Use Rewind_Video.")]
public class RewindVideo : VideoAction
{
    protected override void Enter()
    {
        if (VideoPlayer?.Value is { Url: not "" } player) player.Rewind();
        Finish();
    }
}

/// <summary>Does something with the film that an object shows.</summary>
public abstract class Video_Action : FilmAction
{
    public Var<SceneObject?>? VideoPlayer;
    [Output] public Var<bool> ValidGameObject = true;

    protected override bool HasPlayer => VideoPlayer is { } player && !(player.IsLiteral && player.Value == null);

    protected sealed override void Enter()
    {
        var player = VideoPlayer?.Value?.Get<VideoPlayer>();
        ValidGameObject.Value = player != null;
        if (player != null)
        {
            Act(player);
            return;
        }
        Log.Error("A video requires a non null gameobject which has a VideoPlayer component");
        Finish();
    }

    protected abstract void Act(VideoPlayer player);
}

/// <summary>Opens a film by its name, in the student's language if it can be had.</summary>
public class PrepVideo : Video_Action
{
    internal const string NoName = "You must specify a url";

    public Var<string>? VideoMediaName = "";

    /// <summary>Whether the first picture is shown; otherwise nothing is seen before it plays.</summary>
    public bool ShowFirstFrame;

    protected internal override string? ErrorCheck() => base.ErrorCheck() ?? (VideoMediaName == null ? NoName : null);

    protected override void Act(VideoPlayer player) =>
        Prepare(player, VideoMediaName?.Value ?? "", ShowFirstFrame, MediaServerSelector.Instance);
}

public class Play_Video : Video_Action
{
    /// <summary>How loud it is, from 0 to 1.</summary>
    public Var<float> Volume = 1;

    protected override void Act(VideoPlayer player)
    {
        player.SetVolume(Volume.Value);
        Play(player);
    }
}

public class Pause_Video : Video_Action
{
    protected override void Act(VideoPlayer player)
    {
        if (player.Url != "") player.Pause();
        Finish();
    }
}

/// <summary>Goes back to the first picture.</summary>
public class Rewind_Video : Video_Action
{
    protected override void Act(VideoPlayer player)
    {
        if (player.Url != "") player.Rewind();
        Finish();
    }
}
