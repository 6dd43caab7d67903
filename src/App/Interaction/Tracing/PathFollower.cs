using NVEAutomation;

namespace NV.Input;

/// <summary>Lets the student trace a path with a pen, and shows before how that is done.</summary>
public class PathFollower : Component, IAutomatable
{
    const float STEP = 0.025f;

    /// <summary>How many straight pieces lie between two points of a curve.</summary>
    const int RESOLUTION = 5;

    const string Traced = "CompletedPath";

    /// <summary>
    /// Start and end that are closer than this count as the same place. The end then counts only after some of the path has been traced.
    /// </summary>
    const float Closed = 0.15f;

    internal SceneObject _startObject;
    internal DropZone _endObject;

    /// <summary>Runs along the path to show it; a <see cref="Trail"/> lies on or below it.</summary>
    internal SceneObject _demoObject;

    /// <summary>How many seconds lie between two demonstrations.</summary>
    internal float _waitUntilRepeatTime = 2;

    /// <summary>The pen: it can be dragged, and draws with a <see cref="LineDrawer"/>.</summary>
    internal SceneObject _drawer;

    /// <summary>The template of the pen. Each path gets a new one, since the old pen stays with its line.</summary>
    internal SceneObject _drawerTemplate;
    internal AudioClip? _lineComplete, _badLineBleep;

    /// <summary>How fast a demonstration goes, in units a second.</summary>
    internal float _demoSpeed = 2;

    /// <summary>How far the pen may be from the path at its beginning; at the end it is half as much.</summary>
    internal float _tolerance = 0.5f;

    Dragable _draggable;
    Clickable _clickable;
    Collider? _collider;
    LineDrawer _line;
    Trail? _demoTrail;
    Routine? _demo, _wiring;
    MotionPath? _path;
    Vector3[] _pathPoints = [];
    Vector3 _nextPointPos;
    bool _drawing, _curvedPath;
    float _at;
    int _numIncorrectAttempts;

    /// <summary>Raised when the path has been traced to its end.</summary>
    public event Action? OnComplete;

    /// <summary>How much of the path has been traced after the next step.</summary>
    public float NextPoint => Math.Clamp(_at + STEP, 0, 1);

    /// <summary>The places of the object's children are the path.</summary>
    public void Setup(SceneObject pathParent, bool demoOnly, bool curvedPath) =>
        Setup([.. pathParent.Children.Select(point => point.Position)], demoOnly, curvedPath);

    public void Setup(Vector3[] linePath, bool demoOnly, bool curvedPath)
    {
        Unwire();
        (_pathPoints, _curvedPath, _numIncorrectAttempts, _drawing, _at) = (linePath, curvedPath, 0, false, 0);
        _path = new(linePath, curvedPath, RESOLUTION);
        _drawer.MoveTo(Object);
        _draggable = _drawer.Get<Dragable>()!;
        _clickable = _draggable.Clickable;
        _line = _drawer.GetAllBelow<LineDrawer>(withInactive: true).First();
        _collider = _endObject.Get<Collider>();

        _startObject.Position = linePath[0] - new Vector3(0, 0, 0.1f);
        _endObject.Object.Position = linePath[^1] - new Vector3(0, 0, 0.1f);
        Place(_drawer, linePath[0]);
        Place(_demoObject, linePath[0]);
        _drawer.IsActive = _demoObject.IsActive = _startObject.IsActive = true;
        _endObject.Object.IsActive = linePath.Length > 1;
        _line.Reset();
        _demoTrail.Live?.Clear();
        ShieldEnd();
        _clickable.DragStart += StartDrawing;
        _clickable.Drag += OnMove;
        _clickable.DragEnd += OnRelease;
        if (linePath.Length == 1) _clickable.PointerClick += StartDrawing;
        _wiring = Start(WireEnd());
        if (!demoOnly) AutomationManager.Instance.Live?.Track(this, false);
    }

    /// <summary>Shows how the path goes.</summary>
    /// <param name="numberOfLoops">Below zero, again and again.</param>
    /// <param name="callback">When it has been shown that often.</param>
    public void Demo(int numberOfLoops, Action? callback = null)
    {
        _demo?.Stop();
        _demoObject.IsActive = true;
        _demo = Start(Demonstrate(numberOfLoops, callback));
    }

    public void TraceLineActive(bool active) => _drawer.IsActive = active;
    public void StartEndPointsActive(bool active) => _startObject.IsActive = _endObject.Object.IsActive = active;
    public void ClearDemoTrails() => _demoTrail.Live?.Clear();

    /// <summary>Takes all lines away that have been drawn.</summary>
    public void Reset()
    {
        foreach (var traced in Object.Children.Where(child => child.Name == Traced).ToList()) traced.Destroy();
    }

