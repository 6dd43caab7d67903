/*
 * Exercises collider overlaps, bounds, outlines, rays and the messages sent when colliders meet,
 * stay and part. The constructor puts a ball at the origin and a zone at x 5 into the active
 * scene, and the tests add objects of their own to it. Message tests move an object, let the run
 * advance, and then read what a Feeler wrote down. Reading through Take also empties the record,
 * so the next check sees only what came after it. xUnit builds a new instance for each test case,
 * and Dispose ends its run.
 */
using System.Numerics;
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

public sealed class TouchingTests : IDisposable
{
    sealed class Feeler : Component
    {
        public readonly List<string> Heard = [];
        protected override void TriggerEnter(Collider other) => Heard.Add("+" + other.Object.Name);
        protected override void TriggerStay(Collider other) => Heard.Add("=");
        protected override void TriggerExit(Collider other) => Heard.Add("-" + other.Object.Name);
        /// <summary>
        /// Stays are left out because their number depends on how many steps ran, but they are
        /// cleared along with the rest.
        /// </summary>
        public string Take()
        {
            var text = string.Join(" ", Heard.Where(word => word != "="));
            Heard.Clear();
            return text;
        }
    }

    readonly SteppedRun _run = new();
    /// <summary>
    /// The zone's feeler is switched off, yet the tests expect it to be told, so messages must
    /// reach a component whose IsOn is false.
    /// </summary>
    readonly Feeler _ball = new(), _zone = new() { IsOn = false };

    public TouchingTests()
    {
        // The collider sits on a child while the body and the feeler sit on the parent. The ball
        // must therefore hear what its child touches, and the zone hears the name "skin", not
        // "ball".
        Scenes.Create("Test").Add(new SceneObject("ball") { new Body(), _ball, new SceneObject("skin") { new CircleCollider(0.5f) } });
        Scenes.Active.Add(new SceneObject("zone") { LocalPosition = new(5, 0, 0) }.With(_zone, new BoxCollider(1, 1)));
    }

    public void Dispose() => _run.Dispose();

    /// <summary>Where two shapes overlap, and where they just don't: the second lies at a distance to the right.</summary>
    public static TheoryData<string, string, float> Reaches => new()
    {
        { "circle", "circle", 1 }, { "circle", "box", 1 }, { "box", "box", 1 }, { "capsule", "circle", 1.5f },
        { "diamond", "diamond", 2 }, { "diamond", "box", 1.5f }, { "hook", "small", 1.25f },
    };

    /// <summary>
    /// The hook is the fallback for other names: a frame 0.1 thick along the bottom, right and top,
    /// open to the left, which makes it concave.
    /// </summary>
    static Collider Make(string kind) => kind switch
    {
        "circle" => new CircleCollider(0.5f),
        "box" => new BoxCollider(1, 1),
        "capsule" => new CapsuleCollider(2, 1),
        "diamond" => new PolygonCollider(new(-1, 0), new(0, -1), new(1, 0), new(0, 1)),
        "small" => new BoxCollider(0.5f, 0.5f),
        _ => new PolygonCollider(new(0, -1), new(1, -1), new(1, 1), new(0, 1), new(0, 0.9f), new(0.9f, 0.9f), new(0.9f, -0.9f),
            new(0, -0.9f)),
    };

    /// <summary>
    /// The reach is the sum of both half widths: the hook ends at x 1 and the small box is 0.25 to
    /// each side, which gives 1.25.
    /// </summary>
    [Theory, MemberData(nameof(Reaches))]
    public void Shapes_overlap_up_to_their_edges(string first, string second, float reach)
    {
        var a = Scenes.Active.Add(new SceneObject()).Add(Make(first));
        var b = Scenes.Active.Add(new SceneObject()).Add(Make(second));
        foreach (var (distance, isOverlapping) in new[] { (reach - 0.01f, true), (reach + 0.01f, false) })
        {
            // The depth of 3 must make no difference, as neither collider has been given a
            // thickness.
            b.Object.Position = new(distance, 0, 3);
            Assert.Equal(isOverlapping, a.Overlaps(b));
            Assert.Equal(isOverlapping, b.Overlaps(a));
        }
    }

