using NV.Input;

namespace NV.Effects;

/// <summary>Draws a line around a picture. A highlight may recolour a line that is there already, and gives it back afterwards.</summary>
public class SpriteShaderOutline : Component
{
    public Color OutlineColor = Color.White;
    internal bool _startOnEnable;
    public bool RequireClickableEnabled;

    Sprite? _spriteRenderer;
    Clickable? _clickable;
    Effect? _originalMaterial, _outlineMaterial;
    readonly Effect _defaultOutlineMaterial = new(Effect.Outline);
    Color? _alreadyExistingOutlineColor;
    bool _isHighlight;

    public bool CanBeOutlined => _spriteRenderer != null && (!RequireClickableEnabled || _clickable.Live is { Enabled: true });

    bool IsOutlined => _outlineMaterial != null && ReferenceEquals(_spriteRenderer.Live?.Effect, _outlineMaterial);

    public void DoOutline() => DoOutline(OutlineColor, false);

    public void DoOutline(Color color, bool asHighlight) => DoOutline(color, null, asHighlight);

    /// <param name="material">Another way to draw the line than the usual one.</param>
    public void DoOutline(Color color, Effect? material, bool asHighlight)
    {
        if (!CanBeOutlined) return;
        if (asHighlight && IsOutlined && !_isHighlight) _alreadyExistingOutlineColor = OutlineColor;
        (OutlineColor, _isHighlight) = (color, asHighlight);
        _spriteRenderer!.Effect = _outlineMaterial = material?.Copy() ?? _defaultOutlineMaterial;
        _outlineMaterial.Set(Effect.OutlineColor, color);
    }

    public void DoHighlight(Color color, Effect? customMaterial = null) => DoOutline(color, customMaterial, true);

    public void StopHighlight()
    {
        if (_alreadyExistingOutlineColor is not { } before) StopOutline();
        else
        {
            _alreadyExistingOutlineColor = null;
            DoOutline(before, false);
        }
    }

    /// <summary>Works even if the object can't be clicked any more, so that no line stays behind.</summary>
    public void StopOutline()
    {
        if (IsOutlined) _spriteRenderer!.Effect = _originalMaterial;
        else if (_outlineMaterial != null) Get<GrayEffect>()?.Replace(_outlineMaterial, _originalMaterial);
        (_alreadyExistingOutlineColor, _isHighlight) = (null, false);
    }

    protected override void Created()
    {
        _spriteRenderer = Get<Sprite>();
        _originalMaterial = _spriteRenderer.Live?.Effect;
        _clickable = Get<Clickable>();
    }

    protected override void SwitchedOn()
    {
        if (_startOnEnable) DoOutline();
    }

    protected override void SwitchedOff() => StopOutline();
}
