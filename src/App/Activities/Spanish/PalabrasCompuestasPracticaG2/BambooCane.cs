using NV.Input;

namespace NV.Activities.PalabrasCompuestasPracticaG2;

/// <summary>A cane with a word, which breaks where it is tapped between its two parts. Anywhere else it only bends.</summary>
public class BambooCane : Component
{
    const float Bent = 3, BendTime = 0.12f;

    internal SceneObject _whole = null!;
    internal Label[] _letters = [];

    /// <summary>The joints, one fewer than letters: each stands after the letter of its number.</summary>
    internal SceneObject[] _joints = [];

    /// <summary>What is seen once it has broken, and the words on it.</summary>
    internal Halves _halves = null!;
    internal WordPicture _left = null!, _right = null!;

    /// <summary>How much room all letters have, and one of them at most.</summary>
    internal float _width, _widestLetter;

    string _word = "";
    int _joint;

    /// <summary>Hides the cane while it isn't needed yet.</summary>
    public void PutAway() => _whole.IsActive = _halves.Object.IsActive = false;

    /// <summary>Whether there are two words to part.</summary>
    public bool IsWhole => _joint > 0 && _joint < _word.Length;

    /// <param name="first">The two words in it, of which one may have changed: "agrio" and "dulce" make "agridulce".</param>
    public void Grow(string word, string first, string second)
    {
        (_word, _joint) = (word, JointOf(word.Plain(), first.Plain(), second.Plain()));
        (_letters, _joints) = (_letters.Grown(word.Length), _joints.Grown(word.Length - 1));
        _halves.Object.IsActive = false;
        _halves.Restore();
        _whole.IsActive = true;
        var step = Math.Min(_widestLetter, _width / word.Length);
        foreach (var (i, letter) in _letters.Index())
        {
            letter.Text = i < word.Length ? word[i].ToString() : "";
            letter.Object.LocalScale = new(step / _widestLetter, step / _widestLetter, 1);
            letter.Object.LocalPosition = letter.Object.LocalPosition with { X = (i - (word.Length - 1) / 2f) * step };
        }
        foreach (var (i, joint) in _joints.Index())
        {
            joint.IsActive = i < word.Length - 1;
            joint.LocalPosition = joint.LocalPosition with { X = (i + 1 - word.Length / 2f) * step };
            joint.Name = joint.IsActive ? PartsAt(i + 1) : "";
            joint.Get<ScreenReaderElement>()!.Text = joint.Name.Replace(" ", ", ", StringComparison.Ordinal);
            CorrectAnswer.Mark(joint, i + 1 == _joint);
        }
    }

    public void Bend() => _ = new Sequence
    {
        Tween.RotateLocal(_whole, new(0, 0, Bent), BendTime), Tween.RotateLocal(_whole, new(0, 0, -Bent), 2 * BendTime),
        Tween.RotateLocal(_whole, default, BendTime),
    };

    /// <summary>Breaks the cane; its two words are heard one after the other.</summary>
    public IEnumerator<Wait> Break(string first, string second)
    {
        _whole.IsActive = false;
        _halves.Object.IsActive = true;
        _halves.Part();
        yield return _left.Start(_left.Show(first));
        yield return _right.Start(_right.Show(second));
        yield return _left.Start(_left.Say());
        yield return _right.Start(_right.Say());
    }

    static int JointOf(string word, string first, string second) =>
        first != "" && word.StartsWith(first, StringComparison.OrdinalIgnoreCase) ? first.Length
        : second != "" ? word.LastIndexOf(second, StringComparison.OrdinalIgnoreCase) : 0;

    string PartsAt(int letters) => $"{_word[..letters]} {_word[letters..]}";
}
