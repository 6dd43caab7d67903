namespace NV.Input;

/// <summary>Cuts a picture into a grid of pieces that together look like it.</summary>
public class SpriteSplitter : Component
{
    /// <summary>The picture that is cut up when the scene begins.</summary>
    public Sprite? Source;

    /// <summary>How many pieces lie across and down.</summary>
    internal int _columns = 1, _rows = 1;

    protected readonly List<List<SceneObject>> _grid = [];

    public event EventHandler<ImageSegmentArgs>? OnPieceCreated;

    public (int X, int Y) Dimensions { get => (_columns, _rows); set => (_columns, _rows) = value; }

    /// <summary>The pieces row by row, from the lowest.</summary>
    public SceneObject[] Segments { get; protected set; } = [];

    public virtual void SplitSprite(Sprite source)
    {
        if (source.Picture is not { } picture) return;
        var scale = source.Object.Scale;
        Object.Position = source.Object.Position;
        _grid.Clear();
        Segments = new SceneObject[_columns * _rows];
        var (width, height) = ((int)picture.Area.Width / _columns, (int)picture.Area.Height / _rows);
        for (var y = 0; y < _rows; y++)
        {
            var row = new List<SceneObject>();
            _grid.Add(row); // whoever hears of a piece finds those before it
            for (var x = 0; x < _columns; x++)
            {
                var area = new Rect(picture.Area.Left + x * width, picture.Area.Bottom + y * height, width, height);
                var cut = new Picture(picture.Texture, area, pixelsPerUnit: picture.PixelsPerUnit);
                var piece = new SceneObject($"{x},{y}") { new Sprite(cut) };
                Object.Add(piece);
                piece.LocalScale = Vector3.One;
                piece.LocalPosition = new Vector3(width * (x - _columns / 2), height * (y - _rows / 2), 0) / picture.PixelsPerUnit;
                OnSegmentCreate(x, y, piece);
                row.Add(piece);
                Segments[y * _columns + x] = piece;
            }
        }
        Object.LocalScale = scale;
        source.Object.IsActive = false;
        Completed();
    }

    protected virtual void OnStart()
    {
        if (Source.Live is { } source) SplitSprite(source);
    }

    protected virtual void WhenEnabled() { }

    protected virtual void OnSegmentCreate(int x, int y, SceneObject go) =>
        OnPieceCreated.RaiseEvent(this, new() { Coords = (x, y), Piece = go });

    protected virtual void Completed() { }

    protected sealed override void Started() => OnStart();
    protected sealed override void SwitchedOn() => WhenEnabled();
}

/// <summary>Tells which piece has been cut out.</summary>
public class ImageSegmentArgs : EventArgs
{
    /// <summary>The piece's column and row, counted from the lower left.</summary>
    public (int X, int Y) Coords;
    public SceneObject Piece = null!;
}
