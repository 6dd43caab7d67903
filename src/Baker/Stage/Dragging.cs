using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>What is dragged, and the places it goes to.</summary>
public static class Dragging
{
    /// <summary>A place where a word is missing. Its part "Above", clear at first, is coloured while a word is held above it.</summary>
    public static SceneObject Gap(float width = 164, float height = 76)
    {
        var gap = EmptyGap(width, height);
        gap.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        gap.Add(new DropZone());
        gap.Add(Above(width, height));
        return gap;
    }

    /// <summary>A place where a word is missing, for scripts that put it onto the line of a blank in a text.</summary>
    public static SceneObject GapOnLine(float width, float height, float rise)
    {
        var above = Above(width, height);
        above.Get<Sprite>()!.Color = Colors.White;
        above.IsActive = false;
        var look = new SceneObject("Look") { Dotted(width, height, "#E6EDF8", "#A9BAD6"), above }.Beside(0, -rise);
        return new("Gap")
        {
            look, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit) { Offset = Stage.Units(0, rise) },
            new DropZone(),
            new ShownWhileAbove { _shown = above },
        };
    }

    /// <summary>A gap of which only the look is there.</summary>
    internal static SceneObject EmptyGap(float width, float height) => new("Gap") { Dotted(width, height, "#E6EDF8", "#A9BAD6") };

    /// <summary>Clear, until it is coloured while something is held above a gap of that size.</summary>
    internal static SceneObject Above(float width, float height) =>
        Art.Shaped("Above", new(width + 4, height + 4, 20, "#DCE9FF") { Edge = 5, EdgeColor = Colors.BlueColor, Ring = 4,
            RingColor = Colors.BlueColor.WithAlpha(0.2f) }, Color.Clear);

    /// <summary>A place in a row of words to drag. Its first child is the tile, on which scripts write the word itself.</summary>
    public static SceneObject WordPlace(float width, float height)
    {
        var tile = Texts.Fitting(36, width - 24).Named("Tile");
        tile.Add(new SmartText { _perWordClickable = false, _autoResizeCollider = false });
        tile.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        tile.Add(new SortingGroup());
        foreach (var part in Paper.Raised("Tile", new(width, height, 20, Colors.Sun, Lip: 5)).Children.ToList()) tile.Add(part);
        tile.Draggable();
        foreach (var part in tile.GetAllBelow<Sprite>(withInactive: true)) part.Order = -1; // the word is on the tile itself
        var place = Dotted(width, height, Colors.White.WithAlpha(0.25f), Colors.White.WithAlpha(0.7f));
        place.Order = -1;
        return new("Word") { tile, new SceneObject("Place") { place } };
    }

    /// <summary>Shows the first time how something is dragged.</summary>
    public static HelpingHand HelpingHand()
    {
        var look = Art.Of("hand", 84).Beside(14, 24); // its finger is at the place itself
        look.Get<Sprite>()!.Order = 9;
        look.IsActive = false;
        var hand = new HelpingHand { _look = look };
        new SceneObject("HelpingHand") { hand, look }.LocalPosition = new(0, 0, -3); // before whatever it shows
        return hand;
    }

    /// <summary>Lets the student drag a tile or card, onto drop zones if there are any.</summary>
    public static SceneObject Draggable(this SceneObject thing)
    {
        thing.Add(new HeldLook { _shadow = HeldShadow(thing) });
        thing.Add(Free());
        return thing;
    }

    /// <summary>Lets a thing be dragged as all things of the kit are.</summary>
    public static Dragable Free() => new()
    {
        dropZoneBehavior = DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE, ReturnTime = 0.3f,
        ZOffset = -1, // before all others
        _isEasy = true,
    };

    /// <summary>Shows a tile as it looks while it is dragged.</summary>
    public static SceneObject Held(this SceneObject tile)
    {
        HeldShadow(tile).IsActive = true;
        return tile.Turned(4);
    }

    static SceneObject HeldShadow(SceneObject tile)
    {
        var lip = tile.Child("Lip")!;
        var size = lip.Get<Sprite>()!.Size * Stage.PixelsPerUnit;
        var shadow = Art.Shaped("HeldShadow", new(size.X, size.Y, 20, Color.Clear) { Shadow = Shadow.Dialog });
        shadow.LocalPosition = lip.LocalPosition;
        shadow.IsActive = false;
        tile.AddBehind(shadow);
        return shadow;
    }

    /// <summary>A place that a tile of that size covers, dots and all.</summary>
    internal static Sprite Dotted(float width, float height, Color color, Color dots) =>
        new(Shapes.Picture(new(width - 4, height - 4, 18, color) { Edge = 3, EdgeColor = dots, IsDotted = true }));

    /// <summary>The size of a tile's face, in units.</summary>
    internal static Vector2 SizeOf(SceneObject tile) => tile.Child("Face/Surface")!.Get<Sprite>()!.Size;

    /// <summary>An empty place in the shape of the thing that belongs there.</summary>
    /// <param name="isTurned">The thing is seen from its other side there.</param>
    public static SceneObject PlaceFor(string thing, float height, bool isTurned = false, [CallerFilePath] string recipe = "")
    {
        var look = Art.Picture(thing + "#place", height, recipe);
        look.Get<Sprite>()!.FlipX = isTurned;
        var above = Art.Picture(thing + "#held", height, recipe);
        above.Get<Sprite>()!.FlipX = isTurned;
        above.IsActive = false;
        var size = look.Get<Sprite>()!.Size;
        return new("Place") { look, above, new BoxCollider(size.X, size.Y), new DropZone(), new ShownWhileAbove { _shown = above } };
    }

    /// <summary>Where something can be dropped on what is drawn already.</summary>
    public static SceneObject Target(float width, float height) =>
        new("Target") { new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new DropZone() };

    /// <summary>Lets an answer be dragged that was to be tapped. It stays where it is dropped.</summary>
    internal static DragTile ToBeDragged(this ChoiceCard card)
    {
        var (tile, dragging) = (card.Object, Loose());
        tile.Add(new CorrectAnswer());
        tile.Add(dragging);
        dragging.dropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED;
        var dragged = new DragTile { _word = card._word, _picture = card._picture, _roundPlace = card._roundPlace, _right = card._right,
            _wrong = card._wrong, _game = card._game };
        tile.Add(dragged);
        card.Destroy();
        tile.Get<PressButton>()!.Destroy(); // keys drag it, too
        return dragged;
    }

    /// <summary>Lets a thing be dragged that goes back wherever it is dropped, unless it is taken from there.</summary>
    internal static Dragable Loose()
    {
        var dragging = Free();
        dragging.dropZoneBehavior = DropZoneBehavior.RETURN_TO_START_POSITION;
        return dragging;
    }
}
