namespace NV.Activities;

/// <summary>The parts of a word on a thing each, which come one after the other and are heard.</summary>
public abstract class ReadParts : Component
{
    const float SilentTime = 0.45f;

    /// <summary>With a label each.</summary>
    internal SceneObject[] _tiles = [];

    /// <summary>Parts that have been heard are written so; until then, and where they are silent, each has a colour of its own.</summary>
    internal Color _heardColor;

    int _most, _shown;
    protected int _count;

    /// <summary>Of the tiles: those of a long word are smaller.</summary>
    protected float _size = 1;

    /// <summary>Makes room for a word of so many parts.</summary>
    public virtual void Clear(int count)
    {
        (_count, _shown, _size) = (count, 0, Math.Min(1, (float)_most / count));
        _tiles = _tiles.Grown(count);
        foreach (var tile in _tiles) tile.IsActive = false;
    }

    /// <summary>Brings the next part. One without a sound of its own is only seen.</summary>
    public IEnumerator<Wait> Bring(string text, Color color, bool isSilent)
    {
        if (_shown >= _count) yield break;
        var tile = TileOf(_shown++);
        var label = tile.GetBelow<Label>(withInactive: true)!;
        (label.Text, label.Color, tile.Name) = (text, color, text);
        tile.IsActive = true;
        Bring(tile, _shown - 1);
        yield return isSilent ? Wait.Seconds(SilentTime) : Start(SpokenText.Say(text));
        if (!isSilent) label.Color = _heardColor;
    }

    /// <summary>All that can be heard is said once more.</summary>
    public IEnumerator<Wait> SayAgain()
    {
        for (var i = 0; i < _shown; i++)
            if (TileOf(i).GetBelow<Label>(withInactive: true) is { } label && label.Color == _heardColor)
                yield return Start(SpokenText.Say(label.Text));
    }

    /// <summary>The child looks for the word now; the parts make room if they have to.</summary>
    public virtual void Rest() { }

    /// <summary>The word has been found.</summary>
    public abstract void Cheer();

    protected override void Created() => _most = _tiles.Length;

    protected virtual SceneObject TileOf(int part) => _tiles[part];

    /// <summary>Lets a part come to its place.</summary>
    protected abstract void Bring(SceneObject tile, int part);
}
