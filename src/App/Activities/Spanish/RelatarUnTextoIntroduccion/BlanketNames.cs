namespace NV.Activities.RelatarUnTextoIntroduccion;

/// <summary>What stands on rolled blankets: a story is told by other questions than a text with facts.</summary>
public class BlanketNames : Component
{
    internal Label[] _blankets = [];

    /// <summary>The names on the blankets: for each kind of text as many as there are of these.</summary>
    internal string[] _names = [];

    /// <param name="type">Counted from 0; one that isn't known leaves the names as they are.</param>
    public void Choose(int type)
    {
        if (type < 0 || (type + 1) * _blankets.Length > _names.Length) return;
        foreach (var (i, blanket) in _blankets.Index()) blanket.Text = _names[type * _blankets.Length + i];
    }
}
