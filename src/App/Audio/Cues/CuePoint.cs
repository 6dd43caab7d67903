namespace NV.Common;

/// <summary>A cue file: marks within a clip, in the order in which they are reached.</summary>
public class Cue
{
    public CuePoint[] cues = [];
}

/// <summary>A mark: a word that is being said, or a caption.</summary>
public class CuePoint
{
    const string TypeEnd = "::";

    public string Name = "";

    /// <summary>How many seconds it comes after the clip's start.</summary>
    public float Time;
    public CuePointTypes Type;

    /// <summary>Takes the kind of mark out of a name as files write it, and puts letters in the place of their codes.</summary>
    internal void Decode()
    {
        var name = NonAsciiCuepoint.ReplaceAccentedEquivalent(Name).Replace("\\\"", "\"");
        var colon = name.IndexOf(':');
        var kind = name.Contains(TypeEnd) ? name[..colon].ToLowerInvariant() : null;
        Type = kind == null ? CuePointTypes.Legacy
            : kind.Contains("highlight") ? CuePointTypes.Highlight
            : kind.Contains("subtitle") ? CuePointTypes.Subtitle
            : CuePointTypes.Unknown;
        Name = kind == null ? name : name[Math.Min(colon + TypeEnd.Length, name.Length)..];
    }
}

public enum CuePointTypes
{
    /// <summary>Names a word, like <see cref="Highlight"/>, or merely counts.</summary>
    Legacy,
    Highlight, Subtitle, Unknown,
}

public class CuePointArgs(CuePoint cue) : EventArgs
{
    public CuePointTypes Type { get; } = cue.Type;
    public string Name { get; } = cue.Name;
    public float Time { get; } = cue.Time;

    /// <summary>The sound whose mark it is.</summary>
    public AudioSource? Source { get; init; }
}

public class EnableStatus : EventArgs
{
    public bool isEnable;
    public AudioSource? Source;
}
