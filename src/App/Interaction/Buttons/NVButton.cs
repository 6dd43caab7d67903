using NV.Effects;

namespace NV.Input;

/// <summary>
/// Gives a <see cref="Clickable"/> the look of a button: a picture, colour, size and outline for each of its states. It can stay
/// selected; then it is the only selected one among its siblings. A control on the same object is disabled along with it.
/// </summary>
public class NVButton : Component
{
    static readonly PerRun<Dictionary<SceneObject, NVButton>> _lastSelectedDictionary = new(() => []);

    internal Picture? _normalSprite, _hoverSprite, _pressSprite, _selectedSprite, _disabledSprite;
    internal Vector3 _normalScale = Vector3.One, HoverScale = Vector3.One, _pressScale = Vector3.One, _selectedScale = Vector3.One,
        _disabledScale = Vector3.One;
    internal Color NormalColor = Color.White, _hoverColor = new(0.455f, 0.969f, 1), _pressColor = new(0.369f, 0.769f, 0.792f),
        _selectedColor = new(0.369f, 0.769f, 0.792f), _disabledColor = new(0.5f, 0.5f, 0.5f);
    internal bool UseNormalOutline, UseHoverOutline, UsePressOutline, UseSelectedOutline, UseDisabledOutline;
    internal Color NormalOutlineColor = Color.White, HoverOutlineColor = Color.White, PressOutlineColor = Color.White,
        SelectedOutlineColor = Color.White, DisabledOutlineColor = Color.White;

    /// <summary>Whether the look that the object has in the scene is the normal one.</summary>
    internal bool _useOriginalAsNormal = true;

    /// <summary>Whether states without a picture of their own show the normal one.</summary>
    internal bool _useNormalSpriteIfNull = true;

    /// <summary>Whether the colours of states are tints of the normal one.</summary>
    internal bool _multiplicitive;

    /// <summary>Whether the sizes of states are relative to the object's own.</summary>
    internal bool _multiplyScale = true;

    /// <summary>Whether a click selects the button.</summary>
    internal bool _useSelectionState;

    /// <summary>Whether a click on a selected button takes the selection back.</summary>
    internal bool _toggle;

    internal bool _excludeFromGroup;

    /// <summary>Whether something solid is coloured with all that lies below it.</summary>
    internal bool _includeChildMeshRenderers;

    /// <summary>The number of the only part of something solid that is coloured; −1 for all.</summary>
    internal int _materialIndex = -1;

    /// <summary>The look that the button has given its object. A copy of a button in use finds its normal look with it.</summary>
    internal Picture? _shownSprite;
    internal Color _shownColor;
    internal Vector3 _shownScale, _ownScale, _startingNormalScale, _startingHoverScale, _startingPressScale, _startingSelectedScale,
        _startingDisabledScale;

    Clickable? _click;
    bool _hasDragable, _mouseDown, _mouseOver, _isDragging;

    public event EventHandler<ColorArgs>? OnVisualStateChange;

    public NVButtonState ButtonState { get; private set; }
    public Color HoverColor => _hoverColor;
    public Color PressColor => _pressColor;
    public Color SelectedColor => _selectedColor;
    public Color DisabledColor => _disabledColor;
    public Color MyColor { get => Object.HasLook ? Object.LookColor : NormalColor; set => Object.LookColor = value; }
    public bool MultiplyScale { set => _multiplyScale = value; }

    public void NormalState() => Show(NVButtonState.Normal);
    public void HoverState() => Show(NVButtonState.Hover);
    public void PressState() => Show(NVButtonState.Press);
    public void DisabledState() => Show(NVButtonState.Disable);

    public void SelectedState()
    {
        if (GetLastSelectedInGroup() is { ButtonState: NVButtonState.Selected } last && !ReferenceEquals(last, this)) last.NormalState();
        if (InButtonGroup()) _lastSelectedDictionary.Value[Object.Parent!] = this;
        Show(NVButtonState.Selected);
    }

    /// <summary>Changes the look, not the state.</summary>
    public void SetVisualState(Picture? sprite, Color color, Vector3 scale, bool useSpriteOutline, Color spriteOutlineColor)
    {
        Object.LookPicture = sprite;
        if (Get<Sprite>() != null)
        {
            if (useSpriteOutline) Object.GetOrAdd<SpriteShaderOutline>().DoOutline(spriteOutlineColor, false);
            else Get<SpriteShaderOutline>()?.StopOutline();
        }
        if (_multiplicitive) color *= NormalColor;
        MyColor = color;
        OnVisualStateChange.RaiseEvent(this, new(color));
        Object.LocalScale = scale;
        (_shownSprite, _shownColor, _shownScale) = (sprite, color, scale);
    }

