namespace NV.Activities;

/// <summary>The same with each letter on a thing of its own; between two of them there is room for the splitter.</summary>
public class SplitThings : SplitTiles
{
    internal SceneObject[] _things = [];

    /// <summary>Of a word that has all the room it needs.</summary>
    internal float _fontSize;

    protected override IEnumerable<SceneObject> TilesOf(int part) => part == 0
        ? _things.Take(_splitter.WordParts[0].Length)
        : _things.Skip(_splitter.WordParts[0].Length).Where(thing => thing.IsActive);

    protected override void Arrange(TextLayout layout, int cut)
    {
        var word = _splitter.CompleteWord;
        for (var i = 0; i < _things.Length; i++)
        {
            var thing = _things[i];
            thing.IsActive = i < word.Length;
            if (!thing.IsActive) continue;
            thing.LocalPosition = thing.LocalPosition with { X = layout.Characters[i < cut ? i : i + 1].Box.Center.X };
            thing.LocalScale = new(layout.Size / _fontSize, layout.Size / _fontSize, 1);
            thing.GetBelow<Label>()!.Text = word[i..(i + 1)];
        }
    }
}
