using NV.Input;

namespace NV.Activities.aleer;

/// <summary>A sentence on leaves that hang side by side, each as wide as its word.</summary>
public class LeafVine : ChoiceBoard
{
    static readonly char[] _marks = ['.', ',', ';', ':', '¡', '!', '¿', '?'];

    /// <summary>How wide all of them may be, how much wider one is than its word, and how far apart they are.</summary>
    internal float _width, _beyond, _gap;

    /// <summary>How high above its middle a leaf hangs.</summary>
    internal float _stem;

    float _homeY;

    internal static string Plain(string word) => word.Trim(_marks);

    /// <param name="targets">The words that are looked for.</param>
    public void Write(string sentence, string[] targets)
    {
        var words = sentence.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        MakeRoom(words.Length);
        foreach (var (i, card) in _cards.Index())
        {
            var word = words.ElementAtOrDefault(i) ?? "";
            (card._word.Text, card.Object.Name) = (word, Plain(word)); // records know it without its marks
            CorrectAnswer.Mark(card.Object, targets.Contains(Plain(word), StringComparer.CurrentCultureIgnoreCase));
        }
    }

    protected override void Created()
    {
        base.Created();
        _homeY = _cards[0].Object.LocalPosition.Y;
    }

    protected override float Arrange(int count, int[] order)
    {
        var widths = _cards.Take(count).Select(card => card._word.PreferredSize.X + _beyond).ToArray();
        var all = widths.Sum() + (count - 1) * _gap;
        var size = Math.Min(1, _width / all);
        var (x, y) = (-all / 2, _stem * (1 - size) + _homeY);
        for (var i = 0; i < count; i++)
        {
            _cards[i].Get<Leaf>()!.SetWidth(widths[i]);
            _cards[i].Object.LocalPosition = _cards[i].Object.LocalPosition with { X = (x + widths[i] / 2) * size, Y = y };
            x += widths[i] + _gap;
        }
        return size;
    }
}
