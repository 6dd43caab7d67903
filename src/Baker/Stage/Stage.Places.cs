using NV.Effects;

namespace NV.Baker;

// Things that are put into places of a scene.
public static partial class Stage
{
    /// <summary>Places of the illustrated scenes, by scene and Spanish phrase.</summary>
    static readonly Lazy<Dictionary<(string, string), TableRow>> _places = new(() => new Table(Path.Combine(Folder, "..", "Illustrations",
        "scenes", "places.tsv")).Where(row => row["es"] != "").ToDictionary(row => (row["scene"], row["es"])));

    /// <summary>
    /// An illustrated scene in which things can be behind, in and before what stands there: each picture is nearer than the one before.
    /// </summary>
    /// <param name="layers">The groups of each picture, the farthest first.</param>
    /// <param name="far">Where the farthest is.</param>
    public static SceneObject LayeredScene(string name, float far, float step, params string[] layers) =>
        Group(name, layers.Select((groups, i) =>
        {
            var layer = Picture($"scenes/{name}#{groups}");
            layer.LocalPosition = new(0, 0, far - i * step);
            return layer;
        }));

    /// <summary>Where a thing of that size is "en la caja" of the room, whose pictures are 4, 3 and 2 units away.</summary>
    public static Vector3 PlaceInRoom(string phrase)
    {
        const float Behind = 3.5f, Within = 2.5f, Before = 1, ThingSize = 100;
        var place = _places.Value[("place-room", phrase)];
        var depth = place["before"] is not { Length: > 0 } covering ? Before
            : covering.EndsWith("front", StringComparison.Ordinal) ? Within : Behind;
        return OnScreen(int.Parse(place["x"], null), int.Parse(place["y"], null) - ThingSize / 2) with { Z = depth };
    }

    /// <summary>The room with its three pictures.</summary>
    public static SceneObject Room() =>
        LayeredScene("place-room", far: 4, step: 1, "scenery,table", "box,basket", "box-front,basket-front");

    /// <summary>Where something can be put: it shows that thing in grey until it is above.</summary>
    /// <param name="size">Of the thing there.</param>
    /// <param name="isFitted">It takes only what touches the outline of what it shows.</param>
    public static SceneObject ScenePlace(float size, bool isFitted = false)
    {
        const float Frame = 8, Radius = 20;
        var side = size + Frame;
        var above = Shaped("Above", new(side, side, Radius, "#DCE9FF") { Edge = 5, EdgeColor = BlueColor, Ring = 4,
            RingColor = BlueColor.WithAlpha(0.2f) });
        SceneObject dots = new("Dots") { Dotted(side, side, White.WithAlpha(0.55f), "#7F97BC") };
        var place = new SceneObject("Place")
        {
            new Sprite { Size = Units(size, size), Color = ScenePlaces.Empty }, new GrayEffect(),
            (Collider)(isFitted ? new PolygonCollider() : new BoxCollider(side / PixelsPerUnit, side / PixelsPerUnit)), new DropZone(),
            new ShownWhileAbove { _shown = above }, dots, above,
        };
        SceneObject[] outcomes = Outcomes(side, side, Radius, 6, 52);
        foreach (var part in (SceneObject[])[dots, above, .. outcomes[..2]])
        {
            part.LocalPosition += new Vector3(0, 0, 0.02f); // behind the thing
            place.Add(part);
        }
        above.IsActive = false;
        place.Add(new Verdict { _right = outcomes[0], _wrong = outcomes[1], _rightSound = "right", _wrongSound = "wrong" });
        return place;
    }

    /// <summary>Something that is dragged to such a place.</summary>
    /// <param name="held">How large a part of its size it has while it is dragged.</param>
    public static SceneObject Placeable(float size, float? held = null)
    {
        var thing = new SceneObject("Thing")
        {
            new Sprite { Size = Units(size, size), Order = 2 }, new BoxCollider(size / PixelsPerUnit, size / PixelsPerUnit),
            new Clickable(), Dragging(),
        };
        if (held is not { } scale) return thing;
        thing.Add(new HeldLook { _scale = scale, _turn = 0 });
        thing.Get<Dragable>()!._snapToCenter = true; // else it would shrink away from the pointer
        return thing;
    }

    /// <summary>Watches over such a thing and its places.</summary>
    /// <param name="group">All that is put there.</param>
    /// <param name="placed">The thing at each place, for places that don't show it by themselves.</param>
    public static ScenePlaces PlacesIn(SceneObject group, SceneObject thing, SceneObject[] places, SceneObject[]? placed = null)
    {
        var board = new ScenePlaces { _thing = thing.Get<Dragable>()!, _places = [.. places.Select(place => place.Get<Verdict>()!)],
            _placed = placed ?? [] };
        group.Add(board);
        return board;
    }

    /// <summary>The child drags a thing to one of some places.</summary>
    /// <param name="name">Names the chosen place, all places and the right one for the records.</param>
    /// <param name="offered">By the numbers of the places.</param>
    /// <param name="number">Of the right place; left out, it is the first.</param>
    public static Exercise PutThere(StateMachine play, ScenePlaces board, Var<string> skill, MachineAction[] show, MachineAction[] ask,
        MachineAction[] name, Var<string> given, Var<string[]> offered, Var<string> right, Var<int>? number = null)
    {
        var place = play.Thing("Place");
        var seen = play.Declare<string[]>("SeenPlaces", []);
        var hand = HelpingHand();
        SceneObject thing = board._thing.Object;
        SceneObject?[] places = [.. board._places.Select(known => known.Object)];
        var way = new SceneObject("Way").At(640, 500);
        board.Object.Add(way);
        board.Object.Add(hand.Object);
        return new(skill)
        {
            Show = [.. show, number is null ? Call(board, b => b.Clear()) : Call(board, b => b.Clear(number))],
            Ask = [Call(board, b => b.LetTake(true)), .. ask, Call(hand, h => h.ShowOnce(thing, way))],
            Answer =
            [
                new WaitForDragAndDropInput
                {
                    Dragables = new([thing]), DropZones = new(places), InteractionType = DragInteractionStates.DropOnZone, DropZone = place,
                    HoverColor = null,
                },
            ],
            Judge =
            [
                Call(board, b => b.LetTake(false)), Call(board, b => b.NumberOf(place), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = place, IsCorrect = play.Bool("IsRight") }, .. name,
                Call(board, b => b.InScreenOrder(offered), seen), .. Record(given, seen, right),
            ],
            Wrong = [Call(board, b => b.ShowWrong(place))], Tell = [Call(board, b => b.ShowRight())],
                Take = [Call(board, b => b.Take(place))],
        };
    }

    /// <summary>A check or a cross that appears wherever it is needed.</summary>
    public static Verdict FloatingVerdict()
    {
        SceneObject right = Picture("check", 72), wrong = Picture("cross", 72);
        foreach (var mark in (SceneObject[])[right, wrong])
        {
            mark.Get<Sprite>()!.Order = 4;
            mark.IsActive = false;
        }
        var verdict = new Verdict { _right = right, _wrong = wrong, _rightSound = "right", _wrongSound = "wrong" };
        Group("Verdict", right, wrong).Add(verdict);
        return verdict;
    }
}
