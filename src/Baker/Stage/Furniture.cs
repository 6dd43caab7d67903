using NV.Effects;

namespace NV.Baker;

/// <summary>Knows things that stand in, on, under and behind others.</summary>
public static class Furniture
{
    /// <summary>The height of things that stand at furniture.</summary>
    const float ThingHeight = 150;

    /// <summary>
    /// A scene with furniture, where things can be behind, in and before what stands there: see <see cref="FurniturePlaces"/>.
    /// </summary>
    public static SceneObject LayeredScene(string name) => Layered(name, [.. FurniturePlaces.PicturesOf(name)]);

    /// <summary>A scene by its pictures, from back to front, with room for things between them.</summary>
    public static SceneObject Layered(string name, params Picture[] pictures) => Stage.Group(name, pictures.Select((picture, i) =>
    {
        var layer = new SceneObject("Layer") { new Sprite(picture) };
        if (i == 0) layer.Add(new PlaceBeyond());
        layer.LocalPosition = new(0, 0, FurniturePlaces.Depths[i]);
        return layer;
    }));

    /// <summary>
    /// Where something can be put, at a piece of furniture: a pin hops there, and is blue while the thing is above. The screen reader says
    /// where that is.
    /// </summary>
    /// <param name="isFitted">It takes only what touches the outline of the pin.</param>
    public static SceneObject PinnedPlace(bool isFitted = false)
    {
        const float Height = 142, Width = 100, Hop = 6;
        SceneObject white = Art.Of("place-pin#pin", Height), blue = Art.Of("place-pin-on#pin", Height),
            above = Stage.Group("Above", Art.Of("place-pin-on#spot", Height), blue),
            pin = Stage.Group("Pin", Art.Of("place-pin#spot", Height), white, above);
        above.IsActive = false;
        pin.Always(Hops(white), Hops(blue));
        SceneObject[] marks = [Mark("check"), Mark("cross")];
        var place = new SceneObject("Place")
        {
            new Sprite("place-pin") { Size = Stage.Units(Width, Height), Color = Color.Clear }, // only its outline counts
            (Collider)(isFitted ? new PolygonCollider() : new BoxCollider(Width / Stage.PixelsPerUnit, Height / Stage.PixelsPerUnit)),
            new DropZone(),
            new ShownWhileAbove { _shown = above }, new Verdict { _right = marks[0], _wrong = marks[1] },
            pin, marks[0], marks[1],
        };
        return place.Reads("Place");

        static PositionKeys Hops(SceneObject pin) => Motions.Moves(pin, (0, 0, 0), (0.5f, 0, -Hop), (1, 0, 0));

        static SceneObject Mark(string sign)
        {
            var mark = Art.Picture(sign, 80).Beside(74, -62); // at the corner of what is put there
            mark.Get<Sprite>()!.Order = 4;
            mark.IsActive = false;
            return mark;
        }
    }

    /// <summary>A thing that stands on its shadow, with the usual height of things at furniture.</summary>
    public static SceneObject StandingThing(string picture = "", float height = ThingHeight)
    {
        var thing = new SceneObject("Thing") { new Sprite { Size = Stage.Units(height, height) } };
        if (picture != "") thing.Get<Sprite>()!.Picture = picture;
        var shadow = Art.Picture("ground-shadow", height * 0.16f).Beside(0, height * 0.46f);
        shadow.LocalPosition += new Vector3(0, 0, 0.01f); // behind it
        thing.Add(shadow);
        return thing;
    }

