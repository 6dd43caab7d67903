namespace NV.Common;

/// <summary>Tiles below a passage, one for each phrase that is to be found in it. They are empty until the phrases come flying.</summary>
public class FoundPhrases : Component
{
    /// <summary>One for each number of phrases.</summary>
    internal SceneObject[] _rows = [];

    FoundPhrase[] _tiles = [];
    int _found;
    string[] _phrases = [], _shown = [];

    /// <summary>Lets tiles say phrases in other words.</summary>
    public void Shorten(string[] phrases, string[] shown) => (_phrases, _shown) = (phrases, shown);

    /// <summary>Shows as many empty tiles as there are phrases to be found.</summary>
    public void Begin(int count)
    {
        if (count > _rows.Length) Log.Warning($"{count} phrases are to be found, but '{Object.Name}' has {_rows.Length} tiles.");
        _found = 0;
        _tiles = [];
        foreach (var (i, row) in _rows.Index())
        {
            row.IsActive = i == Math.Min(count, _rows.Length) - 1;
            if (row.IsActive) _tiles = [.. row.GetAllBelow<FoundPhrase>()];
        }
        foreach (var tile in _tiles) tile.Empty();
    }

    /// <param name="place">Where the phrase stands.</param>
    public void Take(string words, Vector3 place)
    {
        if (_found < _tiles.Length) _tiles[_found++].Fill(_shown.ElementAtOrDefault(Array.IndexOf(_phrases, words)) ?? words, place);
    }

    /// <summary>The same for an answer that isn't in the passage.</summary>
    public void TakeFrom(SceneObject? answer)
    {
        if (answer.Live is { } thing) Take(thing.Name, thing.Position);
    }
}
