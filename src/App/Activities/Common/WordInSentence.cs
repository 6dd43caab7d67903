namespace NV.Activities;

/// <summary>A bubble with a sentence in which one word stands out on a tile. Tile and bubble are as wide as they need to be.</summary>
public class WordInSentence : Component
{
    /// <summary>How many units it is to the edge of the bubble, beside the tile, and within it.</summary>
    const float Margin = 0.3f, Gap = 0.12f, TileMargin = 0.14f;

    /// <summary>How many units there are for the bubble; a longer sentence is written smaller.</summary>
    const float Most = 6.4f;

    internal Sprite _bubble = null!, _tile = null!;
    internal Label _before = null!, _word = null!, _after = null!;

    /// <summary>Shows a sentence, and on its tile what a phrase says of a thing: "in front of" the box.</summary>
    public void Show(string sentence, string phrase)
    {
        const int Thing = 2; // with its article
        _word.Text = string.Join(' ', phrase.Split(' ').SkipLast(Thing));
        Show(sentence);
    }

    /// <param name="sentence">Without the word that the tile shows, there is no tile.</param>
    public void Show(string sentence)
    {
        Object.IsActive = true;
        var word = _word.Layout.Text;
        var place = sentence.IndexOfWordOccurrence(word);
        _tile.IsOn = place >= 0;
        if (place < 0) (_word.Text, word, place) = ("", "", sentence.Length);
        (_before.Text, _after.Text) = (sentence[..place].TrimEnd(), sentence[(place + word.Length)..].TrimStart());
        var end = Place(_before, Margin);
        var tile = end + (_before.Text == "" ? 0 : Gap);
        end = Place(_word, tile + TileMargin) + TileMargin;
        Stretch(_tile, tile, end);
        end = Place(_after, end + (_after.Text is "" or "." or "?" ? 0 : Gap));
        Stretch(_bubble, 0, end + Margin);
        var size = Math.Min(1, Most / (end + Margin));
        Object.LocalScale = new(size, size, 1);

        static float Place(Label words, float left)
        {
            words.Object.LocalPosition = words.Object.LocalPosition with { X = left };
            return left + words.PreferredSize.X;
        }
    }

    static void Stretch(Sprite sprite, float left, float right)
    {
        sprite.Size = sprite.Size with { X = right - left };
        sprite.Object.LocalPosition = sprite.Object.LocalPosition with { X = (left + right) / 2 };
    }
}