    [Fact]
    public void Shapes_follow_their_object_and_know_their_bounds()
    {
        var hook = Scenes.Active.Add(new SceneObject()).Add(Make("hook"));
        // The point lies in the hollow of the hook, so filling the concave outline would break
        // this; x 0.95 lies in its right bar, from 0.9 to 1.
        Assert.False(hook.Contains(new(0.5f, 0)));
        Assert.True(hook.Contains(new(0.95f, 0)));

        var box = Scenes.Active.Add(new SceneObject { LocalPosition = new(1, 1, 0), LocalScale = new(2, 1, 1) })
            .Add(new BoxCollider(1, 1) { Offset = new(1, 0) });
        // The scale stretches offset and size alike: the centre is at 1 + 1 × 2 = 3 and the width
        // is 2, so the box runs from x 2 to 4.
        Assert.Equal(new Rect(2, 0.5f, 2, 1), box.Bounds.Face);
        // The turn swings the offset of 2 upwards, so the centre moves to (1, 3) and the long side
        // runs from y 2 to 4.
        box.Object.LocalAngle = 90;
        Assert.True(box.Contains(new(1, 3.9f)));
        Assert.False(box.Contains(new(3, 1)));

        // A box collider made without a size takes that of the rectangle on the same object.
        var fitted = new SceneObject { new Rectangle(200, 100), new BoxCollider() };
        Assert.Equal(new Vector2(200, 100), fitted.Get<BoxCollider>()!.Size);
    }

    [Fact]
    public void Both_sides_hear_when_they_meet_stay_and_part()
    {
        var ball = _ball.Object;
        // With its radius of 0.5 the ball reaches x 5, past the zone's left edge at 4.5.
        ball.Position = new(4.5f, 0, 0);
        _run.Play(0.1);
        Assert.True(ball.GetBelow<Collider>()!.IsTouching(_zone.Get<Collider>()!));
        Assert.InRange(_ball.Heard.Count(word => word == "="), 3, 5); // once in each step
        Assert.Equal(("+zone", "+skin"), (_ball.Take(), _zone.Take()));
        ball.Position = default;
        _run.Play(0.1);
        Assert.Equal(("-zone", "-skin"), (_ball.Take(), _zone.Take()));

        _zone.Get<Collider>()!.IsOn = false;
        ball.Position = new(5, 0, 0);
        _run.Play(0.1);
        Assert.Empty(_ball.Heard);
        // Switching a collider on where it already overlaps counts as meeting, although nothing
        // moved.
        _zone.Get<Collider>()!.IsOn = true;
        _run.Play(0.1);
        Assert.Equal("+zone", _ball.Take());
        _zone.Object.IsActive = false;
        _run.Play(0.1);
        Assert.Equal("-zone", _ball.Take());
        _zone.Object.IsActive = true;
        _run.Play(0.1);
        // Empties the zone's record of the earlier meetings, so that only the parting caused by
        // Destroy is left to check.
        _zone.Take();
        ball.Destroy();
        _run.Play(0.1);
        Assert.Equal("-skin", _zone.Take());
    }

    [Fact]
    public void A_fast_body_skips_nothing_but_a_new_place_does()
    {
        // The ball stops at 0, 1.8, 3.6, 5.4, 7.2 and 9. At height 0.9 it touches the zone for x
        // between 4.2 and 5.8, so 5.4 is the one stop inside.
        for (var x = 0f; x < 10; x += 1.8f)
        {
            _ball.Object.Position = new(x, 0.9f, 0);
            _run.Frame();
        }
        _run.Play(0.1);
        Assert.Equal("+zone -zone", _ball.Take());

        // The straight way back from x 9 would cross the zone, but a jump this long must count as
        // a new place and not as a movement.
        _ball.Object.Position = default;
        _run.Play(0.1);
        Assert.Equal("", _ball.Take());
    }

