namespace NV.Engine;

/// <summary>A switch with two positions.</summary>
public sealed class Toggle : Control
{
    internal bool _isChecked;
    internal ToggleGroup? _group;
    internal SceneObject? _shownChecked, _shownUnchecked;

    /// <summary>Raised when it stands the other way, whoever did it.</summary>
    public event EventHandler<bool>? Changed;

    public bool IsChecked
    {
        get => _isChecked;
        set
        {
            if (value == _isChecked || (!value && Group is { } held && !held.MayClear(this))) return;
            _isChecked = value;
            if (value) Group?.Choose(this);
            Turn(value);
        }
    }

    /// <summary>The group that it belongs to, of which at most one toggle is checked.</summary>
    public ToggleGroup? Group { get => _group.Live; set => _group = value; }

    /// <summary>Parts that are there in one position only.</summary>
    public SceneObject? ShownChecked { get => _shownChecked.Live; set => _shownChecked = value; }
    public SceneObject? ShownUnchecked { get => _shownUnchecked.Live; set => _shownUnchecked = value; }

    protected override void Created() => Show();

    protected override void Act() => IsChecked = !IsChecked;

    internal void Turn(bool isChecked)
    {
        _isChecked = isChecked;
        Show();
        Tell(Changed, isChecked);
    }

    void Show()
    {
        ShownChecked?.IsActive = _isChecked;
        ShownUnchecked?.IsActive = !_isChecked;
    }
}

/// <summary>Toggles of which one at most is checked; they name their group themselves.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>The toggle that is checked.</summary>
    public Toggle? Checked => Members.Find(toggle => toggle.IsChecked);

    List<Toggle> Members => Scenes.FindAll<Toggle>(withInactive: true).FindAll(toggle => toggle.Group == this);

    internal bool MayClear(Toggle toggle) => !toggle.IsWorking;

    internal void Choose(Toggle chosen)
    {
        foreach (var toggle in Members)
            if (toggle.IsChecked && toggle != chosen) toggle.Turn(false);
    }
}
