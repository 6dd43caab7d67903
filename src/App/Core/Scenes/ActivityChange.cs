namespace NV.Managers;

/// <summary>
/// One change of activity, from the request until the new scene is there. It fetches the content, waits until the scene may appear, and
/// then replaces the scenes before it. If another change is requested meanwhile, this one drops what it has fetched, and has no other
/// effect.
/// </summary>
/// <param name="before">The change before it. That may still be placing its scene, which is quick and can't be stopped half-way.</param>
sealed class ActivityChange(string activity, ActivityChange? before)
{
    readonly SceneLoader _loader = SceneLoader.Instance!;
    bool _isFetched, _isPlacing, _mayPlace, _isOver;

    /// <summary>Whether another change has been requested since.</summary>
    public bool IsDropped { get; private set; }

    /// <summary>Whether its scene could not be loaded; the earlier one is still there.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether the change goes on by itself; the student can only wait.</summary>
    public bool IsAwaited => !IsDropped && !_isOver && (_mayPlace || !_isFetched);

    /// <summary>Lets the scene come as soon as its content is there.</summary>
    public void Place() => _mayPlace = true;

    public void Drop()
    {
        IsDropped = true;
        if (_isPlacing) _loader.StopWaiting();
        else _loader.DropContent(activity);
    }

    /// <param name="onFetched">Called when the scene may appear. To let it appear at once, call <see cref="Place"/> there.</param>
    /// <param name="onPlacing">Called just before the first old scene goes.</param>
    /// <param name="onFailed">Gets the reason, and whether a file didn't arrive.</param>
    public IEnumerator<Wait> Run(Action onFetched, Action onPlacing, Action onPlaced, Action<string, bool> onFailed)
    {
        while (before is { _isPlacing: true }) yield return Wait.Frame;
        before = null;
        if (IsDropped) yield break;
        foreach (var wait in _loader.PreloadScene(activity, -1, false))
        {
            yield return wait;
            if (IsDropped) break;
        }
        if (IsDropped) yield break;
        _isFetched = true;
        onFetched();
        while (!_mayPlace && !IsDropped) yield return Wait.Frame;
        if (IsDropped) yield break;

        HasFailed = !_loader.HasContent(activity);
        if (!HasFailed)
        {
            _isPlacing = true;
            onPlacing();
            yield return _loader.Start(_loader.TransitionToScene(activity));
            _isPlacing = false;
            if (IsDropped) yield break;
            HasFailed = !_loader.HasLoaded;
        }
        _isOver = true;
        if (!HasFailed) onPlaced();
        else
        {
            var isMissing = _loader.IsMissing(activity);
            _loader.DropContent(activity);
            yield return Wait.Frame; // whoever asked for the change may have something left to do in this frame
            if (!IsDropped) onFailed("Error loading bundles for scene: " + activity, isMissing);
        }
    }
}