    /// <summary>The thing that is dragged to the furniture.</summary>
    public static SceneObject Placeable(string picture = "", float height = ThingHeight)
    {
        var thing = StandingThing(picture, height);
        foreach (var part in thing.GetAllBelow<Sprite>()) part.Order = 2;
        thing.Add(new BoxCollider(height / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        thing.Add(new Clickable());
        thing.Add(Dragging.Free());
        return thing.Reads("Thing");
    }

    /// <summary>Makes the component that handles a thing for the furniture, and the places where it can stand.</summary>
    /// <param name="group">All that is put there.</param>
    /// <param name="placed">The thing as it is seen at each place; or one for each question, if it stays there.</param>
    /// <param name="scenes">Where the places are.</param>
    internal static StandingPlaces PlacesToStand(SceneObject group, SceneObject thing, SceneObject[] places, SceneObject[] placed,
        bool stays, SpokenLanguage language, params string[] scenes)
    {
        var board = new StandingPlaces { _thing = thing.Get<Dragable>()!, _places = [.. places.Select(place => place.Get<Verdict>()!)],
            _placed = placed, _pins = [.. places.Select(place => place.Child("Pin")!)], _stays = stays };
        foreach (var hidden in (SceneObject[])[thing, .. board._pins, .. placed]) hidden.IsActive = false; // until something is asked
        FurniturePlaces.Describe(board, language, scenes);
        group.Add(board);
        return board;
    }

    /// <summary>Asks the child to put a thing where a sentence says.</summary>
    /// <param name="show">Sets the sentence, and what the places are called.</param>
    /// <param name="phrases">By the numbers of the places.</param>
    /// <param name="number">Of the right place; left out, it is the first.</param>
    public static Exercise StandThere(StateMachine play, StandingPlaces board, Var<string> skill, Var<string> sentence,
        Var<string[]> phrases, MachineAction[] show, MachineAction[] ask, Var<int>? number = null)
    {
        Var<string> given = play.Text("GivenPlace"), right = play.Text("RightPlace");
        var puts = PutThere(play, board, skill, show, ask,
            [new Pick(phrases, play.Int("Response"), given), new Pick(phrases, number ?? 0, right)],
            given, phrases, right, number);
        puts.AfterShow(Call(board, b => b.Offer(sentence, phrases)));
        return puts;
    }

    /// <summary>Makes the component that handles a thing to be dragged, and the places that it can go to.</summary>
    /// <param name="group">All that is put there.</param>
    /// <param name="placed">What is seen at each place once the thing is there.</param>
    public static ScenePlaces PlacesIn(SceneObject group, SceneObject thing, SceneObject[] places, SceneObject[] placed)
    {
        var board = new ScenePlaces { _thing = thing.Get<Dragable>()!, _places = [.. places.Select(place => place.Get<Verdict>()!)],
            _placed = placed };
        group.Add(board);
        return board;
    }

    /// <summary>Asks the child to drag a thing to one of some places.</summary>
    /// <param name="name">Names the chosen place, all places and the right one for the records.</param>
    /// <param name="offered">By the numbers of the places.</param>
    /// <param name="number">Of the right place; left out, it is the first.</param>
    public static Exercise PutThere(StateMachine play, ScenePlaces board, Var<string> skill, MachineAction[] show, MachineAction[] ask,
        MachineAction[] name, Var<string> given, Var<string[]> offered, Var<string> right, Var<int>? number = null)
    {
        var place = play.Thing("Place");
        var seen = play.Declare<string[]>("SeenPlaces", []);
        var hand = Dragging.HelpingHand();
        SceneObject thing = board._thing.Object;
        SceneObject?[] places = [.. board._places.Select(known => known.Object)];
        var way = new SceneObject("Way");
        board.Object.Add(way);
        board.Object.Add(hand.Object);
        return new(skill)
        {
            Show = [.. show, number is null ? Call(board, b => b.Clear()) : Call(board, b => b.Clear(number))],
            Ask = [Call(board, b => b.LetTake(true)), .. ask, Call(board, b => b.ShowWay(hand, way))],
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
                Call(board, b => b.InScreenOrder(offered), seen), .. Exercises.Record(given, seen, right),
            ],
            Wrong = [Call(board, b => b.ShowWrong(place))], Tell = [Call(board, b => b.ShowRight())],
            Take = [Call(board, b => b.Take(place))],
        };
    }
}
