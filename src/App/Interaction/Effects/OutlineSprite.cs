using NV.Input;

namespace NV.Effects;

/// <summary>
/// Shows an enlarged copy in one colour behind an object while it is on. A picture in the world shrinks a little meanwhile, so that
/// both together are as large as it was.
/// </summary>
public class OutlineSprite : Component
{
    const float Shrunk = 0.9f, Grown = 1.1f, GrownInterface = 1.025f;

    public bool RequireClickableEnabled;

    Sprite? _spriteRenderer;
    Clickable? _clickable;
    NVButton? _button;
    Visual _outlineLook = null!;

    internal SceneObject _outline = null!;
    internal bool _isShrunk;

    public Color HighlightColor
    {
        get => _outlineLook.Effect?.Color(Effect.OutlineColor) ?? _outlineLook.Color;
        set
        {
            if (_outlineLook.Effect is { } silhouette) silhouette.Set(Effect.OutlineColor, value);
            else _outlineLook.Color = value;
        }
    }

    public bool CanBeOutlined => (_spriteRenderer != null || Get<Image>() != null)
        && (!RequireClickableEnabled || _clickable.Live is { Enabled: true });

    protected override void Created()
    {
        _clickable = Get<Clickable>();
        if (_isShrunk) SetShrunk(false); // a copy of an outlined one
        if (_outline.Live?.Parent == Object) _outline.Destroy();
        _outline = new(Object.Name + "_outline");
        if (Get<Image>() != null && Object.Rectangle is { } rectangle) OutlineImage(rectangle);
        else OutlinePicture();
        _outlineLook.IsOn = false;
    }

    protected override void SwitchedOn()
    {
        if (!CanBeOutlined) return;
        if (_spriteRenderer != null && !_isShrunk)
        {
            var outline = (Sprite)_outlineLook;
            (outline.Picture, outline.Size) = (_spriteRenderer.Picture, _spriteRenderer.Size);
            SetShrunk(true);
        }
        _outlineLook.IsOn = true;
    }

    protected override void SwitchedOff()
    {
        if (_outlineLook != null) _outlineLook.IsOn = false;
        if (_isShrunk) SetShrunk(false);
    }

    protected override void Destroyed() => _outline.Live?.Destroy();

    /// <summary>A filled rectangle behind it.</summary>
    void OutlineImage(Rectangle rectangle)
    {
        _outlineLook = _outline.Add(new Image(Color.White));
        Object.Parent?.Add(_outline);
        _outline.Add(new Rectangle(rectangle.Size.X, rectangle.Size.Y));
        _outline.Index = 0;
        _outline.Position = Object.Position;
        _outline.LocalScale = new(GrownInterface, GrownInterface, 1);
    }

    void OutlinePicture()
    {
        _spriteRenderer = Get<Sprite>();
        _outlineLook = _outline.Add(new Sprite { Order = _spriteRenderer.Live?.Order ?? 0, Effect = new(Effect.Silhouette) });
        Object.Add(_outline);
        _outline.LocalScale = new(Grown);
        _outline.LocalPosition = new(0, 0, 0.1f);
        _button = Get<NVButton>();
        _button.Live?.UpdateScale();
    }

    void SetShrunk(bool isShrunk)
    {
        _isShrunk = isShrunk;
        var factor = isShrunk ? Shrunk : 1 / Shrunk;
        if (_button.Live is { } button) button.Resize(factor);
        else Object.LocalScale *= factor;
    }
}
