namespace NV.Engine;

/// <summary>A text file in a bundle: a dataset, a cue list, a book.</summary>
public sealed class TextAsset : Asset
{
    public string Text { get; internal set; } = "";

    public static implicit operator TextAsset(string name) => new() { Name = name, IsReference = true };
}
