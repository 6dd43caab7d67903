using NV.Input;

namespace NV.Activities.WordChop;

/// <summary>A word on slices of bread, which can be cut between any two letters. Only the cuts around its base are right.</summary>
public class ChoppedWord : Component
{
    const float Gap = 0.42f, CutTime = 0.25f, WrongTime = 0.8f, SawTime = 0.2f, SawWay = 0.9f, SawDepth = 0.6f, Tip = 8, RollTime = 0.9f,
        RollWay = 12;

    internal SceneObject[] _letters = [], _cuts = [];

    /// <summary>The crusts, and how far they are from the middle of the first and the last slice.</summary>
    internal SceneObject[] _ends = [];
    internal float _toEnd;

    /// <summary>How far it is from the middle of a slice to that of the next.</summary>
    internal float _step;

    /// <summary>The right cuts, and those that were made, by how many letters stand before them.</summary>
    readonly HashSet<int> _right = [], _made = [];
    int _length, _baseStart, _baseEnd, _most;

    public void Show(string word, string prefix, string suffix)
    {
        (prefix, suffix) = (WordChop.Affix(prefix), WordChop.Affix(suffix));
        (_length, _baseStart, _baseEnd) = (word.Length, prefix.Length, word.Length - suffix.Length);
        if (_most == 0) _most = _letters.Length;
        (_letters, _cuts) = (_letters.Grown(_length), _cuts.Grown(_length - 1));
        var size = Math.Min(1, (float)_most / _length);
        Object.LocalScale = new(size, size, 1);
        Get<ScreenReaderElement>()!.Text = word;
        _made.Clear();
        _right.Clear();
        if (prefix != "") _right.Add(_baseStart);
        if (suffix != "") _right.Add(_baseEnd);
        for (var i = 0; i < _letters.Length; i++)
        {
            _letters[i].IsActive = i < _length;
            foreach (var end in (string[])["Cut left", "Cut right"]) _letters[i].Child(end)!.IsActive = false;
            if (i < _length) _letters[i].GetBelow<Label>(withInactive: true)!.Text = word[i..(i + 1)];
        }
        for (var i = 0; i < _cuts.Length; i++)
        {
            var cut = _cuts[i];
            cut.IsActive = i + 1 < _length;
            if (!cut.IsActive) continue;
            cut.Name = $"{word[..(i + 1)]}|{word[(i + 1)..]}";
            cut.Get<ScreenReaderElement>()!.Text = $"{word[..(i + 1)]}, {word[(i + 1)..]}";
            CorrectAnswer.Mark(cut, _right.Contains(i + 1));
            cut.Get<Clickable>()!.Enabled = true;
            ShowOn(cut, "Dot");
        }
        foreach (var part in _letters.Concat(_ends)) (part.LocalAngle, part.LocalPosition) = (0, part.LocalPosition with { Y = 0 });
        Arrange(0);
    }

    /// <summary>Whether something was added to the base of the word.</summary>
    public bool IsLonger => _right.Count > 0;

    /// <summary>Lets the child cut, or no longer.</summary>
    public void Open(bool isOpen)
    {
        for (var i = 0; i + 1 < _length; i++) _cuts[i].IsActive = isOpen;
    }

    /// <summary>The number of letters before a cut.</summary>
    public int NumberOf(SceneObject? cut) => Array.IndexOf(_cuts, cut) + 1;

    /// <summary>Makes a cut if it is right. True once nothing is left to be cut off.</summary>
    public bool Take(SceneObject? cut)
    {
        if (_right.Contains(NumberOf(cut))) Make(NumberOf(cut));
        return _made.Count == _right.Count;
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? cut)
    {
        if (cut == null) yield break;
        ShowOn(cut, "Saw", "Wrong");
        Saw(cut, stays: false);
        AudioManager.PlayOutcome(false);
        yield return Wait.Seconds(WrongTime);
        ShowOn(cut, "Dot");
    }