    [Fact]
    public void Thick_shapes_also_need_to_meet_in_depth()
    {
        var runner =
            Scenes.Active.Add(new SceneObject("runner").With(new Body(), new Feeler(), new BoxCollider(1, 1) { Thickness = 0.5f }));
        var gate =
            Scenes.Active.Add(new SceneObject("gate") { LocalPosition = new(0, 0, 4) }.With(new BoxCollider(1, 1) { Thickness = 0.1f }));
        // The ball stands at the origin like the runner and could add messages of its own.
        _ball.Object.IsActive = false;
        // The gate stands at depths 4.5, 3.5 and so on down to -2.5. It passes the runner's depth
        // of 0 between two frames, and at 1.5, where z is 1, nothing may have been heard yet.
        for (var z = 4f; z > -4; z--)
        {
            gate.Position = new(0, 0, z + 0.5f);
            _run.Frame();
            if (z == 1) Assert.Empty(runner.Get<Feeler>()!.Heard);
        }
        Assert.Equal("+gate -gate", runner.Get<Feeler>()!.Take());
    }

    [Fact]
    public void Rays_hit_the_nearest_collider_of_the_meant_layers()
    {
        _run.Frame();
        Assert.Equal((4.5f, "zone"), Rays.Cast(new Vector2(2, 0), Vector2.UnitX, 10) is { } hit ? (hit.Point.X, hit.Collider.Object.Name)
            : default);
        Assert.Equal(0.5f, Rays.Cast(new Vector2(2, 0), -Vector2.UnitX, 10)?.Point.X);
        // The zone's near edge is 2.5 away from the start, so a ray of 2.4 falls just short.
        Assert.Null(Rays.Cast(new Vector2(2, 0), Vector2.UnitX, 2.4f));
        _zone.Object.Layer = Layers.IgnorePointer;
        Assert.Null(Rays.Cast(new Vector2(2, 0), Vector2.UnitX, 10, ~Layers.Mask(Layers.IgnorePointer)));
    }

    [Fact]
    public void A_polygon_follows_the_outline_of_its_picture()
    {
        var texture = new Texture(100, 100);
        for (var y = 0; y < 100; y++)
            for (var x = 0; x <= y; x++) texture[x, y] = Color.Red; // a triangle that widens upwards
        texture.Apply();
        var polygon = Scenes.Active.Add(new SceneObject { new Sprite(new Picture(texture)), new PolygonCollider() })
            .Get<PolygonCollider>()!;
        // Taking the picture as one unit wide around its middle, (-0.4, 0) is pixel (10, 50),
        // which is filled as x <= y; (0.2, 0) is pixel (70, 50), which is empty.
        Assert.True(polygon.Contains(new(-0.4f, 0)));
        Assert.True(polygon.Contains(new(0.35f, 0.45f)));
        Assert.False(polygon.Contains(new(0.2f, 0)));
        // The upper limit makes sure that the slanted side becomes a simple line and not a stair
        // of a hundred pixels.
        Assert.InRange(polygon.Points.Count, 3, 8);
        // The outline must shrink with the sprite: its left edge is now at -0.25.
        polygon.Get<Sprite>()!.Size = new(0.5f, 0.5f);
        Assert.False(polygon.Contains(new(-0.4f, 0)));
        Assert.True(polygon.Contains(new(-0.2f, 0)));
    }

    [Fact]
    public void Steps_allocate_nothing()
    {
        _ball.Object.IsActive = false;
        // Boxes 0.5 wide at distances of 0.3 overlap their direct neighbours, so there are lasting
        // pairs in every step. ToList keeps the query from adding the boxes again.
        var boxes = Enumerable.Range(0, 20).Select(i => Scenes.Active.Add(new SceneObject { LocalPosition = new(i * 0.3f, 3, 0) }
            .With(new Body(), new BoxCollider(0.5f, 0.5f)))).ToList();
        // The first pass lets code be compiled and buffers grow; the second one is measured.
        Pass();
        Assert.Equal(0, Allocated.By(Pass));

        // The first box travels from x 0 to 4.9 along the row, so pairs also begin and end while
        // allocations are counted.
        void Pass()
        {
            for (var i = 0; i < 50; i++)
            {
                boxes[0].Position = new(i * 0.1f, 3, 0);
                Overlaps.Step();
            }
        }
    }
}

static class Building
{
    /// <summary>An initialiser takes either properties or components.</summary>
    public static SceneObject With(this SceneObject target, params Component[] components)
    {
        foreach (var component in components) target.Add(component);
        return target;
    }
}
