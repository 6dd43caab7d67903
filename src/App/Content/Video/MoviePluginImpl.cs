using System.Globalization;
using AssetBundles;
using NV.Video;

namespace NV.Scripts.Video;

/// <summary>
/// Shows films with the engine's player. A film that fails is opened again a few times, and then replaced by its still. A film that stands
/// still is first reported, and later given up, so that nobody waits for ever. A film that somebody has paused may stand still.
/// </summary>
public class MoviePluginImpl : MoviePlugin
{
    const int MostRetries = 3;
    const double EndTolerance = 0.001;

    readonly float _checkDuration = 3;

    /// <summary>After how many seconds without progress the problem is reported, and after how many the film is given up.</summary>
    public float StuckFrameIssueTolerance = 10, StuckFrameTolerance = 30;

    bool _frameReady, _prepared, _finished, _skipped, _playCalled, _isPaused, _isAwaited, _stalled, _isStalling, _failedToInit;
    bool _firstRun = true;
    FilmPlayer? _mediaPlayer;
    Sprite? _renderer;
    double _currentTime, _nextCheckTime;

    /// <summary>How far the film was seen. If it fails, it is opened again at that time.</summary>
    double _reached;
    float _stallTimer, _currentCheckMultiplier = 1, _volume = 1;
    int _retryCount;
    CuePoint[] _captions = [];
    int _nextCaption;

    bool IsFinished => _skipped || _finished;
    bool ShouldBePlaying => _playCalled && !IsFinished && !_isPaused;

    /// <summary>Whether there is nothing to wait for, or not any more.</summary>
    bool IsStalled => Url == "" || _failedToInit || _stalled;

    public override IEnumerator<Wait> InitializeVideo(SceneObject displayObject, Action? callback, bool showfirstframe)
    {
        _frameReady = _prepared = _finished = _skipped = _playCalled = _isPaused = _isAwaited = _isStalling = _failedToInit = false;
        ResetStallTimer();
        (_retryCount, _reached) = (0, 0);
        if (_mediaPlayer == null) Connect(displayObject);
        _renderer.Live?.IsOn = false;
        foreach (var wait in FindStill()) yield return wait;
        Debug($"Playing video: {Url}");
        _mediaPlayer!.Open(Url);
        Debug("Waiting for video to prep.");
        while (!IsStalled && !_prepared) yield return Wait.Frame;
        if (_prepared) Debug("Video is prepped.");
        if (showfirstframe)
        {
            Debug("Showing first frame.");
            while (!IsStalled && !_frameReady) yield return Wait.Frame;
            if (_frameReady) Debug("Wait for First Frame complete.");
        }
        ResetProblem();
        if (showfirstframe) _renderer.Live?.IsOn = true;
        _firstRun = false;
        Callbacks.Run(callback);
    }

    /// <summary>Whether <see cref="Play"/> would start the film.</summary>
    public bool CanVideoBePlayed() => !PauseSceenActive && !IsStalled && _prepared;

    public override void Play()
    {
        PauseSceenActive = GlobalEventManager.Instance is { IsPaused: true };
        if (!CanVideoBePlayed()) return;
        if (_finished) Rewind();
        _renderer.Live?.IsOn = true;
        _finished = _skipped = _isPaused = false;
        _playCalled = true;
        SetVolume(_volume);
        _mediaPlayer.Live?.Play();
    }

    public override void Pause()
    {
        _isPaused = true;
        _mediaPlayer.Live?.Pause();
    }

    public override void Rewind()
    {
        _finished = _playCalled = _isPaused = false;
        (_nextCaption, _reached) = (0, 0);
        _mediaPlayer.Live?.Rewind();
    }

    public override void Skip()
    {
        _skipped = true;
        _playCalled = false;
        _mediaPlayer.Live?.Pause();
        EndCaptions();
    }

    /// <summary>Sets how loud films are. They speak: whoever wants quiet voices means theirs, too.</summary>
    public override void SetVolume(float volume)
    {
        _volume = volume;
        _mediaPlayer.Live?.Volume = volume * (AudioManager.Instance.Live?.InstructionVolume ?? 1);
    }

    public override IEnumerator<Wait> WaitForFinish(Action? callback)
    {
        _isAwaited = true;
        while (!IsFinished && !IsStalled) yield return Wait.Frame;
        _isAwaited = false;
        Debug(IsStalled ? "Stalled while waiting to finish; exiting early" : "Video has finished");
        ResetProblem();
        Callbacks.Run(callback);
    }

    /// <summary>
    /// Checks that the film makes progress: while it is prepared, while it plays, and while somebody waits for a film that hasn't begun.
    /// </summary>
    public override void Tick()
    {
        if (_mediaPlayer == null || IsStalled || IsFinished) return;
        if (_prepared && !ShouldBePlaying && (!_isAwaited || _playCalled)) return;
        var time = _mediaPlayer.Position;
        if (ShouldBePlaying && time > 0) ShowCaptions(time); // else it is being opened again
        if (ShouldBePlaying && time != _currentTime)
        {
            if (_isStalling) Debug("Stalled video recovered, continuing.");
            _currentTime = time;
            ResetStallTimer();
            TimerManager.Instance?.RestartTimeoutTimer(preservePauseCount: true); // whoever watches has nothing to do
            return;
        }
        _stallTimer += Clock.Delta;
        if (_stallTimer > StuckFrameIssueTolerance && !_isStalling) BeginStall();
        if (_isStalling && ShouldBePlaying && time < _mediaPlayer.Length - EndTolerance && Clock.Now >= _nextCheckTime) ForceReplay();
        if (_stallTimer > StuckFrameTolerance) GiveUp();
    }

