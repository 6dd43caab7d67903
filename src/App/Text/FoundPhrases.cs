namespace NV.Common;

/// <summary>Tiles below a passage, one for each phrase that is to be found in it. They are empty until the phrases come flying.</summary>
public class FoundPhrases : Component
{
    /// <summary>
    /// The tiles for one phrase, for two phrases, and so on. For more phrases than that, the tiles of the last row stand closer together.
    /// </summary>
    internal SceneObject[] _rows = [];

    /// <summary>Whether there is a single row for any number of phrases, because its tiles are parts of one thing.</summary>
    internal bool _isWhole;

    /// <summary>Whether parts of such a thing look finished from the start if no phrase will come to them.</summary>
    internal bool _isFilledUp;

    /// <summary>
    /// Other things that move, too. Each has some of these states: "waits"; "1", "2" and so on, or "right" for any number, when a phrase
    /// has come; "all" for the last phrase; "wrong".
    /// </summary>
    internal Animator[] _along = [];

    FoundPhrase[] _tiles = [];
    int _found, _count, _come;
    string[] _phrases = [], _shown = [];

    /// <summary>Lets tiles say phrases in other words.</summary>
    public void Shorten(string[] phrases, string[] shown) => (_phrases, _shown) = (phrases, shown);

    /// <summary>Shows as many empty tiles as there are phrases to be found.</summary>
    public void Begin(int count)
    {
        _count = count;
        if (_isWhole) count = 1;
        while (_rows.Length < count) _rows = [.. _rows, RowOf(_rows.Length + 1)];
        _found = 0;
        _tiles = [];
        foreach (var (i, row) in _rows.Index())
        {
            row.IsActive = i == count - 1;
            if (row.IsActive) _tiles = [.. row.GetAllBelow<FoundPhrase>()];
        }
        foreach (var (i, tile) in _tiles.Index())
        {
            tile.Empty();
            if (_isFilledUp && i >= _count) tile.Finish();
        }
        _come = 0;
        PlayAlong("waits");
    }

    /// <summary>Lets things play along when something else was tapped.</summary>
    public void ShowWrong() => PlayAlong("wrong");

    SceneObject RowOf(int count)
    {
        var row = _rows[^1].Copy(_rows[^1].Parent);
        Vector3[] homes = [.. row.Children.Select(tile => tile.LocalPosition)];
        var (places, size) = homes.Crowded(count, new(homes.Length > 1 ? homes[1].X - homes[0].X : 1, 1));
        foreach (var (tile, place) in row.Children.ToArray().Grown(count).Zip(places))
            (tile.LocalPosition, tile.LocalScale) = (place, new(size, size, 1));
        return row;
    }

    /// <summary>Sends the next phrase to this tile, and not to the first empty one.</summary>
    public void GoOnAt(int tile) => _found = tile;

    /// <param name="place">Where the phrase stands.</param>
    public void Take(string words, Vector3 place)
    {
        if (_found >= _tiles.Length) return;
        _tiles[_found++].Fill(_shown.ElementAtOrDefault(Array.FindIndex(_phrases, words.Says)) ?? words, place, Arrive);
    }

    void Arrive()
    {
        if (++_come == _count) PlayAlong("all", $"{_come}", "right");
        else PlayAlong($"{_come}", "right");
    }

    /// <summary>Lets things play along: each plays the first of these states that it has.</summary>
    void PlayAlong(params ReadOnlySpan<string> states)
    {
        foreach (var thing in _along)
            foreach (var state in states)
                if (thing.Live?.States.Any(known => known.Name == state) == true)
                {
                    thing.Play(state);
                    break;
                }
    }
}
