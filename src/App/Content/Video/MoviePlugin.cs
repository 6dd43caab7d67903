namespace NV.Scripts.Video;

/// <summary>Shows films. Calls that can't be carried out at the moment are ignored.</summary>
public abstract class MoviePlugin : IDisposable
{
    /// <summary>Whether the film has made no progress for a while.</summary>
    public bool ExperiencingIssues;

    /// <summary>Whether the whole application is paused.</summary>
    public bool PauseSceenActive;

    /// <summary>How many seconds a film has to come.</summary>
    public int Timeout = 15;
    public string Url = "";
    public bool DebugLogging;

    public virtual bool HasIssues => ExperiencingIssues;

    /// <summary>Prepares the film on an object with a sprite.</summary>
    /// <param name="callback">Once, when it is ready or given up.</param>
    /// <param name="showfirstframe">Its first picture is shown at once, and not only when it plays.</param>
    public abstract IEnumerator<Wait> InitializeVideo(SceneObject displayObject, Action? callback, bool showfirstframe);

    public abstract void Play();
    public abstract void Pause();

    /// <summary>Goes back to the start. A film that has ended needs that before it can play again.</summary>
    public abstract void Rewind();

    /// <param name="callback">Once, when it has ended, was skipped or given up.</param>
    public abstract IEnumerator<Wait> WaitForFinish(Action? callback);

    /// <summary>Sets how loud it is, from 0 to 1.</summary>
    public abstract void SetVolume(float volume);

    /// <summary>Called every frame.</summary>
    public virtual void Tick() { }

    /// <summary>Ends the film; it counts as seen.</summary>
    public abstract void Skip();
    public virtual void Dispose() => GC.SuppressFinalize(this);
}
