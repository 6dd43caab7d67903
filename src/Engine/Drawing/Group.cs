namespace NV.Engine;

/// <summary>What counts for everything on the object and below it; groups within groups add up.</summary>
public sealed class Group : Component
{
    internal float _alpha = 1;
    internal bool _blocksPointer = true, _isInteractable = true;

    /// <summary>Fades each part on its own.</summary>
    public float Alpha { get => _alpha; set => _alpha = value; }

    /// <summary>Whether pointers meet what belongs to it; if not, they pass through all of it.</summary>
    public bool BlocksPointer { get => _blocksPointer; set => _blocksPointer = value; }

    /// <summary>Whether its controls can be used; if not, none of them can.</summary>
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            if (_isInteractable == value) return;
            _isInteractable = value;
            RefreshControls();
        }
    }

    protected override void SwitchedOn() => RefreshControls();
    protected override void SwitchedOff() => RefreshControls();

    void RefreshControls()
    {
        foreach (var control in Object?.GetAllBelow<Control>() ?? []) control.Refresh();
    }
}
