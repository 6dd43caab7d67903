using Xunit;

namespace NV.Engine.Tests;

public class LabelTests
{
    [Fact]
    public void A_label_is_laid_out_anew_when_anything_changed_and_only_then()
    {
        using var run = new SteppedRun();
        var label = new Label("one two three") { Alignment = TextAlignment.TopLeft };
        var hidden = new SceneObject("label") { new Rectangle(400, 100), label };
        hidden.IsActive = false;

        var first = label.Layout;
        Assert.Single(first.Lines);
        Assert.Same(first, label.Layout);
        Assert.Equal(2, label.LayoutOf("a\nb").Lines.Length);
        Assert.Same(first, label.Layout);

        hidden.Rectangle!.Size = new(130, 100);
        Assert.Equal(3, label.Layout.Lines.Length);
        label.Text = "<b>four</b>";
        Assert.Equal("four", label.Layout.Text);
        label.AutoSize = true;
        Assert.InRange(label.Size, 37, 72);
    }

    [Fact]
    public void What_a_label_cannot_hold_goes_on_in_the_next()
    {
        using var run = new SteppedRun();
        var second = new Label("own text") { BoxSize = new(20, 4) };
        var first = new Label("a\n<b>b\nc</b>") { BoxSize = new(20, 8), Overflow = TextOverflow.Linked, LinkedLabel = second };
        second.LinkedLabel = first; // a ring is no reason to hang

        Assert.Equal("b\nc", second.Layout.Text);
        first.Text = "a";
        Assert.Equal("", second.Layout.Text);
        first.Overflow = TextOverflow.Overflow;
        Assert.Equal("own text", second.Layout.Text);
    }

    [Theory]
    [InlineData("world")]
    [InlineData("canvas")]
    [InlineData("canvas over the screen")]
    [InlineData("perspective")]
    public void A_point_of_the_screen_hits_the_word_that_is_seen_there(string where)
    {
        using var run = new SteppedRun();
        var isInterface = where.StartsWith("canvas");
        var camera = new Camera { Background = Color.White, IsPerspective = where == "perspective" };
        var label = new Label("red <color=#FF0000>hen</color>") { Size = isInterface ? 36 : 3.6f, Color = Color.Black };
        var text = new SceneObject("text") { label };
        var root = new SceneObject("root") { text };
        if (isInterface)
        {
            root.Add(new Canvas { IsOverScreen = where.EndsWith("screen") });
            root.LocalScale = new(0.01f);
            text.Add(new Rectangle(400, 100, 50, 20));
        }
        root.LocalPosition = new(0.5f, 0.2f, 3);
        text.LocalAngle = 90;
        var scene = Scenes.Create("Test");
        scene.Add(root);
        scene.Add(new("camera") { camera });
        using var picture = Display.Picture();
        int red = 0, hit = 0;
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                if (picture.GetPixel(x, y) is not { Red: > 200, Green: < 60 }) continue;
                red++;
                if (label.WordAt(new(x + 0.5f, picture.Height - y - 0.5f), camera) == 1) hit++;
            }
        }
        Assert.True(red > 50, "nothing red to be seen");
        Assert.Equal(red, hit);
    }
}
