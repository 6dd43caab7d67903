using System.Text.RegularExpressions;

namespace NV.Baker.Tests;

/// <summary>Tiles and gaps on a <see cref="DragMultipleChoice"/>, without anything around them.</summary>
static partial class DragBoards
{
    /// <summary>
    /// Text with a gap for each word in brackets: "The [dog] sleeps." All gaps are equally wide, so that the width gives nothing away.
    /// Its middle is that of the lines, which begin at the left.
    /// </summary>
    public static SceneObject GapText(string text, float width, float gapWidth = 164, float gapHeight = 76, float size = 45,
        float lineHeight = 98)
    {
        var space = WidthOf("a a") - WidthOf("aa");
        var things = new SceneObject("GapText");
        float x = 0, line = 0;
        foreach (Match word in Word.Matches(text)) // with the marks at its ends
        {
            var parts = Gaps.Split(word.Value).Where(part => part != "").ToList();
            var length = parts.Sum(PartWidth);
            if (x > 0 && x + length > width) (x, line) = (0, line + 1);
            foreach (var part in parts)
            {
                var thing = IsGap(part) ? Dragging.Gap(gapWidth, gapHeight) : Texts.Of(part, size);
                things.Add(thing.Beside(x + PartWidth(part) / 2 - width / 2, line * lineHeight));
                x += PartWidth(part);
            }
            x += space;
        }
        foreach (var thing in things.Children) thing.LocalPosition += new Vector3(0, line * lineHeight / 2 / Stage.PixelsPerUnit, 0);
        return things;

        float PartWidth(string part) => IsGap(part) ? gapWidth + 6 : WidthOf(part);
        float WidthOf(string part) => Texts.Of(part, size).Get<Label>()!.PreferredSize.X * Stage.PixelsPerUnit;
        static bool IsGap(string part) => part[0] == '[';
    }

    /// <summary>
    /// Tiles in a row, to be dragged or tapped into gaps and out of them again. Each belongs in the gap of its number; those beyond
    /// the last gap belong in none. They are shuffled, and each leaves a mark where it was.
    /// </summary>
    /// <param name="gaps">Whatever holds the gaps, in their order.</param>
    public static DragMultipleChoice DragBoard(SceneObject gaps, IReadOnlyList<SceneObject> tiles, float between = 28)
    {
        var zones = gaps.Children.Where(child => child.Name == "Gap").ToList();
        var board = new DragMultipleChoice
        {
            _draggables = [.. tiles.Select(tile => tile.Draggable().Get<Dragable>()!)],
            _locations = [.. zones.Select(zone => zone.Get<DropZone>()!)],
            _locationSprites = [.. zones.Select(zone => zone.Child("Above")!)],
            _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag,
            _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag,
        };
        var thing = new SceneObject("DragBoard") { board };
        var size = Dragging.SizeOf(tiles[0]) * Stage.PixelsPerUnit;
        for (var i = 0; i < tiles.Count; i++)
        {
            var x = (i - (tiles.Count - 1) / 2f) * (size.X + between);
            thing.Add(new SceneObject("Place") { Dragging.Dotted(size.X, size.Y, Colors.White.WithAlpha(0.25f),
                Colors.White.WithAlpha(0.7f)) }.Beside(x, 1));
            tiles[i].Beside(x, 0);
        }
        foreach (var tile in tiles) thing.Add(tile);
        return thing.Get<DragMultipleChoice>()!;
    }

    /// <summary>Waits until a tile was dropped on a gap of its board, or tapped. By then it counts as placed, or as taken out.</summary>
    public static MachineAction[] WaitForTile(DragMultipleChoice board) =>
    [
        new WaitForDragAndDropInput
        {
            Dragables = new([.. board._draggables.Select(tile => tile.Object)]),
            DropZones = new([.. board._locations.Select(gap => gap.Object)]),
            InteractionType = DragInteractionStates.DropOnZone, HoverColor = null, // the board colours its gaps itself
        },
        new WaitForAnyInput { ParentObject = board.Object },
    ];

    [GeneratedRegex(@"(?:\[[^\]]*\]|\S)+")]
    private static partial Regex Word { get; }

    [GeneratedRegex(@"(\[[^\]]*\])")]
    private static partial Regex Gaps { get; }
}
