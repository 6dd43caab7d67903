using System.Numerics;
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
    [InlineData(false)]
    [InlineData(true)]
    public void A_point_of_the_screen_hits_the_words_that_are_seen_there(bool isInterface)
    {
        using var run = new SteppedRun();
        var camera = new Camera();
        var label = new Label("red hen") { Size = isInterface ? 36 : 3.6f };
        var text = new SceneObject("text") { label };
        if (isInterface) text.Add(new Rectangle(400, 100));
        var root = new SceneObject("root") { text };
        text.LocalScale = new(isInterface ? 0.01f : 1);
        root.LocalPosition = new(1, 2, 5);
        root.LocalAngle = 90;
        Scenes.Create("Test").Add(root);
        Scenes.Create("Cameras").Add(new SceneObject("camera") { camera });

        var seen = camera.WorldToScreen(label.PositionOf(label.Layout.Words[1].First));

        Assert.Equal(1, label.WordAt(new(seen.X, seen.Y), camera));
        Assert.Equal(4, label.CharacterAt(new(seen.X, seen.Y), camera));
        Assert.Equal(-1, label.WordAt(new(seen.X + 60, seen.Y), camera)); // beside the line, which runs upwards
    }
}
