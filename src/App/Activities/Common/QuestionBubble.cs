namespace NV.Activities;

/// <summary>A question with a word in it, on a tile of its own. Tile and bubble are as wide as the word needs.</summary>
public class QuestionBubble : WordPicture
{
    internal Sprite _bubble = null!, _tile = null!;

    /// <summary>What follows the word.</summary>
    internal SceneObject _rest = null!;

    /// <summary>Where the tile begins, how much wider it is than its word, and how much of the bubble follows it.</summary>
    internal float _tileLeft, _tileMargin, _bubbleMargin;

    protected override void OnShown()
    {
        var width = (_word.IsOn ? _word.PreferredSize.X : 0) + _tileMargin;
        Stretch(_tile, _tileLeft, width);
        Stretch(_bubble, 0, _tileLeft + width + _bubbleMargin);
        _rest.LocalPosition = _rest.LocalPosition with { X = _tileLeft + width };
    }

    static void Stretch(Sprite sprite, float left, float width)
    {
        sprite.Size = sprite.Size with { X = width };
        sprite.Object.LocalPosition = sprite.Object.LocalPosition with { X = left + width / 2 };
    }
}
