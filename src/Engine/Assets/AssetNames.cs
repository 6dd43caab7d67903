namespace NV.Engine;

static class AssetNames
{
    static readonly string[] _endings = [".json", ".txt", ".png", ".svg", ".jpg", ".wav", ".ogg", ".opus", ".mp3", ".prefab"];

    /// <summary>
    /// The key by which an asset is found. Many are named by the text that they say or show, whose full stop may be missing.
    /// </summary>
    public static string KeyOf(string name) => TextOf(name).WithoutEnd();

    /// <summary>Whether two names are the same, the sign at their end included.</summary>
    public static bool AreSame(string name, string other) => TextOf(name).Equals(TextOf(other), StringComparison.OrdinalIgnoreCase);

    public static string EndingOf(string name) => name[WithoutEnding(name).Length..];

    /// <summary>Leaves out a file ending, but only one that is known as such: a name may hold other dots.</summary>
    public static string WithoutEnding(string name)
    {
        foreach (var ending in _endings)
            if (name.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) return name[..^ending.Length];
        return name;
    }

    static string TextOf(string name) => WithoutEnding(name).AsSeen().WithPlainQuotes();
}
