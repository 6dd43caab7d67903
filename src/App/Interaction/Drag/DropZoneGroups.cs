namespace NV.Input;

/// <summary>Switches the drop zones on the members of a group off while one of them is dragged.</summary>
public class DropZoneGroups : Component
{
    internal Clickable[] _GroupA = [], _GroupB = [];

    SceneObject? _dragged;

    /// <summary>The members whose zones are off for what is dragged.</summary>
    Clickable[] _silent = [];

    protected override void Started() => ForEachMember(dragable => dragable.Taken += OnTaken);
    protected override void Destroyed() => ForEachMember(dragable => dragable.Taken -= OnTaken);

    /// <summary>Switches zones on again after a drag: however it has ended, all that follows from it has happened by now.</summary>
    protected override void LateUpdate()
    {
        if (!ReferenceEquals(Dragable.Selected, _dragged)) Silence(null, []);
    }

    void OnTaken(object? sender, EventArgs e)
    {
        var taken = (Dragable)sender!;
        Silence(taken.Object, [.. _GroupA.Contains(taken.Clickable) ? _GroupA : [], .. _GroupB.Contains(taken.Clickable) ? _GroupB : []]);
    }

    void Silence(SceneObject? dragged, Clickable[] members)
    {
        SwitchZones(true);
        (_dragged, _silent) = (dragged, members);
        SwitchZones(false);
    }

    void SwitchZones(bool isOn)
    {
        foreach (var member in _silent) member.Live?.Get<DropZone>()?.IsOn = isOn;
    }

    void ForEachMember(Action<Dragable> action)
    {
        foreach (var member in _GroupA.Concat(_GroupB))
            if (member.Live?.Get<Dragable>() is { } dragable) action(dragable);
    }
}