    /// <summary>Closes the film, so that none is open any more.</summary>
    public void Close()
    {
        Url = "";
        _mediaPlayer.Live?.Close();
        EndCaptions();
    }

    public override void Dispose()
    {
        Close();
        base.Dispose();
    }

    void Connect(SceneObject displayObject)
    {
        if (!_firstRun) Log.Error("The media player is missing after the first run.");
        _renderer = displayObject.Get<Sprite>();
        _mediaPlayer = displayObject.GetOrAdd<FilmPlayer>();
        _mediaPlayer.Told += HandleEvent;
        if (FlagManager.Instance.Live?.GetFlag(FlagManager.FLAG_KEY_VIDEO_STALL_VALUES)?.Attachment is not { } limits) return;
        StuckFrameIssueTolerance = Seconds("issueTime") ?? StuckFrameIssueTolerance;
        StuckFrameTolerance = Seconds("stallTime") ?? StuckFrameTolerance;

        float? Seconds(string key) =>
            float.TryParse(limits[key]?.ToString(), CultureInfo.InvariantCulture, out var seconds) && seconds > 0 ? seconds : null;
    }

    /// <summary>Finds what replaces the film in the activity's bundle: its still, its sound and its captions.</summary>
    IEnumerator<Wait> FindStill()
    {
        (_captions, _nextCaption) = ([], 0);
        var name = VideoJsonReader.Instance.NameOf(Url);
        if (name == "" || AssetBundleManager.Instance is not { } bundles) yield break;
        var still = bundles.LoadAssetAsync<Picture>(name, supressFileNotFound: true, limitToCurrentActivity: true);
        var sound = bundles.LoadAssetAsync<AudioClip>(name, supressFileNotFound: true, limitToCurrentActivity: true);
        var captions = bundles.LoadAssetAsync<TextAsset>(name + ".json", supressFileNotFound: true, limitToCurrentActivity: true);
        while (!still.IsComplete() || !sound.IsComplete() || !captions.IsComplete()) yield return Wait.Frame;
        (_mediaPlayer!.Still, _mediaPlayer.StillSound) = (still.Result, sound.Result);
        _captions = [.. (CuePointManager.Instance?.CuePointCalculate(null, captions.Result, null) ?? [])
            .Where(static cue => cue.Type == CuePointTypes.Subtitle)];
    }

    void ShowCaptions(double time)
    {
        if (time < _reached - 1) _nextCaption = _captions.Count(cue => cue.Time < time); // its server could only begin anew
        _reached = time;
        if (_nextCaption < _captions.Length && _captions[_nextCaption].Time <= time)
            CuePointManager.Instance?.Show(_captions[_nextCaption++]);
    }

    void EndCaptions()
    {
        if (_nextCaption > 0) CuePointManager.Instance?.CompletedAudio();
        _nextCaption = 0;
    }

    void HandleEvent(object? sender, FilmNews news)
    {
        Debug($"Event received: {news}, {_mediaPlayer.Live?.Address}");
        switch (news)
        {
            case FilmNews.Ready:
                _prepared = true;
                if (ShouldBePlaying && !PauseSceenActive) _mediaPlayer!.Play(); // it had to be opened again
                break;
            case FilmNews.FirstPicture: _frameReady = true; break;
            case FilmNews.Finished:
                Debug($"Video has finished playing: {_mediaPlayer.Live?.Address}");
                _finished = true;
                EndCaptions();
                break;
            case FilmNews.Failed: HandleError(news); break;
        }
    }

    void HandleError(FilmNews error)
    {
        var path = _mediaPlayer.Live?.Address is { Length: > 0 } address ? address : "UNINITIALIZED_VIDEO";
        Log.Info($"[Film] Video Encountered An Error: {error} when playing video: {path}");
        if (_retryCount < MostRetries)
        {
            _retryCount++;
            Debug($"Retrying video after error {error}");
            ExperiencingIssues = true;
            _mediaPlayer!.Open(Url, from: _reached);
            return;
        }
        Log.Warning("[Film] Failed to initialize video " + path);
        _retryCount = 0;
        ResetProblem();
        if (_mediaPlayer!.TakeStill()) return;
        if (ShouldBePlaying) Skip();
        else _failedToInit = true;
    }

    /// <summary>Begins to wait for a film that stands still. One that never came isn't waited for if its still can be seen.</summary>
    void BeginStall()
    {
        if (!_prepared && _mediaPlayer!.TakeStill())
        {
            ResetProblem();
            return;
        }
        _isStalling = ExperiencingIssues = true;
        _nextCheckTime = Clock.Now + _checkDuration * _currentCheckMultiplier;
        Debug("Stalled video, showing issue UI");
    }

    void ForceReplay()
    {
        Debug("Forcing a replay due to stalled frame.");
        _nextCheckTime = Clock.Now + _checkDuration * _currentCheckMultiplier++;
        _mediaPlayer!.Play();
    }

    void GiveUp()
    {
        Debug("Stalled video, giving up, skipping video.");
        if (ShouldBePlaying) Skip();
        else _stalled = true;
        ResetProblem();
    }

    void ResetStallTimer()
    {
        if (_stalled) Log.Info("[Film] Resetting stall timer");
        _stalled = false;
        ResetProblem();
    }

    void ResetProblem()
    {
        _stallTimer = 0;
        _isStalling = ExperiencingIssues = false;
    }

    void Debug(string message)
    {
        if (DebugLogging) Log.Info("[Film] " + message);
    }
}
