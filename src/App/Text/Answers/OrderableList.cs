using System.Globalization;
using NV.Input;

namespace NV.Engine;

/// <summary>
/// Lines that are dragged into their right order; answer i is right when the line that belongs in place i stands there. The others make
/// room for the one that is held. It begins in any order but the right one.
/// </summary>
public class OrderableList : MultiAnswerBase, IDropPlaces
{
    const float SwapTime = 0.15f, AutomationTime = 0.1f;
    const int MostWrongOrders = 2;

    /// <summary>The line that is copied; it has a pointer component and can be dragged.</summary>
    internal OrderableElement _elementPrefab = null!;

    /// <summary>What is seen of each place; its text is the number.</summary>
    internal SceneObject? _placePrefab;
    internal Color _BgColor = Color.White;

    /// <summary>The held line takes another one's place when it comes as near as this, on the way there.</summary>
    public float LeadAheadAmount = 0.1f;

    /// <summary>The lines in their right order, and their objects as they stand.</summary>
    readonly List<OrderableElement> _elements = [];
    List<SceneObject> _objectsInOrdering = [];
    List<Vector3> _objectsPositions = [];
    List<string> _offered = [];
    readonly List<SceneObject> _places = [];
    Vector2 _normalizedDirection;
    LayoutGroup _layout = null!;
    int selected = -1, _numIncorrectAttempts;
    bool _modified;

    /// <summary>Raised when a line has been let go.</summary>
    public event EventHandler<PointerEventArgs>? OrderChanged;

    public override bool IsAskable => _elements.DistinctBy(element => element.Text).Count() > 1;

    /// <summary>How much was done: 1 once the order was changed.</summary>
    public override int NumberSelected => _modified ? 1 : 0;
    public override bool AreAllCorrect => !GetStudentAnswers().Contains(false);
    public override ScoredQuestionType RecordType => ScoredQuestionType.OrderMatters;
    public override List<string> ChosenTexts => [.. _objectsInOrdering.Select(line => line.Get<OrderableElement>()!.Text)];
    public override List<string> RightTexts => [.. _elements.Select(element => element.Text)];
    public override List<string> WrongTexts => [];
    public override List<string> OfferedTexts => _offered;

    IEnumerable<SceneObject> IDropPlaces.Places => _places;

    /// <param name="lines">In their right order.</param>
    /// <param name="elementNames">Left out, they are called "line0", "line1" and so on.</param>
    public void Setup(string[] lines, string[]? elementNames)
    {
        foreach (var old in _elements.Select(element => element.Object).Concat(_places)) old.Destroy();
        _elements.Clear();
        _places.Clear();
        foreach (var (i, line) in lines.Index()) AddElement(line, elementNames?.ElementAtOrDefault(i));
        var height = _elements.Select(element => element.Height).DefaultIfEmpty().Max(); // equal, so that any fits everywhere
        foreach (var element in _elements) element.Object.Rectangle!.Size = element.Object.Rectangle.Size with { Y = height };
        SetHeight(_elements.Count * (height + _layout.Padding));
        CorrectState = [.. _elements.Select(_ => false)];
        _objectsInOrdering = InWrongOrder([.. _elements.Select(element => element.Object)]);
        MatchTwins();
        _offered = ChosenTexts;
        _layout.Layout(_objectsInOrdering);
        _objectsPositions = [.. _objectsInOrdering.Select(line => line.LocalPosition)];
        AddPlaces(height);
        foreach (var line in _objectsInOrdering) line.Index = Object.Children.Count - 1;
        (_modified, selected) = (false, -1);
        TrackAutomation();
    }

    public OrderableElement AddElement(string text, string? elementName)
    {
        var line = _elementPrefab.Object.Copy(Object, name: elementName ?? $"line{_elements.Count}");
        line.IsActive = true;
        var element = line.Get<OrderableElement>()!;
        (element.BgColor, element.Text) = (_BgColor, text);
        element.Clickable.DragStart += OnDragStart;
        element.Clickable.Drag += OnDrag;
        element.Clickable.DragEnd += OnDragEnd;
        element.SetHintNumber(_elements.Count + 1);
        _elements.Add(element);
        return element;
    }

