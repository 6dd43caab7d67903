using System.Text;

namespace NV.Baker;

/// <summary>Content that lies beside an activity's scene, until its scripts load it by the bundle's name.</summary>
/// <param name="name">"books/books_global_ds.1"; without a slash, what the scene itself shows in a dataset: "1".</param>
sealed class ContentBundle(string name)
{
    readonly List<Func<Ingredients, IEnumerable<Part>>> _assets = [];

    public string Name { get; } = name;

    public void AddText(string name, string text) => _assets.Add(_ => [Part.Of(name, nameof(TextAsset), Encoding.UTF8.GetBytes(text))]);

    /// <param name="source">Whatever picture a recipe can name.</param>
    /// <param name="radius">Of the corners that are cut off.</param>
    /// <param name="width">In pixels of the design; the picture's own if left out.</param>
    public void AddPicture(string name, string source, float radius = 0, float width = 0) => _assets.Add(ingredients =>
        [ingredients.Picture(name, source, radius, width)]);

    /// <summary>The picture of a word that has one.</summary>
    public void AddWord(string name, string word, SpokenLanguage language) =>
        _assets.Add(_ => [Words.Picture(word, language)! with { Name = name }]);

    /// <summary>A drawing that no file holds.</summary>
    public void AddDrawing(string name, byte[] svg) => _assets.Add(_ => [Pictures.OfDrawing(name, svg)]);

    /// <summary>A text as it sounds, and its cue file.</summary>
    public void AddVoice(string name, string text, SpokenLanguage language) =>
        _assets.Add(ingredients => ingredients.VoiceOf(name, text, language));

    public IReadOnlyList<Part> Make(Ingredients ingredients) =>
        [.. _assets.SelectMany(make => make(ingredients)).DistinctBy(part => (part.Name.ToLowerInvariant(), part.Type))];
}
