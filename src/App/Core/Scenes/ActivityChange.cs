namespace NV.Managers;

/// <summary>
/// One change of activity, from the wish to the scene: it fetches the content, waits until the scene may come, and lets it take the place
/// of those before it. Once another change is wanted, it takes along what it has fetched and disturbs nobody.
/// </summary>
/// <param name="before">The change before it, which may still be placing its scene: that is quick, and can't be stopped half-way.</param>
sealed class ActivityChange(string activity, ActivityChange? before)
{
    readonly SceneLoader _loader = SceneLoader.Instance!;
    bool _isFetched, _isPlacing, _mayPlace, _isOver;

    /// <summary>Another one is wanted.</summary>
    public bool IsDropped { get; private set; }

    /// <summary>Its scene could not be loaded; the earlier one is still there.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>It goes on by itself, and the student can only wait for it.</summary>
    public bool IsAwaited => !IsDropped && !_isOver && (_mayPlace || !_isFetched);

    /// <summary>The scene may come as soon as its content is there.</summary>
    public void Place() => _mayPlace = true;

    public void Drop()
    {
        IsDropped = true;
        if (_isPlacing) _loader.StopWaiting();
        else _loader.DropContent(activity);
    }

    /// <param name="onFetched">Tells that the scene may come now; whoever wants it at once answers by <see cref="Place"/>.</param>
    /// <param name="onPlacing">The first scene is about to go.</param>
    /// <param name="onFailed">Tells why, and whether something did not come.</param>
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
            yield return Wait.Frame; // whoever has just asked for it may still have something to do
            if (!IsDropped) onFailed("Error loading bundles for scene: " + activity, isMissing);
        }
    }
}
