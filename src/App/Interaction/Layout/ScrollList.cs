using NV.Input;

namespace NV.Scripts.Common;

/// <summary>Shows some of many options at fixed places, and moves on by two buttons.</summary>
public class ScrollList : Component
{
    /// <summary>The children of one are the places, those of the other that have a picture the options.</summary>
    internal SceneObject _locationsParent, _optionsParent;
    internal Clickable _increaseButton, _decreaseButton;

    /// <summary>Whether the first option comes after the last.</summary>
    internal bool _cyclePastBounds = true;

    /// <summary>The number of the option at the first place.</summary>
    internal int _offsetIndex;

    SceneObject[] _locations = [], _choices = [];

    public void UpdateView()
    {
        foreach (var choice in _choices) choice.IsActive = false;
        for (var i = 0; i < Math.Min(_locations.Length, _choices.Length); i++)
        {
            var choice = _choices[(i + _offsetIndex) % _choices.Length];
            choice.Position = _locations[i].Position;
            choice.IsActive = true;
        }
    }

    protected override void Created()
    {
        _locations = [.. _locationsParent.Children];
        _choices = [.. _optionsParent.Children.Where(option => option.Get<Sprite>() != null)];
        _increaseButton.PointerClick += Increase;
        _decreaseButton.PointerClick += Decrease;
        _increaseButton._countsEachTap = _decreaseButton._countsEachTap = true;
        UpdateView();
    }

    protected override void Started() => _decreaseButton.Enabled = _cyclePastBounds;

    protected override void Destroyed()
    {
        _increaseButton.Live?.PointerClick -= Increase;
        _decreaseButton.Live?.PointerClick -= Decrease;
    }

    void Increase(object? sender, PointerEventArgs e) => Move(1);
    void Decrease(object? sender, PointerEventArgs e) => Move(-1);

    void Move(int by)
    {
        if (_choices.Length == 0) return;
        var last = Math.Max(0, _choices.Length - _locations.Length);
        if (_cyclePastBounds) _offsetIndex = (_offsetIndex + by + _choices.Length) % _choices.Length;
        else
        {
            _offsetIndex = Math.Clamp(_offsetIndex + by, 0, last);
            (_decreaseButton.Enabled, _increaseButton.Enabled) = (_offsetIndex > 0, _offsetIndex < last);
        }
        UpdateView();
    }
}
