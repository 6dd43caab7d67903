namespace NV.Activities.RespondiendoALaLectura;

/// <summary>What has to be ticked before an answer is sent: a letter needs something else than an opinion.</summary>
public class Checklists : Component
{
    /// <summary>The items of each kind, one after the other.</summary>
    internal string[] _kinds = [], _items = [];
    internal Label[] _boxes = [];

    /// <param name="kind">One that isn't known leaves the list as it is.</param>
    public void Choose(string kind)
    {
        if (Array.FindIndex(_kinds, kind.Says) is not (>= 0 and var number)) return;
        foreach (var (i, box) in _boxes.Index()) box.Text = _items[number * _boxes.Length + i];
    }
}
