using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class KeyboardTargetTests
{
    static void Send(DragFixture drag, params Key[] keys)
    {
        foreach (var key in keys)
        {
            Focus.Send(new KeyEvent(key));
            drag.Stepped.Play(0.1);
        }
    }

    /// <summary>What the screen reader says from now on.</summary>
    internal static List<string> Listen()
    {
        const string mark = "Reading aloud: ";
        ScreenReader.IsOn = true;
        List<string> said = [];
        Log.Written += line =>
        {
            if (line.Message.StartsWith(mark, StringComparison.Ordinal)) said.Add(line.Message[mark.Length..]);
        };
        return said;
    }

    [Theory, InlineData(Product.NVW, "Place"), InlineData(Product.NT, "Lugar")]
    public void Keys_take_a_thing_from_zone_to_zone_and_drop_it(Product product, string place)
    {
        using var drag = new DragFixture();
        ProductSetting.Instance.Product = product;
        var said = Listen();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.AddZone("near", 0, 0);
        drag.AddZone("far", 2, 0);
        drag.AddZone("above", 2, 2).Object.Add(new SceneObject("sign") { new Label("Animals") });
        drag.Stepped.Frame();
        Send(drag, Key.Tab);
        Assert.Same(tile.Object, Focus.Current);
        Send(drag, Key.Return);
        Assert.Same(tile.Object, Dragable.Selected);
        Send(drag, Key.RightArrow, Key.UpArrow, Key.UpArrow, Key.Return);
        drag.Stepped.Play(1);
        Assert.Null(Dragable.Selected);
        Assert.Equal([$"{place} 2", $"{place} 3", "Animals", "Animals"], said);
        Assert.Equal(["near enter tile", "near exit tile", "far enter tile", "far exit tile", "above enter tile", "above drop tile"],
            drag.Listen());
        Assert.Equal(2, tile.Object.Position.Y, 0.01f);
    }

    [Fact]
    public void What_still_waits_comes_next()
    {
        using var drag = new DragFixture();
        var tiles = new[] { -2, 0, 2 }.Select(x => drag.AddDragable($"tile{x}", x, 0).Object).ToArray();
        drag.AddZone("zone", 3, 2);
        drag.Stepped.Frame();
        Send(drag, Key.Tab, Key.Return, Key.Return);
        drag.Stepped.Play(1);
        Assert.Equal(2, tiles[0].Position.Y, 0.01f);
        Assert.Same(tiles[1], Focus.Current);
    }

    [Fact]
    public void Escape_and_a_pointer_give_it_up()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.AddZone("zone", 0, 0);
        drag.Stepped.Frame();
        Send(drag, Key.Tab, Key.Return, Key.Escape);
        drag.Stepped.Play(1);
        Assert.Equal(-2, tile.Object.Position.X, 0.01f);

        Send(drag, Key.Return);
        Assert.Same(tile.Object, Dragable.Selected);
        Focus.Clear();
        drag.Stepped.Play(1);
        Assert.Null(Dragable.Selected);
        Assert.Equal(-2, tile.Object.Position.X, 0.01f);
        Assert.DoesNotContain("zone drop tile", drag.Listen());
    }

    [Fact]
    public void A_pen_is_set_down_moved_and_lifted()
    {
        using var drag = new DragFixture();
        var area = new DrawingArea { DrawingColor = Color.Black };
        drag.Scene.Add(new SceneObject("sheet") { area, new BoxCollider(1, 1) });
        var lines = 0;
        area.DrawingEnded += (_, _) => lines++;
        drag.Stepped.Frame();
        Send(drag, Key.Tab, Key.LeftArrow, Key.LeftArrow, Key.Return, Key.RightArrow, Key.RightArrow, Key.Return, Key.UpArrow);
        var drawn = area.GetDrawing().Texture;
        Assert.Equal(1, lines);
        Assert.Equal([0, 1, 1, 0], new[] { (80, 128), (100, 128), (124, 128), (128, 144) }.Select(at => drawn[at.Item1, at.Item2].A));
        Send(drag, Key.Return, Key.UpArrow, Key.UpArrow);
        Focus.Clear(); // whoever goes on lifts it
        Assert.Equal((2, false), (lines, SyntheticPointer.IsDown));
    }

    /// <summary>Whatever letters stand there, and however short a line is.</summary>
    [Fact]
    public void The_arrow_down_goes_to_the_word_below()
    {
        using var fixture = new SmartTextFixture("lazy\nsun tall it\nno\nlay");
        fixture.Label.Alignment = TextAlignment.TopLeft;
        fixture.Object.Add(new BoxCollider());
        fixture.Object.Add(new Clickable());
        fixture.Object.Add(new KeyboardWords());
        fixture.Run.Play(0.1);
        Focus.Set(fixture.Object);
        var said = Listen();
        for (var line = 1; line < 4; line++)
        {
            Focus.Send(new(Key.DownArrow));
            fixture.Run.Frame();
        }
        Assert.Equal(["sun", "no", "lay"], said);
    }

    [Theory]
    [InlineData(false, "sun", "lake")]
    [InlineData(true, "h", "e")]
    public void Words_and_letters_are_tapped_while_they_are_waited_for(bool byLetter, string next, string last)
    {
        using var fixture = new SmartTextFixture("The sun\nthe <link=\"lake\">big lake</link>");
        fixture.Smart.ReturnClickedLetter = byLetter;
        fixture.Object.Add(new BoxCollider());
        fixture.Object.Add(new Clickable());
        List<string> selected = [];
        fixture.Smart.OnWordSelected += (_, args) => selected.Add(args.Word);
        var words = fixture.Object.Add(new KeyboardWords());
        fixture.Run.Play(0.1);
        Focus.Set(fixture.Object);
        var said = Listen();
        foreach (var key in new[] { Key.RightArrow, Key.Return, byLetter ? Key.RightArrow : Key.DownArrow, Key.Space })
        {
            Focus.Send(new(key));
            fixture.Run.Frame();
        }
        words.IsOn = false;
        Focus.Send(new(Key.Return));
        Assert.Equal([next, last], selected);
        Assert.Equal(byLetter ? ["h", "h", "e", "e"] : ["sun", "sun", "big lake", "big lake"], said);
    }
}
