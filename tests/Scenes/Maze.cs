using NV.Baker.English;

namespace NV.Baker.Tests;

static class Maze
{
    static readonly (ArrowDirections Direction, Vector2 Way)[] _ways =
    [
        (ArrowDirections.Right, new(1, 0)), (ArrowDirections.Up, new(0, 1)), (ArrowDirections.Left, new(-1, 0)),
        (ArrowDirections.Down, new(0, -1)),
    ];

    /// <summary>
    /// A mole walks through a maze by keys, a cell at a time: <c>./run picture Maze 1 maze.png key:RightArrow wait:0.5</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var play = new StateMachine("Play");
        SceneObject mole = Art.Of("mole", 76).At(208, 460), nugget = Art.Of("gold-nugget", 55).At(592, 268),
            origin = new SceneObject("Origin").At(208, 556);
        mole.Add(new CircleCollider(0.2f));
        nugget.Add(new CircleCollider(0.2f));
        nugget.Add(new CorrectAnswer());
        var map = GoForTheGoldScene.Map(1);
        map.IsActive = true;
        var mover = new GridMover
        {
            MovingObject = mole, AnimatingObject = mole, BottomLeftOrigin = origin, StepSize = new(0.8f), _columns = 10, _rows = 6,
            CollisionLayers = Layers.Mask(Layers.Walls), Collectables = [nugget],
        };
        var isThere = play.Bool("IsThere");
        play.States =
        [
            new("Wait")
            {
                _ways.Select(way =>
                    new NavigationKeyPress { DesiredDirection = way.Direction, EventToCall = $"{way.Direction}", Wait = false }),
                _ways.Select(way => On($"{way.Direction}", $"{way.Direction}")), On("IsOverCollectable", "Look"),
            },
            .. _ways.Select(way => new State($"{way.Direction}") { Call(mover, m => m.Move(way.Way)), Then("Wait") }),
            new("Look")
            {
                Call(mover, m => m.IsOverCollectable(), isThere), new If(isThere, "Found", "More"), On("Found", "Found"),
                On("More", "Wait"),
            },
            new("Found") { new Hide(nugget), Then("Wait") },
        ];
        return new("Maze") { Art.Background("gold-mine"), map, nugget, mole, origin, new SceneObject("Mover") { mover, play } };
    }
}
