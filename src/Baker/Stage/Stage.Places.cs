using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Activities;
using NV.Effects;
using NV.Input;

namespace NV.Baker;

// Things that are put into places of a scene.
public static partial class Stage
{
    /// <summary>Where something can be put: it shows that thing in grey until it is above.</summary>
    /// <param name="size">Of the thing there.</param>
    public static SceneObject ScenePlace(float size)
    {
        const float Frame = 8, Radius = 20;
        var side = size + Frame;
        var above = Shaped("Above", new(side, side, Radius, "#DCE9FF") { Edge = 5, EdgeColor = BlueColor, Ring = 4,
            RingColor = BlueColor.WithAlpha(0.2f) });
        SceneObject dots = new("Dots") { Dotted(side, side, White.WithAlpha(0.55f), "#7F97BC") };
        var place = new SceneObject("Place")
        {
            new Sprite { Size = Units(size, size), Color = White.WithAlpha(0.5f) }, new GrayEffect(),
            new BoxCollider(side / PixelsPerUnit, side / PixelsPerUnit), new DropZone(), new ShownWhileAbove { _shown = above },
            dots, above,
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

    /// <summary>Something that is dragged, which is half as large then.</summary>
    public static SceneObject Placeable(float size) => new("Thing")
    {
        new Sprite { Size = Units(size, size), Order = 2 }, new BoxCollider(size / PixelsPerUnit, size / PixelsPerUnit), new Clickable(),
        Dragging(),
    };

    /// <summary>The child drags a thing to one of some places, of which the first is right.</summary>
    public static Exercise PutThere(StateMachine play, ScenePlaces board, Var<string> skill, MachineAction[] show, MachineAction[] ask,
        MachineAction[] name, Var<string> given, Var<string> right)
    {
        var place = play.Thing("Place");
        var hand = HelpingHand();
        SceneObject thing = board._thing.Object;
        SceneObject?[] places = [.. board._places.Select(known => known.Object)];
        var way = new SceneObject("Way").At(640, 500);
        board.Object.Add(way);
        board.Object.Add(hand.Object);
        for (var i = 0; i < places.Length; i++) places[i]!.Add(new CorrectAnswer { IsOn = i == 0 });
        return new(skill)
        {
            Show = [.. show, Call(board, b => b.Forget())],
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
                new IsGameObjectCorrect { GameObject = place, IsCorrect = play.Bool("IsRight") }, .. name, .. Record(given, right),
            ],
            Wrong = [Call(board, b => b.ShowWrong(place))], Tell = [Call(board, b => b.ShowRight())],
        };
    }
}
