namespace NV.Input;

/// <summary>While a member of one group is dragged, the drop zones on the members of that group are off.</summary>
public class DropZoneGroups : Component
{
    internal Clickable[] _GroupA = [], _GroupB = [];

    DropZone?[] _groupADropZones = [], _groupBDropZones = [];

    protected override void Started()
    {
        _groupADropZones = Wire(_GroupA, SwitchGroupAOff, SwitchGroupAOn);
        _groupBDropZones = Wire(_GroupB, SwitchGroupBOff, SwitchGroupBOn);
    }

    static DropZone?[] Wire(Clickable[] group, EventHandler<PointerEventArgs> start, EventHandler end) =>
        Array.ConvertAll(group, member =>
        {
            if (member == null) return null;
            member.DragStart += start;
            if (member.Get<Dragable>() is { } dragable) dragable.Released += end; // also heard while input is off
            else member.DragEnd += (sender, e) => end(sender, e);
            return member.Get<DropZone>();
        });

    void SwitchGroupAOff(object? sender, PointerEventArgs e) => Switch(_groupADropZones, false);
    void SwitchGroupAOn(object? sender, EventArgs e) => Switch(_groupADropZones, true);
    void SwitchGroupBOff(object? sender, PointerEventArgs e) => Switch(_groupBDropZones, false);
    void SwitchGroupBOn(object? sender, EventArgs e) => Switch(_groupBDropZones, true);

    static void Switch(DropZone?[] zones, bool isOn)
    {
        foreach (var zone in zones)
            if (zone != null) zone.IsOn = isOn;
    }
}
