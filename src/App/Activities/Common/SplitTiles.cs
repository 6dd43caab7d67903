using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>
/// Shows the two parts of a word that is being split, each on a tile of its own. They meet at the splitter, which slides over a dot
/// between any two letters.
/// </summary>
public class SplitTiles : Component
{
    /// <summary>From the splitter to a tile, and from its edge to its letters, in units.</summary>
    const float Gap = 0.125f, Margin = 0.19f;

    /// <summary>Lays out the word. Its own letters can't be seen.</summary>
    internal WordSplitter _splitter = null!;

    /// <summary>Each has a label, and sprites that are as wide as it.</summary>
    internal SceneObject[] _tiles = [];
    internal SceneObject[] _dots = [];
    internal Sprite? _track;

    TextLayout? _shown;

    /// <summary>What stands on the two tiles, for the records.</summary>
    public string Parts => Join(_splitter.WordParts[0], _splitter.WordParts[1]);

    /// <summary>Every way to split the word.</summary>
    public string[] Offered
    {
        get
        {
            var word = _splitter.CompleteWord;
            return [.. Enumerable.Range(1, word.Length - 1).Select(cut => Join(word[..cut], word[cut..]))];
        }
    }

    public string Join(string first, string second) => $"{first}·{second}";

    public bool IsSplitInto(string first, string second) => _splitter.WordParts is [var one, var other] && (one, other) == (first, second);

    public void SplitInto(string first, string second)
    {
        if (_splitter.CompleteWord != first + second) _splitter.ChangeWord(first + second);
        _splitter.SplitText(first.Length);
        _splitter.MoveSplitterToSplit();
    }

    /// <summary>Tells the auto-player to let go of the bar there.</summary>
    public void LeadTo(Vector3 place)
    {
        var bar = _splitter.SplitterSprite.Object.Position;
        AutomationManager.Instance.Live?.Track([new(bar.X, bar.Y), new Vector2(place.X, place.Y), new Vector2(place.X, place.Y)]);
    }

    /// <summary>The bar goes back to where it came from.</summary>
    public void Unite() => _splitter.ChangeWord(_splitter.CompleteWord);

    /// <summary>Says the parts one after another, and then the whole word. The tile that is heard grows.</summary>
    public IEnumerator<Wait> Say()
    {
        for (var i = 0; i < _splitter.WordParts.Length; i++)
        {
            foreach (var tile in TilesOf(i)) Tween.Scale(tile, 1.08f * tile.LocalScale.X, 0.1f);
            yield return Start(SpokenText.Say(_splitter.WordParts[i]));
            foreach (var tile in TilesOf(i)) Tween.Scale(tile, tile.LocalScale.X / 1.08f, 0.1f);
        }
        yield return Start(SpokenText.Say(_splitter.CompleteWord));
    }

    /// <summary>Let go, the bar stands in the middle between the tiles.</summary>
    protected override void Created() => _splitter.SplitterSprite.DragEnd += OnDragEnd;

    protected override void Destroyed() => _splitter.SplitterSprite.DragEnd -= OnDragEnd;

    protected override void LateUpdate()
    {
        var layout = _splitter.Get<Label>()!.Layout;
        if (ReferenceEquals(layout, _shown) || layout.Characters.Length < 2) return;
        _shown = layout;
        Arrange(layout, _splitter.GetSplitIndex());
    }

    /// <summary>What a part of the word stands on.</summary>
    protected virtual IEnumerable<SceneObject> TilesOf(int part) => [_tiles[part]];

    /// <param name="cut">The number of letters before the splitter, which has a place in the text itself.</param>
    protected virtual void Arrange(TextLayout layout, int cut)
    {
        var middle = layout.Characters[cut].Box.Center.X;
        TextCharacter[] letters = [.. layout.Characters[..cut], .. layout.Characters[(cut + 1)..]];

        float left = middle - Gap, right = middle + Gap;
        float aside = cut == 0 ? 0 : left - Margin - letters[cut - 1].Right,
            beyond = cut == letters.Length ? 0 : right + Margin - letters[cut].Left;
        float start = cut == 0 ? middle : letters[0].Left + aside - Margin,
            end = cut == letters.Length ? middle : letters[^1].Right + beyond + Margin;
        Place(_tiles[0], _splitter.WordParts[0], layout.Size, start, left);
        Place(_tiles[1], _splitter.WordParts[1], layout.Size, right, end);
        Stretch(_track!, end - start);
        _track!.Object.LocalPosition = _track.Object.LocalPosition with { X = (start + end) / 2 };
        for (var i = 0; i < _dots.Length; i++)
        {
            _dots[i].IsActive = i + 1 < letters.Length && i + 1 != cut;
            if (_dots[i].IsActive)
                _dots[i].LocalPosition = _dots[i].LocalPosition with { X = letters[i].Right + (i < cut ? aside : beyond) };
        }
    }

    void OnDragEnd(object? sender, PointerEventArgs e) => _splitter.MoveSplitterToSplit();

    static void Place(SceneObject tile, string part, float size, float left, float right)
    {
        tile.IsActive = part != "";
        if (!tile.IsActive) return;
        tile.LocalPosition = tile.LocalPosition with { X = (left + right) / 2 };
        foreach (var sprite in tile.GetAllBelow<Sprite>()) Stretch(sprite, right - left);
        var letters = tile.GetBelow<Label>()!;
        (letters.Text, letters.Size) = (part, size);
    }

    static void Stretch(Sprite sprite, float width) => sprite.Size = sprite.Size with { X = width };
}
