namespace NV.Engine;

/// <summary>Chooses one of several texts from a list that opens on a click.</summary>
public sealed class DropDown : Control
{
    /// <summary>An open list lies in front of whatever else the canvas holds.</summary>
    const int ListOrder = 1000;

    internal List<string> _options = [];
    internal int _selected;
    internal Label? _caption;
    internal SceneObject? _list;
    internal PressButton? _item;

    readonly List<PressButton> _items = [];

    /// <summary>Raised when another option is selected, whoever did it.</summary>
    public event EventHandler<int>? Changed;

    public IReadOnlyList<string> Options => _options;

    /// <summary>The index of the selected option; 0 also while there is none.</summary>
    public int Selected
    {
        get => _selected;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
            if (value == _selected) return;
            _selected = value;
            Show();
            Tell(Changed, value);
        }
    }

    /// <summary>The selected option; empty while there is none.</summary>
    public string Text => _selected < _options.Count ? _options[_selected] : "";

    /// <summary>Shows the selected option.</summary>
    public Label? Caption { get => _caption.Live; set => _caption = value; }

    /// <summary>What opens: it holds the item, usually in a scroll view.</summary>
    public SceneObject? List { get => _list.Live; set => _list = value; }

    /// <summary>The button that is copied for each option; the first label on it or below shows the text.</summary>
    public PressButton? Item { get => _item.Live; set => _item = value; }

    public bool IsOpen => List is { IsActive: true };

    /// <summary>The list's scroll view: its position can be set while the list is open.</summary>
    public ScrollView? ListView => List?.GetBelow<ScrollView>(withInactive: true);

    public void Add(params IEnumerable<string> options)
    {
        _options.AddRange(options);
        Show();
    }

    /// <summary>Replaces all options. The selected index stays as far as there is such an option, and nobody is told.</summary>
    public void SetOptions(params IEnumerable<string> options)
    {
        _options = [.. options];
        _selected = Math.Clamp(_selected, 0, Math.Max(0, _options.Count - 1));
        Show();
    }

    public void Open()
    {
        if (IsOpen || List is not { } list || Item is not { } item || !IsUsable) return;
        list.GetOrAdd<SortingGroup>().Order = ListOrder;
        for (var i = 0; i < _options.Count; i++)
        {
            var copy = item.Object.Copy(item.Object.Parent, name: _options[i]);
            copy.GetBelow<Label>(withInactive: true)?.Text = _options[i];
            copy.IsActive = true;
            var button = copy.Get<PressButton>()!;
            button._countsEachTap = true; // the first ones lie near the tap that has opened the list
            button.Clicked += Choose;
            _items.Add(button);
        }
        list.IsActive = true;
        Layout.Force(list);
        if (_selected < _items.Count) Focus.Set(_items[_selected].Object, Focus.IsShown);
    }

    public void Close()
    {
        if (!IsOpen) return;
        var hadFocus = Focus.Current is { } focused && focused.IsBelow(List!);
        List!.IsActive = false;
        foreach (var item in _items) item.Object.Destroy();
        _items.Clear();
        if (hadFocus) Focus.Set(Object, Focus.IsShown);
    }

    /// <summary>Takes the keys that the items of the open list leave alone.</summary>
    public override void KeyPressed(KeyEvent e)
    {
        if (!IsOpen || e.Key is not (Key.Escape or Key.Tab)) return;
        Close();
        e.Use();
    }

    protected override void Created()
    {
        List?.IsActive = false;
        Item?.Object.IsActive = false;
        Show();
    }

    protected override void SwitchedOn()
    {
        base.SwitchedOn();
        Focus.Changed += CloseWithoutFocus;
    }

    protected override void SwitchedOff()
    {
        Focus.Changed -= CloseWithoutFocus;
        Close();
        base.SwitchedOff();
    }

    protected override void Act()
    {
        if (IsOpen) Close();
        else Open();
    }

    void CloseWithoutFocus()
    {
        if (IsOpen && Focus.Current?.IsBelow(Object) != true) Close();
    }

    void Choose(object? sender, EventArgs e)
    {
        var index = _items.IndexOf((PressButton)sender!);
        Close();
        Selected = index;
    }

    void Show() => Caption?.Text = Text;
}
