using NV.Input;
using NVEAutomation;

namespace NV.Common;

/// <summary>
/// What activities want of a <see cref="ScrollView"/> with a passage or a list: it is as large as what it holds and begins at the top,
/// buttons move it, and it stands still while input is off. Positions run from 0 to 1; 1 is the top.
/// </summary>
public class UIScrollViewHelper : ScrollButtons, IAutomatable
{
    const float LeastSize = 10;

    /// <summary>Whether the text counts, although there are other things.</summary>
    internal bool _ignoreChildren;

    ScrollView _scrollRect = null!;
    bool _isAllowed = true;

    public UIScrollViewHelper() => _buttonMoveAmount = 0.05f;

    public event EventHandler<GenericEventArgs<Vector2>>? ValueChanged;

    /// <summary>Where the auto-player scrolls to.</summary>
    public Vector2 AutomationViewLocation { get; set; }

    public Vector2 NormalizedPosition { get => _scrollRect.NormalizedPosition; set => _scrollRect.NormalizedPosition = value; }
    public float VerticalScrollLocation { get => _scrollRect.VerticalPosition; set => _scrollRect.VerticalPosition = value; }

    /// <summary>Whether scrolling is allowed; it never is possible when all can be seen anyway.</summary>
    public bool SetScrollRectEnabled
    {
        set
        {
            _isAllowed = value;
            _scrollRect.Place(1); // its bars stay as they are while it is off
            _scrollRect.IsOn = value && Overflow > 0;
            SwitchBars(_scrollRect.IsOn);
        }
    }

    protected override Vector2 Position { get => NormalizedPosition; set => NormalizedPosition = value; }

    Rectangle Content => _scrollRect.Content!;
    float Overflow => Content.Size.Y - (_scrollRect.Viewport?.Size.Y ?? 0);

    /// <summary>Scrolls to the top, as something else stands there now.</summary>
    public void BeginAtTop() => VerticalScrollLocation = 1;

    /// <summary>Makes the content as large as its text, or as the things in it below each other.</summary>
    public void Setup(float padding)
    {
        var things = Content.Object.Children.Where(child => child.IsActive).Select(child => child.Rectangle).OfType<Rectangle>().ToList();
        var width = Content.Size.X;
        if (_ignoreChildren || Content.Object.Children.Count == 0)
        {
            var text = Object.GetBelow<SmartText>()?.TextComponent.Layout.Bounds.Size ?? default;
            Setup(new Vector2(width != 0 ? width : text.X + padding, text.Y + padding));
        }
        else Setup(new Vector2(width != 0 ? width : things.Select(thing => thing.Size.X + padding).Append(LeastSize).Max(),
            LeastSize + things.Sum(thing => thing.Size.Y + padding)));
    }

    public void Setup(Vector2 overrideSize)
    {
        Content.Size = overrideSize;
        TextToTheTop();
        ForgetMove();
        Start(Redraw());
    }

    public void TextToTheTop() => Start(MoveTheText());

    public IEnumerator<Wait> MoveTheText()
    {
        yield return Wait.Frame; // the new size counts by then
        NormalizedPosition = new(0, 1);
    }

    /// <param name="x">Where the content then stands, sideways.</param>
    public IEnumerator<Wait> MoveTheText(float x)
    {
        foreach (var wait in MoveTheText()) yield return wait;
        Content.AnchoredPosition = Content.AnchoredPosition with { X = x };
    }

    public void AutoScroll(float to, float duration) =>
        Tween.Value(this, static helper => helper.VerticalScrollLocation, static (helper, position) => helper.VerticalScrollLocation =
            position, Math.Clamp(to, 0, 1), duration);

    /// <param name="posY">From the top of the content.</param>
    public void VerticalScrollToPosition(float posY, float duration) => AutoScroll(Overflow > 0 ? 1 - posY / Overflow : 1, duration);

    public bool CanBeVerticalledScrolled() => _scrollRect.VerticalBar is { HandleSize: < 1 };

    public override void UpdateStates(bool state)
    {
        SetScrollRectEnabled = state || _workWhenPaused;
        SwitchBars(state || _workWhenPaused);
    }

    public void SetupAutomation(Vector2 viewLocation)
    {
        AutomationViewLocation = viewLocation;
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    public void Automate(bool useCorrect)
    {
        if (IsSame(NormalizedPosition, AutomationViewLocation)) return;
        NormalizedPosition = AutomationViewLocation;
        ValueChanged.RaiseEvent(this, new() { Value = NormalizedPosition });
    }

    protected override void Created()
    {
        _scrollRect = Get<ScrollView>()!;
        _scrollRect.Changed += OnScrolled;
    }

    protected override void Started()
    {
        base.Started();
        Setup(0);
    }

    protected override void Update()
    {
        base.Update();
        if (_isAllowed && !_scrollRect.IsOn && Overflow > 0) SetScrollRectEnabled = true; // it has become longer since
    }

    IEnumerator<Wait> Redraw()
    {
        _scrollRect.IsOn = true;
        yield return Wait.Frame;
        SetScrollRectEnabled = !Clickable.InputDisabled || _workWhenPaused;
    }

    void SwitchBars(bool isOn)
    {
        _scrollRect.VerticalBar?.IsOn = isOn;
        _scrollRect.HorizontalBar?.IsOn = isOn;
    }

    void OnScrolled(object? sender, Vector2 position) => ValueChanged.RaiseEvent(this, new() { Value = position });
}
