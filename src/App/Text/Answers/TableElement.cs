namespace NV.Engine;

/// <summary>A field of a <see cref="Table"/>: a title, an answer, or the empty corner.</summary>
public class TableElement : ToggleCell
{
    internal Image _bgImage = null!;
    internal Label _text = null!;
    internal SceneObject? _checkMark, _XMark;

    /// <summary>Holds the text, and is all that is seen of the corner.</summary>
    internal SceneObject _title = null!;

    public enum FieldType { None, Text, Toggle }

    public FieldType Type { get; private set; }

    public string Text
    {
        get => _text.Text;
        set
        {
            Show(FieldType.Text);
            _text.Text = value;
        }
    }

    public Color BgColor { set => _bgImage.Color = value; }

    protected override (SceneObject? Right, SceneObject? Wrong) Marks => (_checkMark, _XMark);

    internal void Show(FieldType type)
    {
        Type = type;
        _title.IsActive = type != FieldType.Toggle;
        _toggle.Object.IsActive = type == FieldType.Toggle;
    }
}
