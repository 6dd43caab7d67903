namespace NV.Rewards;

/// <summary>Buttons of which each opens a page of its own.</summary>
public class Tabs : Component
{
    internal PressButton[] _buttons = [];
    internal SceneObject[] _pages = [];

    /// <summary>What is shown on the chosen button, and on all others.</summary>
    internal SceneObject[] _chosen = [], _others = [];

    public void Open(int index)
    {
        for (var i = 0; i < _pages.Length; i++)
        {
            _pages[i].IsActive = _chosen[i].IsActive = i == index;
            _buttons[i].Get<ScreenReaderElement>()?.IsChosen = i == index;
            if (_others.Length > 0) _others[i].IsActive = i != index;
        }
    }

    protected override void Started()
    {
        for (var i = 0; i < _buttons.Length; i++)
        {
            var index = i;
            _buttons[i].Clicked += (_, _) => Open(index);
        }
        Open(0);
    }
}
