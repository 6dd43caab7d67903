using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class LayoutTests
{
    /// <summary>
    /// Left edges and widths of three children, 40, 60 and 80 wide, in a row of 300 with 10 between them and at the edges.
    /// </summary>
    [Theory]
    [InlineData(0, (Axis)0, (Axis)0, 300, new float[] { 10, 40, 60, 60, 130, 80 })]
    [InlineData(1, (Axis)0, (Axis)0, 300, new float[] { 90, 40, 140, 60, 210, 80 })]
    [InlineData(0.5f, Axis.X, (Axis)0, 300, new float[] { 60, 30, 100, 50, 160, 80 })]
    [InlineData(0.5f, Axis.X, Axis.X, 300, new float[] { 10, 63.3333f, 83.3333f, 83.3333f, 176.6667f, 113.3333f })]
    [InlineData(0, Axis.X, (Axis)0, 120, new float[] { 10, 10, 30, 16.6667f, 56.6667f, 53.3333f })]
    public void A_row_places_and_sizes(float alignment, Axis sized, Axis stretched, float width, float[] expected)
    {
        using var run = new SteppedRun();
        var children = new[] { Child(40, 30), Child(60, 50), Child(80, 80) };
        children[2].Get<LayoutElement>()!.MinSize = new(40, 0);
        var row = new Row { Spacing = 10, Padding = 10, Alignment = new(alignment, 1), Sized = sized, Stretched = stretched };
        var tree = new SceneObject("row") { new Rectangle(width, 100), row };
        foreach (var child in children) tree.Add(child);

        Layout.Force(tree);

        var places = children.SelectMany(child => new[] { child.LocalPosition.X - child.Rectangle!.Size.X / 2 + width / 2,
            child.Rectangle.Size.X }).ToArray();
        Assert.Equal(expected, places, (a, b) => Math.Abs(a - b) < 0.01f);
    }

    [Fact]
    public void Sizes_are_right_one_frame_after_a_change_and_what_is_gone_does_not_count()
    {
        using var run = new SteppedRun();
        var column = new Column { Spacing = 10, Sized = Axis.All };
        var text = new Label("one two three") { Size = 30 };
        var list = Scenes.Create("Test").Add(new("list")
        {
            new Rectangle(150, 10) { Pivot = new(0.5f, 1) }, column, new FitContent(Axis.Y),
            new SceneObject("text") { new Rectangle(), text }, Child(100, 50), Child(100, 70),
        });
        run.Frame();
        Assert.Equal(2, text.Layout.Lines.Length);
        var height = list.Rectangle!.Size.Y;
        Assert.Equal(text.PreferredSize.Y + 140, height, 0.1f);

        list.Children[2].IsActive = false;
        run.Frame();
        Assert.Equal(height - 80, list.Rectangle.Size.Y, 0.1f);
        list.Children[1].Destroy();
        text.Text = "one";
        run.Frame();
        Assert.Equal(text.Layout.PreferredHeight, list.Rectangle.Size.Y, 0.1f);
        Assert.Single(text.Layout.Lines);

        list.IsActive = false;
        text.Text = "one\ntwo";
        Layout.Force(list);
        Assert.Equal(text.PreferredSize.Y, list.Rectangle.Size.Y, 0.1f);
    }

    [Theory]
    [InlineData(3, 500, 3)]
    [InlineData(0, 330, 3)]
    [InlineData(0, 329, 2)]
    public void A_grid_fills_lines_from_the_top_left(int columns, float width, int expected)
    {
        using var run = new SteppedRun();
        var grid = new SceneObject("grid")
        {
            new Rectangle(width, 10) { Pivot = new(0, 1) }, new Grid { Cell = new(100, 50), Spacing = new(15, 5), Columns = columns },
            new FitContent(Axis.Y),
        };
        for (var i = 0; i < 5; i++) grid.Add(Child(1, 1));

        Layout.Force(grid);

        Assert.Equal(new(100, 50), grid.Children[4].Rectangle!.Size);
        Assert.Equal(new(50 + 4 % expected * 115, -25 - 4 / expected * 55, 0), grid.Children[4].LocalPosition);
        Assert.Equal((4 / expected + 1) * 55 - 5, grid.Rectangle!.Size.Y);
    }

    [Theory]
    [InlineData(AspectMode.Height, 100, 50)]
    [InlineData(AspectMode.Width, 20, 10)]
    [InlineData(AspectMode.Inside, 300, 150)]
    [InlineData(AspectMode.Around, 400, 200)]
    public void A_shape_is_kept(AspectMode mode, float width, float height)
    {
        using var run = new SteppedRun();
        var shape = new Rectangle(100, 10);
        Layout.Force(new("parent") { new Rectangle(300, 200),
            new SceneObject("shape") { shape, new KeepAspect { Mode = mode, Ratio = 2 } } });
        Assert.Equal(new(width, height), shape.Size);
    }

    /// <summary>The canvas's size and scale factor on a screen.</summary>
    [Theory]
    [InlineData(1280, 720, 1066.6667f, 600, 1.2f)]
    [InlineData(768, 1024, 800, 1066.6667f, 0.96f)]
    public void A_canvas_fills_the_screen_before_its_camera(int width, int height, float canvasWidth, float canvasHeight, float factor)
    {
        using var run = new SteppedRun();
        Screen.Resize(width, height);
        var camera = new Camera { Size = 2 };
        var bar = new Camera { IsMain = false };
        var corner = new Rectangle { AnchorMin = Vector2.One, AnchorMax = Vector2.One };
        var scene = Scenes.Create("Test");
        scene.Add(new("camera") { camera }).LocalPosition = new(5, 1, 0);
        scene.Add(new("bar") { bar }).LocalPosition = new(0, 100, -20);
        var canvas = new Canvas { FillsScreen = true };
        scene.Add(new("canvas") { canvas, new SceneObject("corner") { corner } });

        foreach (var viewer in new[] { camera, bar })
        {
            canvas.Camera = viewer;
            run.Frame();
            Assert.Equal(factor, canvas.ScaleFactor, 0.001f);
            Assert.Equal(canvasWidth, canvas.Object.Rectangle!.Size.X, 0.05f);
            Assert.Equal(canvasHeight, canvas.Object.Rectangle.Size.Y, 0.05f);
            var seen = viewer.WorldToScreen(corner.Object.Position);
            Assert.Equal(width, seen.X, 0.1f);
            Assert.Equal(height, seen.Y, 0.1f);
        }
        Screen.Resize(height, width);
        canvas.IsOverScreen = true;
        run.Frame();
        Assert.Equal(height / canvas.ScaleFactor, canvas.Object.Rectangle!.Size.X, 0.05f);
    }

    static SceneObject Child(float width, float height) => new("child")
    {
        new Rectangle(width, height), new LayoutElement { PreferredSize = new(width == 40 ? 30 : width == 60 ? 50 : width, height) },
    };
}
