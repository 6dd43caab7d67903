namespace NV.Activities.dividiendosonidosintroduccion;

/// <summary>
/// A word whose parts hang together, until one after the other is knocked off, flies to its place in a row on the left, and is heard.
/// </summary>
public class TakenApart : Component
{
    protected const float FlightTime = 0.5f;

    /// <summary>Holds what is left, to be tapped. The parts stand on it.</summary>
    internal SceneObject _rest = null!;

    /// <summary>The bits that fly off with each part.</summary>
    internal Animator _chips = null!;

    /// <summary>What the first part stands on, the last one, and those between them, each with a label.</summary>
    internal SceneObject _first = null!, _last = null!;
    internal SceneObject[] _between = [];

    /// <summary>How far parts are apart: after the first, between others, before the last, and where there are two in all.</summary>
    internal float[] _steps = [];

    /// <summary>How large a part is, and how much room there is for all of them.</summary>
    internal Vector2 _size;
    internal float _room;

    /// <summary>Where the row begins, how wide it is, and how far it is from one place to the next if there is room enough.</summary>
    internal float _rowStart, _rowWidth, _rowStep;

    SceneObject[] _parts = [];
    float _mostLetters, _end;
    int _off;

    /// <summary>Says what is left to those who hear the screen, in one word.</summary>
    ScreenReaderElement Reader => _rest.Get<ScreenReaderElement>()!;

    protected int Count => _parts.Length;

    /// <summary>How far it is from one place in the row to the next.</summary>
    protected float RowStep => Math.Min(_rowStep, _rowWidth / Count);

    /// <summary>Puts a word together.</summary>
    public void Begin(string word, string[] parts)
    {
        foreach (var part in _parts) part.IsActive = false;
        _between = _between.Grown(parts.Length - 2);
        _parts = parts.Length == 1 ? [_between[0]] : [_first, .. _between.Take(parts.Length - 2), _last];
        _off = 0;
        MakeRoom();
        foreach (var (part, text) in _parts.Zip(parts))
        {
            part.MoveTo(_rest.Children[0]);
            (part.IsActive, part.LocalAngle, part.Name) = (true, 0, text);
            (LabelOf(part).Text, LabelOf(part).MaxSize) = (text, _mostLetters);
        }
        var letters = _parts.Min(part => LabelOf(part).Size); // parts are compared
        foreach (var part in _parts) LabelOf(part).MaxSize = letters;
        (_rest.IsActive, Reader.Text) = (true, word);
        Arrange(isCentered: true);
    }

    /// <summary>Takes the next part off.</summary>
    /// <param name="rest">What is left of the word then.</param>
    public IEnumerator<Wait> TakeOff(string rest)
    {
        if (_off == Count) yield break;
        var part = _parts[_off++];
        part.MoveTo(Object);
        _chips.Object.Position = part.Position with { Z = _chips.Object.Position.Z };
        _chips.Play("right");
        (_rest.IsActive, Reader.Text) = (_off < Count, rest);
        if (_rest.IsActive) Loosen();
        Land(part, _off - 1);
        yield return Start(SpokenText.Say(part.Name));
    }

    protected override void Created()
    {
        _mostLetters = LabelOf(_first).MaxSize;
        foreach (var part in (SceneObject[])[_first, .. _between, _last]) part.IsActive = false;
    }

    protected static Label LabelOf(SceneObject part) => part.GetBelow<Label>(withInactive: true)!;

    /// <summary>Called when a word begins, to make room for its parts.</summary>
    protected virtual void MakeRoom() { }

    /// <summary>Lets what is left feel the blow.</summary>
    protected virtual void Loosen()
    {
        Arrange(isCentered: false);
        _rest.Shake();
    }

    protected virtual void Land(SceneObject part, int number)
    {
        const float Size = 0.74f, Lean = 5;
        var size = Size * Math.Min(1, RowStep / (Size * _size.X));
        part.Throw(Object.ToWorld(new(PlaceInRow(number), _rest.LocalPosition.Y + _size.Y * size / 2, -0.1f * number)), size, FlightTime);
        Tween.RotateLocal(part, new(0, 0, number % 2 == 0 ? Lean : -Lean), FlightTime);
    }

    protected float PlaceInRow(int number) => _rowStart + (number + 0.5f) * RowStep;

    /// <summary>Puts what is left side by side, as large as there is room.</summary>
    /// <param name="isCentered">Otherwise the last part stays where it is.</param>
    /// <param name="most">Of their size.</param>
    protected void Arrange(bool isCentered, float seconds = 0, float most = 1)
    {
        var left = _parts[_off..];
        var places = new float[left.Length];
        for (var i = 1; i < left.Length; i++)
            places[i] = places[i - 1] + _steps[left.Length == 2 ? 3 : i == 1 ? 0 : i == left.Length - 1 ? 2 : 1];
        var (width, size) = (places[^1] + _size.X, Math.Min(most, _room / (places[^1] + _size.X)));
        if (isCentered) _end = places[^1] * size / 2;
        else size = left[0].LocalScale.X;
        foreach (var (part, place) in left.Zip(places))
        {
            Tween.MoveLocal(part, new(_end - (places[^1] - place) * size, _size.Y * size / 2, 0), seconds);
            Tween.Scale(part, size, seconds);
        }
        var touch = _rest.Get<BoxCollider>()!;
        (touch.Size, touch.Offset) = (new Vector2(width, _size.Y) * size, new Vector2(_end - places[^1] * size / 2, _size.Y * size / 2));
    }
}
