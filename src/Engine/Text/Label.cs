using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Text on an object. With a <see cref="Rectangle"/> it belongs to the interface layer: it stands in that rectangle, and font size 1
/// is one interface unit. Without one it stands in the world around its object, in a box if <see cref="BoxSize"/> says so, and font
/// size 1 is 0.1 unit. Setting something costs nothing; the text is laid out when somebody asks, also while the label is hidden.
/// </summary>
public sealed class Label : Visual, IMeasured
{
    /// <summary>A text from outside, such as a name, to be shown as it is: no tag in it counts.</summary>
    public static string Plain(string text) => text.Replace("<", "<\u200B", StringComparison.Ordinal);

    const float WorldUnit = 0.1f;

    internal string _text = "";
    internal FontFace? _face;
    internal bool _isBold, _autoSize, _wrap = true;
    internal float _size = 36, _minSize = 10, _maxSize = 72, _lineSpacing = 1, _outline;
    internal TextAlignment _alignment = TextAlignment.Center;
    internal TextOverflow _overflow;
    internal Vector2 _box;
    internal int _visibleCharacters = int.MaxValue, _visibleLines = int.MaxValue, _page = 1;
    internal Label? _linkedLabel;

    /// <summary>Whether something else shows what its marks mark.</summary>
    internal bool _hidesMarks;

    Label? _before; // whose text goes on here
    TextLayout? _layout;
    TextOptions _options;

    public Label() { }

    public Label(string text) => _text = text;

    /// <summary>Its text with tags. A linked label's own text waits until no other's goes on in it.</summary>
    public string Text { get => _text; set => _text = value ?? ""; }

    /// <summary>The font size; an automatic one as it came out. Setting it does not end automatic sizing.</summary>
    public float Size { get => _autoSize ? Layout.Size : _size; set => _size = value; }

    /// <summary>Takes the largest size, between the two limits, at which the text fits its box.</summary>
    public bool AutoSize { get => _autoSize; set => _autoSize = value; }
    public float MinSize { get => _minSize; set => _minSize = value; }
    public float MaxSize { get => _maxSize; set => _maxSize = value; }

    public FontFace Face { get => _face ?? FontFace.Reading; set => _face = value; }
    public bool Bold { get => _isBold; set => _isBold = value; }
    public TextAlignment Alignment { get => _alignment; set => _alignment = value; }
    public bool Wrap { get => _wrap; set => _wrap = value; }
    public TextOverflow Overflow { get => _overflow; set => _overflow = value; }

    /// <summary>How far it is from one baseline to the next, as a multiple of what the face asks for.</summary>
    public float LineSpacing { get => _lineSpacing; set => _lineSpacing = value; }

    /// <summary>Thickens the letters, as titles have it: a part of the size, such as 0.04.</summary>
    public float Outline { get => _outline; set => _outline = value; }

    /// <summary>How much is shown, counted from the beginning.</summary>
    public int VisibleCharacters { get => _visibleCharacters; set => _visibleCharacters = value; }
    public int VisibleLines { get => _visibleLines; set => _visibleLines = value; }

    /// <summary>The page shown, from 1, if the text goes by pages.</summary>
    public int Page { get => _page; set => _page = value; }
    public int PageCount => Layout.PageCount;

    /// <summary>Shows what finds no room here, if <see cref="Overflow"/> is <see cref="TextOverflow.Linked"/>.</summary>
    public Label? LinkedLabel
    {
        get => _linkedLabel;
        set
        {
            if (_linkedLabel is { } old && old._before == this) old._before = null;
            _linkedLabel = value;
            Link();
        }
    }

    /// <summary>Width and height that the text may take up; 0 sets no limit. In the interface layer it is the rectangle's size.</summary>
    public Vector2 BoxSize
    {
        get => Object?.Rectangle is { } rectangle ? rectangle.Size : _box;
        set
        {
            if (Object?.Rectangle is { } rectangle) rectangle.Size = value;
            else _box = value;
        }
    }

    /// <summary>Whether lengths are interface units, 100 to a unit of the world.</summary>
    public bool IsInterface => Object?.Rectangle is not null;

    /// <summary>What the text would take up if nothing limited its width, and its height in a box as wide as this one.</summary>
    public Vector2 PreferredSize => new(Layout.PreferredWidth, Layout.PreferredHeight);

    public override Rect Extent => Layout.Extent;

    /// <summary>The text as it is laid out now, in the object's own space.</summary>
    public TextLayout Layout
    {
        get
        {
            var options = Options;
            var text = _text;
            if (_before is { IsDestroyed: false, _overflow: TextOverflow.Linked } before && before.Layout is { Continues: var continues })
                (text, options.Skipped) = continues < 0 ? ("", 0) : (before.Layout.Source, continues);
            if (_layout == null || _options != options || _layout.Source != text) _layout = TextLayout.Of(text, _options = options);
            return _layout;
        }
    }

    /// <summary>Lays the text out now instead of when it is needed.</summary>
    public void ForceLayout() => _ = Layout;

    /// <summary>How another text would be laid out here; the label keeps its own.</summary>
    public TextLayout LayoutOf(string text) => TextLayout.Of(text, Options);

    /// <summary>
    /// The visible character under a point of the screen, or −1, as the camera sees the label. A label on a canvas over the screen needs
    /// none.
    /// </summary>
    public int CharacterAt(Vector2 screen, Camera? camera) => Layout.CharacterAt(PointAt(screen, camera));

    public int WordAt(Vector2 screen, Camera? camera) => Layout.WordAt(PointAt(screen, camera));
    public int LinkAt(Vector2 screen, Camera? camera) => Layout.LinkAt(PointAt(screen, camera));

    /// <summary>How much of the label a point meets: whoever taps between two letters means them.</summary>
    private protected override float AlphaAt(Vector2 point) => Layout.LineAt(point) < 0 ? 0 : 1;

    protected internal override void Describe(ref DrawItem item) => item.Content = Layout;

    protected internal override void Paint(SKCanvas canvas, in DrawItem item) => ((TextLayout)item.Content!)
        .Paint(canvas, item.Color.WithAlpha(1));

    internal override void Filled() => Link();

    protected override void Created() => Link();

    void Link()
    {
        if (_linkedLabel is not { } next) return;
        for (var label = this; label is not null; label = label._before)
            if (ReferenceEquals(label, next)) return; // a ring would never end
        next._before = this;
    }

    TextOptions Options => new()
    {
        Face = Face, IsBold = _isBold, Size = _size, AutoSize = _autoSize, MinSize = _minSize, MaxSize = _maxSize,
        Unit = IsInterface ? 1 : WorldUnit, Box = Object?.Rectangle is { } rectangle ? rectangle.Rect : Rect.FromCenter(default, _box),
        Alignment = _alignment, Wrap = _wrap, Overflow = _overflow, LineSpacing = _lineSpacing, Outline = _outline,
        HidesMarks = _hidesMarks, VisibleCharacters = _visibleCharacters, VisibleLines = _visibleLines, Page = _page,
    };

    Vector2 PointAt(Vector2 screen, Camera? camera) =>
        (camera.Live is { } given && Object.GetAbove<Canvas>() is not { IsOverScreen: true } ? given.View : Canvas.ViewOf(Object))
            .PointOn(Object, screen);
}
