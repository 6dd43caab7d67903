using System.Globalization;

namespace NV.Activities.Symphoneme;

/// <summary>A box for each sound of a word. The one whose sound changes stands out, with its letters.</summary>
public class SoundBoxes : Component
{
    internal SceneObject[] _boxes = [];

    /// <summary>The mark that lies over the box whose sound changes.</summary>
    internal SceneObject _changing = null!;
    internal Label _letters = null!;
    internal float _step;

    /// <param name="position">The place of the sound in the word, from 1 on.</param>
    public void Show(int count, string position, string letters)
    {
        var changing = int.TryParse(position, CultureInfo.InvariantCulture, out var place) ? place - 1 : -1;
        _changing.IsActive = changing >= 0 && changing < Math.Min(count, _boxes.Length);
        foreach (var (i, box) in _boxes.Index())
        {
            box.IsActive = i < count;
            var x = (i - (Math.Min(count, _boxes.Length) - 1) / 2f) * _step;
            box.LocalPosition = box.LocalPosition with { X = x };
            if (i == changing) _changing.LocalPosition = _changing.LocalPosition with { X = x };
        }
        _letters.Text = letters;
    }
}
