using NV.Input;

namespace NV.Activities;

/// <summary>Holds the tiles that belong there: a gap one, and a basket many. It may show what belongs there.</summary>
public class TilePlace : Component
{
    /// <summary>The heading of the place: a word, or its picture.</summary>
    internal WordPicture? _heading;

    /// <summary>What is seen while a tile is held over the place.</summary>
    internal Sprite? _above;

    /// <summary>Where the tiles lie one after another, counted from the middle of the place.</summary>
    internal Vector2[] _spots = [default];

    /// <summary>What the place does, in its state "wrong", with a tile that doesn't belong there.</summary>
    internal Animator? _game;

    /// <summary>The word that the place shows, without the part on the tile.</summary>
    internal Label? _written;

    string _whole = "";
    int _count;

    /// <summary>The name that the place shares with the tiles that belong there.</summary>
    public string Name => Get<CorrectAnswer>()!.Id;

    /// <summary>Whether it takes one tile only, as a gap does, and not several, as a basket.</summary>
    public bool IsForOne => _spots.Length == 1;

    /// <summary>Where the next tile will lie.</summary>
    public Vector3 NextSpot
    {
        get
        {
            var more = new Vector2(0.15f, -0.15f) * Math.Max(0, _count - _spots.Length + 1); // they lie on top of each other
            return Object.ToWorld(new(_spots[Math.Min(_count, _spots.Length - 1)] + more, 0));
        }
    }

    public void Open(string name)
    {
        _count = 0;
        Object.IsActive = true;
        CorrectAnswer.Mark(Object, true)!.Id = name;
        Get<DropZone>()!.IsOn = true;
    }

    /// <summary>Writes the word of the place, with a gap until the missing part is there.</summary>
    public void Write(string word, string missing)
    {
        var at = word.IndexOf(missing, StringComparison.OrdinalIgnoreCase);
        var (before, after) = at < 0 ? (word, "") : (word[..at], word[(at + missing.Length)..]);
        _whole = at < 0 ? word : before + word.Substring(at, missing.Length).InGreen() + after;
        _written.Live?.Text = at < 0 ? word : $"{before}__{after}";
    }

    /// <summary>Takes a tile for good.</summary>
    public void Take(DragTile tile)
    {
        tile.Settle(NextSpot with { Z = tile.Object.Position.Z });
        _count++;
        _written.Live?.Text = _whole;
    }

    public void Refuse() => _game.Live?.Play("wrong");

    protected override void SwitchedOn()
    {
        var zone = Get<DropZone>()!;
        zone.OnEnterDropZone += OnEnter;
        zone.OnExitDropZone += OnLeave;
        zone.OnDropOnZone += OnLeave;
    }

    protected override void SwitchedOff()
    {
        var zone = Get<DropZone>()!;
        zone.OnEnterDropZone -= OnEnter;
        zone.OnExitDropZone -= OnLeave;
        zone.OnDropOnZone -= OnLeave;
    }

    void OnEnter(object? sender, GameObjectArgs e) => _above.Live?.Color = Color.White;
    void OnLeave(object? sender, GameObjectArgs e) => _above.Live?.Color = Color.Clear;
}