    public override List<bool> GetStudentAnswers() => [.. _elements.Select((element, i) => _objectsInOrdering[i] == element.Object)];
    public override List<bool> GetCorrectStates() => GetStudentAnswers();
    public string[] GetStudentObjectNameResponseOrder() => [.. _objectsInOrdering.Select(line => line.Name)];

    /// <summary>Does nothing: no line can be taken out of the order.</summary>
    public override void SetAnswerOn(int answerId, bool on, bool keepCorrects) { }

    public override void HighlightAll(ElementType type, Color color, bool forceClick, bool additive)
    {
        if (forceClick) ShowHints();
        var answers = GetStudentAnswers();
        foreach (var (i, element) in _elements.Index())
        {
            if (type == ElementType.All || type == (answers[i] ? ElementType.Correct : ElementType.Incorrect)) element.BgColor = color;
            else if (!additive) element.BgColor = _BgColor;
        }
    }

    public override void LockInAnswers()
    {
        _modified = false;
        foreach (var (element, isRight) in _elements.Zip(GetCorrectStates()))
        {
            element.Clickable.Enabled = !isRight;
            element.SetCorrect(isRight);
        }
    }

    public override void ShowRight()
    {
        Arrange([.. _elements.Select(element => element.Object)], SwapTime);
        LockInAnswers();
    }

    public void HideIncorrectMarks()
    {
        foreach (var element in Misplaced) element.HideMark();
    }

    public void ShowHints()
    {
        foreach (var element in Misplaced) element.ShowHint();
    }

    /// <summary>Orders the lines for the auto-player. Told to answer wrongly, it does so twice, and then rightly.</summary>
    public override void Automate(bool useCorrect)
    {
        if (_elements.Count == 0) return;
        var first = Misplaced.Select(element => element.Object).FirstOrDefault() ?? _elements[0].Object;
        Arrange(Wanted(useCorrect), AutomationTime);
        selected = _objectsInOrdering.IndexOf(first);
        OnDragEnd(this, new() { EventData = new() { Pressed = first } });
    }

    public override IEnumerable<HandMove> Moves(bool useCorrect)
    {
        var wanted = Wanted(useCorrect);
        if (wanted.SequenceEqual(_objectsInOrdering)) wanted = Wanted(true); // nobody can hand in what hasn't been touched
        foreach (var (i, line) in wanted.Index())
            if (_objectsInOrdering[i] != line) yield return new(line, Place: _places[i]);
    }

    protected override void Created()
    {
        _layout = Get<LayoutGroup>()!;
        var direction = _layout.LayoutDirection;
        _normalizedDirection = direction.Length() > 0.00001f ? Vector2.Normalize(direction) : default;
        _elementPrefab.Object.Get<Dragable>()!.ConstraintVector = direction;
    }

    protected override string TextOf(int answer) => _elements[answer].Text;

    IEnumerable<OrderableElement> Misplaced => _elements.Where((element, i) => _objectsInOrdering[i] != element.Object);

    /// <summary>The order that the auto-player makes. Told to be wrong, it is so twice, and then right.</summary>
    List<SceneObject> Wanted(bool useCorrect)
    {
        var isRight = useCorrect || _numIncorrectAttempts == MostWrongOrders;
        _numIncorrectAttempts = isRight ? 0 : _numIncorrectAttempts + 1;
        var right = _elements.Select(element => element.Object).ToList();
        if (isRight) return right;
        var movable = Misplaced.Select(element => element.Object).ToList(); // others may be locked in
        var others = new Queue<SceneObject>(InWrongOrder(movable));
        return [.. right.Select(line => movable.Contains(line) ? others.Dequeue() : line)];
    }

    void OnDragStart(object? sender, PointerEventArgs e)
    {
        var held = ((Clickable)sender!).Object;
        selected = _objectsInOrdering.IndexOf(held);
        held.Index = Object.Children.Count - 1; // above the others
        foreach (var element in _elements) element._xMark.IsActive = false; // it is about the last order; hints are about the right one
    }

