using NV.Input;

namespace NV.Activities.WordChop;

/// <summary>A word on slices of bread, which can be cut between any two letters. Only the cuts around its base are right.</summary>
public class ChoppedWord : Component
{
    const float Gap = 0.42f, CutTime = 0.25f, WrongTime = 0.8f;

    internal SceneObject[] _letters = [], _cuts = [];
    internal AudioClip _rightSound = null!, _wrongSound = null!;

    /// <summary>The crusts, and how far they are from the middle of the first and the last slice.</summary>
    internal SceneObject[] _ends = [];
    internal float _toEnd;

    /// <summary>From the middle of a slice to that of the next.</summary>
    internal float _step;

    /// <summary>Cuts by the letters before them.</summary>
    readonly HashSet<int> _right = [], _made = [];
    int _length, _baseStart, _baseEnd, _most;

    public void Show(string word, string prefix, string suffix)
    {
        (_length, _baseStart, _baseEnd) = (word.Length, prefix.Length, word.Length - suffix.Length);
        if (_most == 0) _most = _letters.Length;
        (_letters, _cuts) = (_letters.Grown(_length), _cuts.Grown(_length - 1));
        var size = Math.Min(1, (float)_most / _length);
        Object.LocalScale = new(size, size, 1);
        _made.Clear();
        _right.Clear();
        if (prefix != "") _right.Add(_baseStart);
        if (suffix != "") _right.Add(_baseEnd);
        for (var i = 0; i < _letters.Length; i++)
        {
            _letters[i].IsActive = i < _length;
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
        Arrange(0);
    }

    /// <summary>Lets the child cut.</summary>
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
        ShowOn(cut, "Wrong");
        Play(_wrongSound);
        cut.Shake();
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
        for (var i = _baseStart; i < _baseEnd; i++) _letters[i].Jump(0.25f);
    }

    void Make(int place)
    {
        _made.Add(place);
        var cut = _cuts[place - 1];
        ShowOn(cut, "Saw");
        cut.Get<Clickable>()!.Enabled = false;
        Play(_rightSound);
        Arrange(CutTime);
    }

    /// <summary>Slices keep together where nothing has been cut.</summary>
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

    static void ShowOn(SceneObject cut, string look)
    {
        foreach (var part in cut.Child("Face")!.Children) part.IsActive = part.Name == look;
    }

    static void Play(AudioClip sound) => AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);
}