    public void ChangeNormalColor(Color color)
    {
        MyColor = NormalColor = color;
        NormalState();
    }

    public void ChangeHoverColor(Color color) => _hoverColor = color;
    public void ChangePressedColor(Color color) => _pressColor = color;
    public void ChangeDisabledColor(Color color) => _disabledColor = color;

    public void SetAllSprites(Picture? sprite)
    {
        _normalSprite = _hoverSprite = _pressSprite = _disabledSprite = _selectedSprite = sprite;
        NormalState();
    }

    /// <summary>Sets the pictures of the states. Those that are given none keep theirs.</summary>
    public void SetSpritesStates(Picture? normal, Picture? hover, Picture? press, Picture? disabled, Picture? selected)
    {
        _normalSprite = normal;
        if (hover != null) _hoverSprite = hover;
        if (press != null) _pressSprite = press;
        if (disabled != null) _disabledSprite = disabled;
        if (selected != null) _selectedSprite = selected;
        NormalState();
    }

    public void SetSprite()
    {
        if (Get<Sprite>() is not { } sprite) return;
        _normalSprite = _hoverSprite = _disabledSprite = sprite.Picture;
        Object.Name = sprite.Picture?.Name ?? Object.Name;
    }

    public void SetAllScale(Vector3 scale) => _normalScale = HoverScale = _pressScale = _disabledScale = _selectedScale = scale;

    public void SetStateScale(NVButtonState state, Vector3 scale)
    {
        switch (state)
        {
            case NVButtonState.Normal: _normalScale = _startingNormalScale = scale; break;
            case NVButtonState.Hover: HoverScale = _startingHoverScale = scale; break;
            case NVButtonState.Press: _pressScale = _startingPressScale = scale; break;
            case NVButtonState.Disable: _disabledScale = _startingDisabledScale = scale; break;
            case NVButtonState.Selected: _selectedScale = _startingSelectedScale = scale; break;
            default: Log.Warning($"NVButtonVisualState: Use of unsupported state [{state}]"); break;
        }
    }

    /// <summary>Makes the state sizes relative to the size that the object has now.</summary>
    public void UpdateScale()
    {
        if (Object.LocalScale != _shownScale || _ownScale == default) _ownScale = Object.LocalScale; // else a state has made it so
        var scale = _ownScale;
        _normalScale = scale * _startingNormalScale;
        HoverScale = scale * _startingHoverScale;
        _pressScale = scale * _startingPressScale;
        _selectedScale = scale * _startingSelectedScale;
        _disabledScale = scale * _startingDisabledScale;
    }

    /// <summary>Makes the object larger by a factor, in all its states.</summary>
    internal void Resize(float factor)
    {
        Object.LocalScale *= factor;
        (_shownScale, _ownScale, _normalScale) = (_shownScale * factor, _ownScale * factor, _normalScale * factor);
        (HoverScale, _pressScale) = (HoverScale * factor, _pressScale * factor);
        (_selectedScale, _disabledScale) = (_selectedScale * factor, _disabledScale * factor);
    }

    public bool InButtonGroup() => !_excludeFromGroup && Object.Parent != null;

    public NVButton? GetLastSelectedInGroup() => InButtonGroup()
        ? _lastSelectedDictionary.Value.GetValueOrDefault(Object.Parent!).Live : null;

    protected override void Created()
    {
        _useSelectionState |= _toggle;
        _click = Get<Clickable>();
        _hasDragable = Get<Dragable>() != null;
        if (_click != null)
        {
            _click.PointerDown += OnDown;
            _click.PointerUp += OnUp;
            _click.PointerClick += OnClick;
            _click.PointerEnter += OnEnter;
            _click.PointerExit += OnExit;
            _click.OnDisableEvent += OnClickableDisabled;
            _click.OnEnableEvent += OnClickableEnabled;
        }
        var (isCopy, hasOwnScale) = (_shownScale != default, Object.LocalScale != _shownScale);
        if (isCopy) BeNormal();
        if (_useOriginalAsNormal) (NormalColor, _normalSprite) = (MyColor, Object.LookPicture);
        if (_useNormalSpriteIfNull)
        {
            _hoverSprite = _hoverSprite.Live ?? _normalSprite;
            _pressSprite = _pressSprite.Live ?? _normalSprite;
            _selectedSprite = _pressSprite;
            _disabledSprite = _disabledSprite.Live ?? _normalSprite;
        }
        if (_multiplicitive) NormalColor = MyColor;
        if (!isCopy)
            (_startingNormalScale, _startingHoverScale, _startingPressScale, _startingSelectedScale, _startingDisabledScale) =
                (_normalScale, HoverScale, _pressScale, _selectedScale, _disabledScale);
        if (_multiplyScale && hasOwnScale) UpdateScale();
    }

