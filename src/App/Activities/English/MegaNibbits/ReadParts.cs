namespace NV.Activities;

/// <summary>The parts of a word on a thing each, which come one after the other and are heard.</summary>
public abstract class ReadParts : Component
{
    const float SilentTime = 0.45f;

    /// <summary>The tiles, with a label each.</summary>
    internal SceneObject[] _tiles = [];

    /// <summary>The colour of parts that have been heard; until then, and where they are silent, each has one of its own.</summary>
    internal Color _heardColor;

    readonly List<string> _heard = [];
    int _most;
    protected int _count;

    /// <summary>The size of the tiles: those of a long word are smaller.</summary>
    protected float _size = 1;

    /// <summary>Makes room for a word with this many parts that are heard.</summary>
    public virtual void Clear(int count)
    {
        _heard.Clear();
        (_count, _size) = (count, Math.Min(1, (float)_most / count));
        _tiles = _tiles.Grown(count);
        foreach (var tile in _tiles) (tile.IsActive, LabelOf(tile).Text) = (false, "");
    }

    /// <summary>Brings the next part. Silent letters are only seen, and stand with what is heard before them: cup-cake.</summary>
    public IEnumerator<Wait> Bring(string text, Color color, bool isSilent)
    {
        var part = isSilent ? Math.Max(0, _heard.Count - 1) : _heard.Count;
        if (part >= _count) yield break;
        var tile = TileOf(part);
        var label = LabelOf(tile);
        var before = label.Text;
        (label.Text, label.Color) = ($"{before}<color={color.ToHEX()}>{text}</color>", _heardColor);
        tile.Name = SmartText.StripTags(label.Text);
        tile.IsActive = true;
        if (isSilent)
        {
            yield return Wait.Seconds(SilentTime);
            yield break;
        }
        _heard.Add(text);
        Bring(tile, part);
        yield return Start(SpokenText.Say(text));
        label.Text = before + text;
    }

    /// <summary>Says once more all that can be heard.</summary>
    public IEnumerator<Wait> SayAgain()
    {
        foreach (var part in _heard.ToArray()) yield return Start(SpokenText.Say(part));
    }

    /// <summary>Called when the child looks for the word: the parts make room if they have to.</summary>
    public virtual void Rest() { }

    /// <summary>Shows that the word has been found.</summary>
    public abstract void Cheer();

    protected override void Created() => _most = _tiles.Length;

    protected virtual SceneObject TileOf(int part) => _tiles[part];

    /// <summary>Lets a part come to its place.</summary>
    protected abstract void Bring(SceneObject tile, int part);

    static Label LabelOf(SceneObject tile) => tile.GetBelow<Label>(withInactive: true)!;
}