    /// <summary>Makes the cuts that the child hasn't found, and lets the base of the word jump.</summary>
    public IEnumerator<Wait> ShowRest()
    {
        foreach (var place in _right.Except(_made).ToList())
        {
            Make(place);
            yield return Wait.Seconds(2 * CutTime);
        }
        foreach (var cut in _cuts) cut.IsActive = cut.IsActive && _made.Contains(NumberOf(cut));
        yield return Wait.Seconds(CutTime);
        ProgressManager.Instance.Live?.BringCoinFrom(_cuts[_made.First() - 1]);
        foreach (var part in _letters[_baseStart.._baseEnd]) part.Jump(0.25f);
        if (!_made.Contains(_baseStart)) _ends[0].Jump(0.25f);
        if (!_made.Contains(_baseEnd)) _ends[1].Jump(0.25f);
        foreach (var (part, side) in CutOff(_baseStart).Concat(CutOff(_baseEnd)))
            Tween.MoveLocal(part, Axis.X, part.LocalPosition.X + side * RollWay, RollTime).Ease(Ease.InQuad);
        foreach (var cut in _cuts) cut.IsActive = false;
    }

    /// <summary>What a right cut has taken off, with the side on which it is.</summary>
    IEnumerable<(SceneObject Part, int Side)> CutOff(int place) => !_made.Contains(place) ? []
        : place == _baseStart ? _letters[..place].Append(_ends[0]).Select(part => (part, -1))
        : _letters[place.._length].Append(_ends[1]).Select(part => (part, 1));

    /// <summary>Lets the saw come down. It bounces off again where nothing is to be cut.</summary>
    static void Saw(SceneObject cut, bool stays)
    {
        var saw = cut.Child("Face/Saw")!;
        saw.LocalPosition = saw.LocalPosition with { Y = SawWay };
        var sawing = new Sequence { Tween.MoveLocal(saw, Axis.Y, stays ? -SawDepth : 0, SawTime).Ease(Ease.InQuad) };
        if (!stays) sawing.Add(Tween.MoveLocal(saw, Axis.Y, SawWay, 2 * SawTime).Ease(Ease.OutQuad));
    }

    void Make(int place)
    {
        _made.Add(place);
        var cut = _cuts[place - 1];
        ShowOn(cut, "Saw");
        Saw(cut, stays: true);
        cut.Get<Clickable>()!.Enabled = false;
        AudioManager.PlayOutcome(true);
        Arrange(CutTime);
        _letters[place == _baseStart ? place : place - 1].Child(place == _baseStart ? "Cut left" : "Cut right")!.IsActive = true;
        var parts = CutOff(place).ToList();
        foreach (var (part, side) in parts) // its inner end rises
        {
            var fromOuterEnd = Math.Abs(parts[^1].Part.LocalPosition.X - part.LocalPosition.X);
            Tween.RotateLocal(part, new(0, 0, -side * Tip), CutTime);
            Tween.MoveLocal(part, Axis.Y, fromOuterEnd * MathF.Sin(Tip * MathF.PI / 180), CutTime);
        }
    }

    /// <summary>Places the slices, which keep together where nothing has been cut.</summary>
    void Arrange(float seconds)
    {
        for (var i = 0; i < _length; i++) Move(_letters[i], PlaceOf(i));
        Move(_ends[0], PlaceOf(0) - _toEnd);
        Move(_ends[1], PlaceOf(_length - 1) + _toEnd);
        for (var i = 1; i < _length; i++) Move(_cuts[i - 1], (PlaceOf(i - 1) + PlaceOf(i)) / 2);

        float PlaceOf(int letter) =>
            (letter - (_length - 1) / 2f) * _step + (_made.Count(place => place <= letter) - _made.Count / 2f) * Gap;
        void Move(SceneObject thing, float x) => Tween.MoveLocal(thing, Axis.X, x, seconds);
    }

    static void ShowOn(SceneObject cut, params string[] looks)
    {
        foreach (var part in cut.Child("Face")!.Children) part.IsActive = looks.Contains(part.Name);
    }
}
