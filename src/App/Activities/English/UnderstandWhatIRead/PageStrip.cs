using System.Globalization;
using NV.Input;

namespace NV.Activities.UnderstandWhatIRead;

/// <summary>The numbers of a book's pages. Arrows bring those for which there is no room.</summary>
public class PageStrip : Component
{
    internal const string Mark = "Chosen";

    /// <summary>The button of the cover, and that of a page, of which copies are made.</summary>
    internal SceneObject _cover = null!, _page = null!;

    internal Clickable _back = null!, _on = null!;

    /// <summary>How many can be seen at once, and how far they are from each other.</summary>
    internal int _most;
    internal float _step;

    readonly List<SceneObject> _buttons = [];
    int _first, _selected;

    public event Action<int>? Chosen;

    /// <param name="last">The number of the last page; 0 is the cover.</param>
    public void Build(int last)
    {
        _buttons.Add(_cover);
        for (var page = 1; page <= last; page++)
        {
            var button = page == 1 ? _page : _page.Copy(_page.Parent);
            foreach (var label in button.GetAllBelow<Label>(withInactive: true)) label.Text = page.ToString(CultureInfo.InvariantCulture);
            _buttons.Add(button);
        }
        foreach (var (page, button) in _buttons.Index()) button.Get<Clickable>()!.PointerClick += (_, _) => Chosen?.Invoke(page);
        _back.PointerClick += (_, _) => Scroll(_first - _most + 1);
        _on.PointerClick += (_, _) => Scroll(_first + _most - 1);
        Scroll(0);
    }

    /// <summary>Which pages can be opened.</summary>
    public void Allow(Func<int, bool> isAllowed)
    {
        foreach (var (page, button) in _buttons.Index()) button.Get<Clickable>()!.Enabled = isAllowed(page);
    }

    /// <summary>Shows which page is open.</summary>
    public void Select(int page)
    {
        _buttons[_selected].Child(Mark)!.IsActive = false;
        _selected = page;
        _buttons[page].Child(Mark)!.IsActive = true;
        if (page < _first || page >= _first + _most) Scroll(page - _most / 2);
    }

    void Scroll(int first)
    {
        _first = Math.Clamp(first, 0, Math.Max(0, _buttons.Count - _most));
        var shown = Math.Min(_buttons.Count, _most);
        foreach (var (page, button) in _buttons.Index())
        {
            var place = page - _first;
            button.IsActive = place >= 0 && place < shown;
            button.LocalPosition = button.LocalPosition with { X = (place - (shown - 1) / 2f) * _step };
        }
        (_back.Enabled, _on.Enabled) = (_first > 0, _first + shown < _buttons.Count);
        _back.Object.IsActive = _on.Object.IsActive = shown < _buttons.Count;
    }
}
