namespace NV.Common;

/// <summary>What somebody says, on a paper as large as the text. Its upper left corner stays where it is.</summary>
public class SpeechBubble : Component, IShowsSpeech
{
    internal Sprite _paper = null!;

    /// <summary>The paper for one line, and for several.</summary>
    internal Picture _low = null!, _high = null!;
    internal Label _words = null!;

    /// <summary>How much larger than the text the paper is.</summary>
    internal Vector2 _margin;

    /// <summary>To which sides the paper grows: the opposite ones stay where they are.</summary>
    internal Vector2 _growth = new(1, -1);

    /// <summary>How wide the text can be: longer ones go on in new lines.</summary>
    internal float _mostWidth;

    /// <summary>The greatest height of the paper. A text that needs more gets wider lines, and then smaller letters.</summary>
    internal float _mostHeight = float.PositiveInfinity;

    /// <summary>How many times as wide the lines may become then.</summary>
    internal float _stretch = 1;

    float? _size;

    /// <summary>A picture beside the text, while it is switched on.</summary>
    internal Sprite? _aside;

    /// <summary>The paper is hidden until there are words on it.</summary>
    protected override void Created() => _paper.IsOn = _words.Text != "";

    /// <summary>The picture of what was asked doesn't belong to it.</summary>
    void IShowsSpeech.Show(string text)
    {
        Object.Child("Picture")?.IsActive = false;
        Get<ScreenReaderElement>()?.Text = "";
        Show(text);
    }

    /// <summary>Shows a text in the bubble; no text hides it.</summary>
    public void Show(string text)
    {
        _paper.Object.IsActive = text != ""; // the first time it is created by that
        _paper.IsOn = text != "";
        const float Least = 0.5f, ForLongWords = 2;
        _words.Size = _size ??= _words.Size;
        var (size, mostWidth) = (SizeOf(text, _mostWidth), _mostWidth);
        while (IsTooLarge() && mostWidth < (_words.Layout.IsWhole ? _stretch : ForLongWords) * _mostWidth)
            size = SizeOf(text, mostWidth *= 1.1f);
        while (IsTooLarge() && _words.Size > Least * _size)
        {
            _words.Size *= 0.95f;
            size = SizeOf(text, mostWidth);
        }
        if (_aside is { IsDestroyed: false, Object.IsActive: true, Size: var picture })
        {
            const float Gap = 0.15f;
            var room = picture.X + Gap;
            size = new(size.X + room, Math.Max(size.Y, picture.Y));
            _words.Object.LocalPosition = _words.Object.LocalPosition with { X = -room / 2 };
            _aside.Object.LocalPosition = _aside.Object.LocalPosition with { X = (size.X - picture.X) / 2 };
        }
        else _words.Object.LocalPosition = _words.Object.LocalPosition with { X = 0 };
        var growth = (size + _margin - _paper.Size) / 2;
        _paper.Size = size + _margin;
        _paper.Object.LocalPosition += new Vector3(growth * _growth, 0);

        bool IsTooLarge() => size.Y + _margin.Y > _mostHeight || !_words.Layout.IsWhole;
    }

    /// <summary>Sets the text in lines, which are about equally long.</summary>
    Vector2 SizeOf(string text, float mostWidth)
    {
        const float spacing = 0.84f, air = 0.12f; // above the letters of the first line and below those of the last one
        (_words.Text, _words.BoxSize, _words.Alignment, _words.LineSpacing) = (text, default, TextAlignment.Capline, spacing);
        var size = _words.PreferredSize;
        var isHigh = size.X > mostWidth;
        _paper.Picture = isHigh ? _high : _low;
        if (!isHigh) return size;
        (_words.Alignment, _words.BoxSize) = (TextAlignment.Center, new(mostWidth, 0));
        return new(_words.Layout.Bounds.Width, _words.PreferredSize.Y - air);
    }
}