    void OnDrag(object? sender, PointerEventArgs e)
    {
        if (selected < 0 || ((Clickable)sender!).Object != _objectsInOrdering[selected]) return; // the line taken last makes its way
        var held = _objectsInOrdering[selected];
        var place = Math.Clamp(Along(held.LocalPosition), Along(_objectsPositions[0]), Along(_objectsPositions[^1]));
        held.LocalPosition = _objectsPositions[0] + new Vector3(_normalizedDirection * (place - Along(_objectsPositions[0])), 0);
        // one way at a time: two places that are close together would change for ever
        var hasMoved = false;
        while (Neighbour(-1) is >= 0 and var previous && place - LeadAheadAmount <= Along(_objectsPositions[previous]))
        {
            Swap(previous);
            hasMoved = true;
        }
        while (!hasMoved && Neighbour(1) is >= 0 and var next && place + LeadAheadAmount >= Along(_objectsPositions[next])) Swap(next);
    }

    void OnDragEnd(object? sender, PointerEventArgs e)
    {
        if (selected < 0) return;
        _modified = true;
        var held = (sender as Clickable)?.Object ?? _objectsInOrdering[selected]; // another hand may have taken another one meanwhile
        Tweens.Grab(held);
        held.LocalPosition = _objectsPositions[_objectsInOrdering.IndexOf(held)];
        MatchTwins();
        OrderChanged.RaiseEvent(this, e);
    }

    /// <summary>How far a place lies along the list.</summary>
    float Along(Vector3 position) => Vector2.Dot(new(position.X, position.Y), _normalizedDirection);

    /// <summary>The nearest place before or after the held line whose own line may move; −1 when there is none.</summary>
    int Neighbour(int step)
    {
        for (var i = selected + step; i >= 0 && i < _objectsInOrdering.Count; i += step)
            if (_objectsInOrdering[i].Get<Clickable>()!.IsOn) return i;
        return -1;
    }

    void Swap(int place)
    {
        var other = _objectsInOrdering[place];
        (_objectsInOrdering[selected], _objectsInOrdering[place]) = (other, _objectsInOrdering[selected]);
        Tween.MoveLocal(other, _objectsPositions[selected], SwapTime);
        selected = place;
    }

    void Arrange(List<SceneObject> lines, float seconds)
    {
        _objectsInOrdering = lines;
        foreach (var (line, position) in lines.Zip(_objectsPositions)) Tween.MoveLocal(line, position, seconds);
    }

    void AddPlaces(float height)
    {
        if (_placePrefab.Live is not { } prefab) return;
        foreach (var (i, position) in _objectsPositions.Index())
        {
            var place = prefab.Copy(Object, name: $"Place {i + 1}");
            place.IsActive = true;
            place.Rectangle!.Size = place.Rectangle.Size with { Y = height };
            place.LocalPosition = position;
            place.GetBelow<Label>()?.Text = (i + 1).ToString(CultureInfo.InvariantCulture);
            _places.Add(place);
        }
    }

    /// <summary>Lets lines that say the same exchange their parts: any is right in the place of another.</summary>
    void MatchTwins()
    {
        for (var i = 0; i < _elements.Count; i++)
        {
            OrderableElement wanted = _elements[i], found = _objectsInOrdering[i].Get<OrderableElement>()!;
            if (found == wanted || found.Text != wanted.Text) continue;
            var other = _elements.IndexOf(found);
            (_elements[i], _elements[other]) = (found, wanted);
            (found.Object.Name, wanted.Object.Name) = (wanted.Object.Name, found.Object.Name);
            found.SetHintNumber(i + 1);
            wanted.SetHintNumber(other + 1);
        }
    }

    /// <summary>Mixes lines so that their order is wrong. Those that all say the same have no wrong one.</summary>
    static List<SceneObject> InWrongOrder(List<SceneObject> lines)
    {
        List<SceneObject> mixed = [.. lines];
        mixed.Shuffle();
        if (mixed.Select(TextOf).SequenceEqual(lines.Select(TextOf))
            && mixed.FindLastIndex(line => TextOf(line) != TextOf(mixed[0])) is >= 0 and var other)
            (mixed[0], mixed[other]) = (mixed[other], mixed[0]);
        return mixed;

        static string TextOf(SceneObject line) => line.Get<OrderableElement>()!.Text;
    }
}
