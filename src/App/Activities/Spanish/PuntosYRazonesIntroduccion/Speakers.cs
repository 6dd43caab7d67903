namespace NV.Activities.PuntosYRazonesIntroduccion;

/// <summary>Several children of whom one speaks at a time, all at the same place.</summary>
public class Speakers : Component
{
    const int Moods = 3;

    internal Mascot _speaker = null!;
    internal string[] _names = [];

    /// <summary>Those of the first one, then those of the next.</summary>
    internal Picture[] _moods = [];

    /// <summary>Each as it speaks.</summary>
    internal Picture[] _speaking = [];

    /// <summary>Who isn't known leaves the one who is there.</summary>
    public void Enter(string name)
    {
        if (Array.IndexOf(_names, name) is not (>= 0 and var number)) return;
        _speaker._moods = _moods[(number * Moods)..((number + 1) * Moods)];
        _speaker._mouth.Live?._sprites = [null, _speaking[number]];
        _speaker.Feel(MascotMood.Neutral);
    }
}
