namespace NV.Activities.PuntosYRazonesIntroduccion;

/// <summary>Several children of whom one speaks at a time, all at the same place.</summary>
public class Speakers : Component
{
    const int Moods = 3;

    internal Mascot _speaker = null!;
    internal string[] _names = [];

    /// <summary>How the speakers look: the pictures of the first one, then those of the next.</summary>
    internal Picture[] _moods = [];

    /// <summary>The pictures of the children, each as it speaks.</summary>
    internal Picture[] _speaking = [];

    readonly List<string> _others = [];

    /// <summary>Lets a child speak. Any other name is that of one of them, too; without a name, whoever is there stays.</summary>
    public void Enter(string name)
    {
        if (name == "") return;
        var number = Array.FindIndex(_names, name.Says);
        if (number < 0 && !name.IsAmong(_others)) _others.Add(name);
        if (number < 0) number = _others.FindIndex(name.Says) % _names.Length;
        _speaker._moods = _moods[(number * Moods)..((number + 1) * Moods)];
        _speaker._mouth.Live?._sprites = [null, _speaking[number]];
        _speaker.Feel(MascotMood.Neutral);
    }
}