    protected override void SwitchedOn()
    {
        if (_click.Live is { IsOn: false }) DisabledState();
        else NormalState();
    }

    protected override void SwitchedOff()
    {
        _mouseDown = _mouseOver = _isDragging = false;
        Forget();
        DisabledState();
    }

    protected override void Destroyed()
    {
        OnVisualStateChange = null;
        Forget();
        if (_click == null) return;
        _click.PointerDown -= OnDown;
        _click.PointerUp -= OnUp;
        _click.PointerClick -= OnClick;
        _click.PointerEnter -= OnEnter;
        _click.PointerExit -= OnExit;
        _click.OnDisableEvent -= OnClickableDisabled;
        _click.OnEnableEvent -= OnClickableEnabled;
    }

    /// <summary>Gives a copy of the button its normal look, but keeps what was changed in the copy since.</summary>
    void BeNormal()
    {
        if (MyColor == _shownColor) MyColor = NormalColor;
        if (Object.LookPicture == _shownSprite) Object.LookPicture = _normalSprite;
        if (_multiplyScale && Object.LocalScale == _shownScale) Object.LocalScale = _ownScale;
    }

    void Show(NVButtonState state)
    {
        ButtonState = state;
        Get<PressButton>()?.IsInteractable = state != NVButtonState.Disable;
        var (sprite, color, scale, hasOutline, outline) = state switch
        {
            NVButtonState.Hover => (_hoverSprite, _hoverColor, HoverScale, UseHoverOutline, HoverOutlineColor),
            NVButtonState.Press => (_pressSprite, _pressColor, _pressScale, UsePressOutline, PressOutlineColor),
            NVButtonState.Selected => (_selectedSprite, _selectedColor, _selectedScale, UseSelectedOutline, SelectedOutlineColor),
            NVButtonState.Disable => (_disabledSprite, _disabledColor, _disabledScale, UseDisabledOutline, DisabledOutlineColor),
            _ => (_normalSprite, NormalColor, _normalScale, UseNormalOutline, NormalOutlineColor),
        };
        SetVisualState(sprite, color, scale, hasOutline, outline);
    }

    /// <summary>Lets the button no longer be the selected one among its siblings.</summary>
    void Forget()
    {
        var selected = _lastSelectedDictionary.Value;
        if (Object.Parent is { } parent && selected.TryGetValue(parent, out var last) && ReferenceEquals(last, this))
            selected.Remove(parent);
    }

    void OnDown(object? sender, PointerEventArgs e)
    {
        if (!IsOn || ButtonState == NVButtonState.Selected) return;
        _mouseDown = true;
        _isDragging = _hasDragable;
        PressState();
    }

    void OnUp(object? sender, PointerEventArgs e)
    {
        if (!IsOn || !_mouseDown) return;
        _mouseDown = _isDragging = false;
        if (_mouseOver) HoverState();
        else NormalState();
    }

    void OnEnter(object? sender, PointerEventArgs e)
    {
        if (!IsOn || ButtonState == NVButtonState.Selected || _isDragging) return;
        _mouseOver = true;
        HoverState();
    }

    void OnExit(object? sender, PointerEventArgs e)
    {
        if (!IsOn || ButtonState == NVButtonState.Selected || _isDragging) return;
        _mouseOver = false;
        NormalState();
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        if (!_useSelectionState) return;
        if (_toggle && ButtonState == NVButtonState.Selected) NormalState();
        else SelectedState();
    }

    void OnClickableDisabled(object? sender, EventArgs e) => IsOn = false;

    void OnClickableEnabled(object? sender, EventArgs e)
    {
        if (IsOn) SwitchedOn();
        IsOn = true;
    }
}
