using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class DioramaTests
{
    static readonly Material Red = new("#FF0000"), Green = new("#00FF00"), Blue = new("#0000FF");

    /// <summary>A wall from left to right: flat ones stand at one distance, the others come closer towards the right.</summary>
    static Mesh Wall(float left, float right) => new Mesh().Quad(0, new(-2, -1, left), new(-2, 1, left), new(2, 1, right),
        new(2, -1, right));

    [Theory]
    [InlineData(false), InlineData(true)]
    public void What_is_nearer_covers_what_is_farther_wherever_they_cross(bool isPerspective)
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var camera = new Camera { IsPerspective = isPerspective, Size = 1, FieldOfView = 20, Near = isPerspective ? 0.1f : -100 };
        scene.Add(new("Camera") { camera }).LocalPosition = new(0, 0, -5);
        scene.Add(new("Things") { new Diorama(), new SceneObject("Slanting") { new Model(Wall(2, -2), Red) },
            new SceneObject("Flat") { new Model(Wall(0, 0), Green) }, new SceneObject("Far") { new Model(Wall(3, 3), Blue) },
            new SceneObject("From behind the eye") { new Model(new Mesh().Quad(0, new(-9, -0.6f, -50), new(-9, -0.6f, 1), new(9, -0.6f, 1),
                new(9, -0.6f, -50)), Blue) } });
        run.Frame();

        var picture = camera.Capture(120, 90);

        Assert.True(picture[50, 60] is { G: > 0.5f, R: 0 }, "left of the crossing");
        Assert.True(picture[70, 60] is { R: > 0.5f, G: 0 }, "right of the crossing");
        if (isPerspective) Assert.True(picture[60, 4] is { B: > 0.3f, A: 1 }, "the floor reaches below the eye");
    }

    [Fact]
    public void Ground_fades_into_white_haze_up_to_its_far_edge()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var camera = new Camera { IsPerspective = true, Near = 0.1f };
        var eye = scene.Add(new("Camera") { camera });
        var view = new Diorama();
        view.SetHaze(Color.White, 6, 46);
        var ground = new Mesh().Quad(0, new(-60, 0, 1), new(-60, 0, 70), new(60, 0, 70), new(60, 0, 1));
        scene.Add(new("Ground") { view, new Model(ground, Red) });
        for (var height = 1; height <= 8; height++)
        {
            eye.LocalPosition = new(0, height / 4f, 0);
            run.Frame();
            var picture = camera.Capture(120, 90);
            var upwards = Enumerable.Range(0, 90).Select(y => picture[60, y]).Where(color => color.A > 0).Select(color => color.G).ToList();
            Assert.Equal(upwards.Order(), upwards);
        }
    }

    [Fact]
    public void Haze_has_no_seam_where_two_faces_meet()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var camera = new Camera { IsPerspective = true, Near = 0.1f };
        scene.Add(new("Camera") { camera });
        var view = new Diorama();
        view.SetHaze(Color.White, 20, 120);
        // They meet in the middle of the picture; the one on the left ends there, the other one goes on into the distance.
        Vector3 below = new(0, -5, 10), above = new(0, 30, 60), left = new(-6, 0, 10), right = new(150, 0, 200);
        var faces = new Mesh().Quad(0, left, above, below, below).Quad(0, above, right, below, below);
        scene.Add(new("Faces") { view, new Model(faces, Red), new Light { Intensity = 5 } });
        run.Frame();

        var picture = camera.Capture(120, 90);

        for (var y = 30; y < 80; y++) Assert.InRange(picture[58, y].G - picture[61, y].G, -0.05f, 0.05f);
        Assert.True(picture[58, 75] is { A: 1, G: > 0.2f });
    }

    [Fact]
    public void Shapes_widen_a_model_and_copies_share_its_materials()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var camera = new Camera { Size = 1 };
        scene.Add(new("Camera") { camera });
        var mesh = new Mesh().Ball(0, default, new(0.3f));
        mesh.AddShape("Wide", new Mesh().Ball(0, default, new(0.9f, 0.3f, 0.3f)));
        var material = new Material("#FF0000");
        var model = new Model(mesh, material);
        var ball = scene.Add(new("Ball") { new Diorama(), model });
        run.Frame();
        Assert.Equal(0, camera.Capture(80, 60)[60, 30].A);

        model.SetWeight(mesh.ShapeIndex("Wide"), 100);
        model.SetWeight(mesh.ShapeIndex("Long"), 100);
        Assert.True(camera.Capture(80, 60)[60, 30] is { A: 1, R: > 0.5f });

        var copy = ball.Copy(null, new(0, 0, -1));
        ball.Destroy();
        run.Frame();
        material.Color = "#0000FF";
        Assert.True(camera.Capture(80, 60)[60, 30] is { B: > 0.5f, R: 0 });
        Assert.Same(mesh, copy.Get<Model>()!.Mesh);
    }

    [Fact]
    public void A_tinted_model_follows_its_material_in_all_but_the_colour()
    {
        using var run = new SteppedRun();
        var material = new Material("#FF0000");
        var (tinted, other) = (new Model(Wall(0, 0), material), new Model(Wall(0, 0), material));
        var before = tinted.Version;
        tinted.Tint(Color.Green);
        Assert.NotEqual(before, tinted.Version);
        material.IsTwoSided = true;
        Assert.True(tinted.Seen(0) is { IsTwoSided: true } seen && seen.Color == Color.Green);
        Assert.Same(material, other.Seen(0));
        tinted.Tint(null);
        Assert.Same(material, tinted.Seen(0));
    }

    [Fact]
    public void A_figure_that_stands_still_or_is_carried_is_not_drawn_anew()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        var material = new Material("#FF0000");
        var head = new SceneObject("Head") { new Model(new Mesh().Ball(0, default, new(0.5f)), material) };
        var figure = scene.Add(new("Figure") { new Diorama(), head });
        painter.Draw();
        painter.Draw();
        Assert.Empty(painter.Changed.List);

        material._color = "#0000FF"; // behind its back: whoever draws the figure anew shows it
        figure.LocalPosition = new(1.234f, 0.5f, 3);
        painter.Draw();
        Assert.True(painter.Bitmap.GetPixel(788, 300) is { Red: > 100, Blue: 0 });
        head.LocalPosition = new(0, 0.1f, 0);
        painter.Draw();
        Assert.True(painter.Bitmap.GetPixel(788, 300) is { Red: 0, Blue: > 100 });
    }
}
