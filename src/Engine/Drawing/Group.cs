namespace NV.Engine;

/// <summary>What counts for everything on the object and below it; groups within groups add up.</summary>
public sealed class Group : Component
{
    internal float _alpha = 1;
    internal bool _blocksPointer = true, _isInteractable = true;

    /// <summary>Fades each part on its own.</summary>
    public float Alpha { get => _alpha; set => _alpha = value; }

    /// <summary>Off, pointers pass through all of it.</summary>
    public bool BlocksPointer { get => _blocksPointer; set => _blocksPointer = value; }

    /// <summary>Off, none of its controls can be used.</summary>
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
