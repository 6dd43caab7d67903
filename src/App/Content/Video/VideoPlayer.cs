using NV.Settings;

namespace NV.Scripts.Video;

/// <summary>Shows films on its object's sprite, and follows the pauses and skips of the whole application.</summary>
public class VideoPlayer : Component, IGivesWay
{
    MoviePluginImpl _plugin = null!;
    bool _isWired, _isPlaying, _isHeld, _hadIssues;

    public string Url => _plugin.Url;

    /// <param name="callback">When it can be played, or will never be.</param>
    public void InitializeVideo(string url, Action? callback, bool showfirstframe)
    {
        _plugin.DebugLogging = EnginePreferencesProvider.Instance.GetBoolean(PreferenceKeys.VideoLogging)
            || FlagManager.Instance.Live?.GetFlag(FlagManager.FLAG_KEY_ENABLE_VIDEO_LOGGING)?.VariantKey == "Enabled";
        Wire();
        _isPlaying = false;
        _plugin.Url = url;
        Start(_plugin.InitializeVideo(Object, callback, showfirstframe));
    }

    /// <summary>
    /// Opens a film of the activity by its name, and shows how it begins. False if there is none of that name: then nothing is seen.
    /// </summary>
    public bool Open(string film, Action? callback)
    {
        if (NV.Video.VideoJsonReader.Instance.VideoPath(film) is not { } path)
        {
            Close();
            return false;
        }
        InitializeVideo($"{MediaServerSelector.Instance.Live?.GetVideoMediaServer().TrimEnd('/')}/{path}", callback, showfirstframe: true);
        return true;
    }

    /// <summary>Puts away the film that was there. Whoever waits for it goes on.</summary>
    public void Close() => _plugin.Close();

    /// <summary>Shows how a film begins in the place of a picture, and as wide as that. Null if there is none of that name.</summary>
    public static VideoPlayer? In(Sprite place, string film)
    {
        var player = new VideoPlayer();
        place.Object.Add(player);
        if (player.Open(film, null))
        {
            place.Size = new(place.Size.X, place.Size.X * 9 / 16);
            return player;
        }
        player.Destroy();
        return null;
    }

    /// <summary>Whether it can be played: not while it is being prepared, and never when it can't be shown.</summary>
    public bool CanVideoBePlayed() => _plugin.CanVideoBePlayed();

    public void Play()
    {
        AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.Instruction); // nobody talks over it
        Wire();
        _isPlaying = true;
        _plugin.Play();
        Start(_plugin.WaitForFinish(Unwire));
    }

    public void WaitForFinish(Action? callback) => Start(_plugin.WaitForFinish(callback));

    /// <summary>
    /// Shows the film from its start, and is over when the film is, or when nobody can see it any more. Another one that plays ends: both
    /// speak.
    /// </summary>
    public IEnumerator<Wait> PlayThrough()
    {
        var isOver = false;
        foreach (var other in Scenes.FindAll<VideoPlayer>())
            if (other != this) other.BreakOff();
        Rewind();
        Play();
        WaitForFinish(() => isOver = true);
        while (!isOver && this.Live is { IsWorking: true }) yield return Wait.Frame;
    }

    /// <summary>Lets whoever waits for the film go on. One that has given way to a voice doesn't go on after that.</summary>
    internal void BreakOff()
    {
        if (!_isPlaying) return;
        _isPlaying = false;
        _plugin.Skip();
    }

    public void Pause()
    {
        _isPlaying = false;
        _plugin.Pause();
    }

    bool IGivesWay.Hold()
    {
        if (!_isPlaying || _isHeld || !Object.IsActiveInScene) return false;
        _plugin.Pause();
        return _isHeld = true;
    }

    void IGivesWay.GoOn()
    {
        if (_isHeld && _isPlaying && Object.IsActiveInScene) _plugin.Play();
        _isHeld = false;
    }

    public void Rewind() => _plugin.Rewind();
    public void SetVolume(float volume) => _plugin.SetVolume(volume);

    protected override void Created()
    {
        _plugin = new MoviePluginImpl();
        FilmPlayer.Prepare();
    }

    protected override void Started() => _plugin.Timeout = EnginePreferencesProvider.Instance.GetInt(PreferenceKeys.MediaTimeout);

    protected override void Update()
    {
        _plugin.Tick();
        if (_plugin.HasIssues == _hadIssues) return;
        _hadIssues = _plugin.HasIssues;
        if (_hadIssues) Diagnostics.Instance.Live?.AddProblem(this);
        else Diagnostics.Instance.Live?.ClearProblem(this);
    }

    protected override void Destroyed()
    {
        if (_hadIssues) Diagnostics.Instance.Live?.ClearProblem(this);
        _plugin.Dispose();
        Unwire();
    }

    void Wire()
    {
        if (_isWired || GlobalEventManager.Instance is not { } hub) return;
        _isWired = true;
        hub.OnPause += PauseWithAll;
        hub.OnPauseEnd += ResumeWithAll;
        hub.Skip += Skip;
    }

    void Unwire()
    {
        if (!_isWired) return;
        (_isWired, _isPlaying) = (false, false);
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.OnPause -= PauseWithAll;
        hub.OnPauseEnd -= ResumeWithAll;
        hub.Skip -= Skip;
    }

    void PauseWithAll(object? sender, EventArgs e)
    {
        _plugin.PauseSceenActive = true;
        if (_isPlaying) _plugin.Pause();
    }

    void ResumeWithAll(object? sender, EventArgs e)
    {
        _plugin.PauseSceenActive = false;
        if (_isPlaying && !_isHeld && Object.IsActiveInScene) _plugin.Play();
    }

    void Skip(object? sender, EventArgs e) => _plugin.Skip();
}
