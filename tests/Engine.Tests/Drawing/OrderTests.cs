using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class OrderTests
{
    static readonly Picture _picture = TestPictures.Blob(0);

    static SceneObject Thing(string name, int order = 0, float z = 0, int layer = 0)
    {
        var made = new SceneObject(name) { new Sprite(_picture) { Order = order, SortingLayer = layer }, new BoxCollider(1, 1) };
        made.LocalPosition = new(0, 0, z);
        return made;
    }

    /// <summary>Layer, order, depth, tree; groups as one thing; cameras by depth; what lies over the screen first of all.</summary>
    [Fact]
    public void Pointers_find_things_from_front_to_back()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        scene.Add(new("Second camera") { new Camera { Depth = 1, Mask = Layers.Mask(Layers.Mid), IsMain = false } });
        scene.Add(new("Camera") { new Camera { Mask = ~Layers.Mask(Layers.Mid) } });
        scene.Add(Thing("near", z: -1));
        scene.Add(Thing("far", z: 1));
        scene.Add(Thing("first"));
        scene.Add(Thing("second"));
        scene.Add(Thing("high order", order: 1, z: 5));
        scene.Add(Thing("high layer", order: -5, layer: 1));
        scene.Add(new("group") { new SortingGroup { Order = -1 }, Thing("in group, high", order: 9), Thing("in group, low", order: -9) });
        scene.Add(Thing("other camera")).Layer = Layers.Mid;
        scene.Add(Thing("ignored")).Layer = Layers.IgnorePointer;
        scene.Add(new("passed") { new Group { BlocksPointer = false }, Thing("in a group that lets pointers through") });
        scene.Add(new("canvas")
        {
            new Canvas { IsOverScreen = true },
            new SceneObject("panel") { new Rectangle(200, 100), new Image(Color.Red) },
            new SceneObject("elsewhere") { new Rectangle(200, 100, 300), new Image(Color.Red) },
            new SceneObject("cut off") { new Rectangle(40, 40, 100), new Clip(),
                new SceneObject("outside") { new Rectangle(400, 40), new Image(Color.Red) } },
        });
        run.Frame();

        var hits = new List<PointerHit>();
        Display.HitsAt(new(640, 360), hits);

        Assert.Equal(["panel", "other camera", "high layer", "high order", "near", "second", "first", "far", "in group, high",
            "in group, low"],
            hits.Select(hit => hit.Object!.Name));
    }

    [Fact]
    public void A_survey_tells_what_is_shown_where_and_how_much_of_it()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        var far = scene.Add(Thing("far", z: 1));
        far.Position = new(1, 0, 1);
        scene.Add(new("half") { new Group { Alpha = 0.5f }, Thing("near") });
        scene.Add(new("hidden") { new Group { Alpha = 0 }, Thing("unseen") });
        scene.Add(new("canvas")
        {
            new Canvas { IsOverScreen = true },
            new SceneObject("window") { new Rectangle(40, 40), new Clip(),
                new SceneObject("panel") { new Rectangle(400, 40), new Image(Color.Red) } },
        });
        run.Frame();

        var shown = new List<OnScreen>();
        Display.Survey(shown);

        Assert.Equal([("far", 1), ("near", 0.5f), ("panel", 1)], shown.Select(thing => (thing.Visual.Object.Name, thing.Opacity)));
        Assert.Equal(760, shown[0].Place.Center.X, 0.01f);
        Assert.Equal(10, shown[2].Place.Width / shown[2].Seen.Width, 0.1f);
        Assert.Equal(new(700, 300, 120, 120), Display.AreaOf(far));
    }

    [Theory]
    [InlineData(1280, 720, 880, 480), InlineData(600, 800, 450, 475), InlineData(1024, 768, 768, 512)]
    public void The_play_area_fits_any_window(int width, int height, float x, float y)
    {
        using var run = new SteppedRun();
        Screen.Resize(width, height);
        var camera = Scenes.Create("Test").Add(new("Camera") { new Camera() }).Get<Camera>()!;
        camera.Object.Position = new(1, 1, -10);

        var screen = camera.WorldToScreen(new(3, 2, 4));

        Assert.Equal(new(x, y, 14), screen);
        Assert.Equal(new(3, 2, 4), camera.ScreenToWorld(new(x, y), 14));
        camera.IsPerspective = true;
        screen = camera.WorldToScreen(new(3, 2, 4));
        Assert.True(Vector3.Distance(new(3, 2, 4), camera.ScreenToWorld(new(screen.X, screen.Y), screen.Z)) < 1e-4f);
    }
}
