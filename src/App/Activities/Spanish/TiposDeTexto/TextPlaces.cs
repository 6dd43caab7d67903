namespace NV.Activities.TiposDeTexto;

/// <summary>Four places where texts live. What belongs to the present kind goes to its own, whose name is blue.</summary>
public class TextPlaces : Component
{
    static readonly Color _blue = "#2F6FED", _ink = "#22304F";

    /// <summary>One of each for every kind.</summary>
    internal string[] _kinds = [];
    internal Label[] _signs = [];
    internal Vector3[] _places = [];

    /// <summary>Where papers go.</summary>
    internal SceneObject _home = null!;

    /// <summary>What stands there, and is glad with the mascot.</summary>
    internal Animator[] _things = [];
    internal Mascot _mascot = null!;

    public void Choose(string kind)
    {
        var number = Array.IndexOf(_kinds, kind);
        _home.Position = _places[number] with { Z = _home.Position.Z };
        _mascot._scenery = [_things[number]];
        foreach (var (i, sign) in _signs.Index()) sign.Color = i == number ? _blue : _ink;
    }
}