    /// <summary>Traces the path for the auto-player. A wrong attempt stops half-way; the next one is right.</summary>
    public void Automate(bool useCorrect)
    {
        if (_path == null) return;
        var isWrong = !useCorrect && _numIncorrectAttempts <= 0;
        _numIncorrectAttempts = isWrong ? _numIncorrectAttempts + 1 : 0;
        var way = new List<Vector2>();
        for (var part = 0f; part <= (isWrong ? 0.5f : 1); part += STEP) way.Add(Flat(_path.At(part)));
        if (!isWrong) way.AddRange([Flat(_endObject.Object.Position), Flat(_endObject.Object.Position)]);
        AutomationManager.Instance.Live?.Track(way, 10);
    }

    protected override void Created() => _demoTrail = _demoObject.GetAllBelow<Trail>(withInactive: true).FirstOrDefault();

    protected override void Update() => Follow();

    /// <summary>Follows the pen along the path. In a long frame, that takes many steps.</summary>
    void Follow()
    {
        if (_path == null || !_drawing) return;
        var pen = Flat(_drawer.Position);
        var away = Vector2.Distance(pen, Flat(_path.At(_at)));
        for (float next; (next = Vector2.Distance(pen, Flat(_nextPointPos))) < away; away = next)
        {
            _at = NextPoint;
            _nextPointPos = _path.At(NextPoint);
        }
        if (_at > 0.2f) _collider.Live?.IsOn = true;
        if (away > (1 - Math.Max(_at - 0.5f, 0)) * _tolerance)
        {
            Play(_badLineBleep);
            StopDrawing();
        }
    }

    protected override void Destroyed() => Unwire();

    void StartDrawing(object? sender, PointerEventArgs e)
    {
        if (_path == null) return;
        (_drawing, _at) = (true, 0);
        _nextPointPos = _path.At(STEP);
        _line.LineColor = Color.White;
        _line.Reset();
        if (_pathPoints.Length > 1) return;
        Log.Info("Single point path!");
        Complete();
    }

    void OnMove(object? sender, PointerEventArgs e) => Follow();
    void OnRelease(object? sender, PointerEventArgs e) => StopDrawing();

    void StopDrawing()
    {
        if (!_drawing) return;
        ShieldEnd();
        _drawing = _line.Drawing = false;
        _line.LineColor = new(1, 0, 0, 1);
        _draggable.ReturnToStartPosition(forceReturn: true, withTween: true);
        AutomationManager.Instance.Live?.ResetAutomatables();
    }

    /// <summary>Where the path ends at its start, the end must not be reached at once.</summary>
    void ShieldEnd() => _collider.Live?.IsOn = Vector2.Distance(Flat(_startObject.Position), Flat(_endObject.Object.Position)) > Closed;

    /// <summary>Begins to listen one frame later, because the end has just moved below the pen.</summary>
    IEnumerator<Wait> WireEnd()
    {
        yield return Wait.Frame;
        _endObject.OnEnterDropZone += OnEnd;
    }

    void OnEnd(object? sender, GameObjectArgs e)
    {
        if (!_curvedPath || _at >= 0.35f) Complete();
    }

    void Complete()
    {
        Unwire();
        StartEndPointsActive(false);
        _line.SetPoint(_endObject.Object.Position);
        _demoObject.IsActive = _drawing = false;
        ClearDemoTrails();
        Play(_lineComplete);
        _line.LineColor = new(0, 1, 0, 1);
        _line.IsOn = false;
        _path = null;

        Dragable.Selected = null; // else it would go back, as from a line that was wrong
        _draggable.IsOn = false;
        _drawer.Name = Traced;
        _drawer.Position += new Vector3(0, 0, 0.1f);
        _drawer = _drawerTemplate.Copy(Object);
        (_drawer.Name, _drawer.IsActive) = ("Drawer", false);
        AutomationManager.Instance.Live?.Remove(this, false);
        Callbacks.Run(OnComplete);
    }

    void Unwire()
    {
        _demo?.Stop();
        _wiring?.Stop();
        _endObject.Live?.UnWire();
        if (_clickable.Live is not { } clickable) return;
        clickable.DragStart -= StartDrawing;
        clickable.Drag -= OnMove;
        clickable.DragEnd -= OnRelease;
        clickable.PointerClick -= StartDrawing;
    }

    IEnumerator<Wait> Demonstrate(int numberOfLoops, Action? callback)
    {
        var (path, isRepeated) = (_path!, numberOfLoops is < 0 or > 1);
        if (path.Length == 0) // there is no way to wait for
        {
            Callbacks.Run(callback);
            callback = null;
        }
        for (var left = isRepeated ? numberOfLoops : 1; left != 0; left--)
        {
            Place(_demoObject, _pathPoints[0]);
            ClearDemoTrails();
            if (path.Length > 0) yield return Tween.Follow(_demoObject, path, path.Length / _demoSpeed, isFacing: true).Ease(Ease.Linear);
            ClearDemoTrails();
            if (isRepeated) yield return Wait.Seconds(_waitUntilRepeatTime);
        }
        Callbacks.Run(callback);
    }

    static void Place(SceneObject target, Vector3 place)
    {
        Tweens.Grab(target);
        target.Position = place;
    }

    static void Play(AudioClip? clip)
    {
        if (clip.Live is { } sound) AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound, 1);
    }

    static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
