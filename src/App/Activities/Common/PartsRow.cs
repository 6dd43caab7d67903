namespace NV.Activities;

/// <summary>
/// A word that comes out of something part by part: each flies from there to its place in a row, and is heard. In the end they close up.
/// </summary>
public class PartsRow : Component
{
    const float FlightTime = 0.45f, JoinTime = 0.35f, Gap = 0.12f;

    /// <summary>With a label each.</summary>
    internal SceneObject[] _tiles = [];

    /// <summary>Where the parts come from. It gets smaller with each, and is gone after the last, where it is used up.</summary>
    internal SceneObject _source = null!;
    internal bool _isUsedUp;

    /// <summary>From the middle of a tile to that of the next.</summary>
    internal float _step;

    /// <summary>Parts that have been heard are written so; left out, they keep the colour that each has.</summary>
    internal Color? _heardColor;

    protected int _count, _shown;
    int _most;

    /// <summary>Of the tiles: those of a long word are smaller.</summary>
    protected float _size = 1;

    /// <summary>Makes room for a word of so many parts.</summary>
    public virtual void Clear(int count)
    {
        (_count, _shown, _size) = (count, 0, Math.Min(1, (float)_most / count));
        _tiles = _tiles.Grown(count);
        foreach (var tile in _tiles) tile.IsActive = false;
        _source.LocalScale = new(1, 1, 1);
        _source.IsActive = true;
    }

    /// <summary>Brings the next part. One without a sound of its own is only seen.</summary>
    public IEnumerator<Wait> Bring(string text, Color color, bool isSilent)
    {
        if (_shown >= _tiles.Length || _shown >= _count) yield break;
        var tile = TileOf(_shown++);
        var label = tile.GetBelow<Label>(withInactive: true)!;
        (label.Text, label.Color, tile.Name) = (text, color, text);
        tile.IsActive = true;
        Bring(tile, _shown - 1);
        yield return isSilent ? Wait.Seconds(FlightTime) : Start(SpokenText.Say(text));
        if (!isSilent && _heardColor is { } heard) label.Color = heard;
    }

    /// <summary>The child looks for the word now; the parts make room if they have to.</summary>
    public virtual void Rest() { }

    /// <summary>The parts close up.</summary>
    public virtual IEnumerator<Wait> Join()
    {
        for (var i = 0; i < _shown; i++) Tween.MoveLocal(_tiles[i], PlaceOf(i, _step - Gap), JoinTime);
        yield return Wait.Seconds(JoinTime);
        for (var i = 0; i < _shown; i++) _tiles[i].Jump(0.12f);
    }

    protected override void Created() => _most = _tiles.Length;

    protected virtual SceneObject TileOf(int part) => _tiles[part];

    /// <summary>Lets a part come to its place.</summary>
    protected virtual void Bring(SceneObject tile, int part)
    {
        tile.Position = _source.Children[0].Position with { Z = tile.Position.Z };
        tile.LocalScale = new(0.3f, 0.3f, 1);
        Tween.MoveLocal(tile, PlaceOf(part, _step), FlightTime).Ease(Ease.OutQuad);
        Tween.Scale(tile, _size, FlightTime).Ease(Ease.OutBack);
        _source.Shake();
        if (_isUsedUp) Tween.Scale(_source, _shown == _count ? 0 : 1 - 0.4f * _shown / _count, FlightTime);
    }

    protected Vector3 PlaceOf(int part, float step) => new((part - (_count - 1) / 2f) * step * _size, 0, _tiles[part].LocalPosition.Z);
}
