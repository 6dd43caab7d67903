using System.Numerics;
using SkiaSharp;
using Xunit;

namespace NV.Engine.Tests;

public class DisplayTests
{
    /// <summary>
    /// Whatever moves, fades, turns, comes, goes or changes places: drawing only what changed gives the same pixels as drawing everything.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void Changed_regions_match_a_full_redraw(int seed)
    {
        using var run = new SteppedRun(new() { Seed = seed });
        Screen.Resize(640, 480);
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera { Background = "#BFE3FF", IsPerspective = seed == 4 } }).LocalPosition = new(0, 0, -5);
        var pictures = Enumerable.Range(0, 4).Select(kind => TestPictures.Blob(kind)).ToArray();
        var mask = scene.Add(new("Mask") { new SpriteMask(pictures[0]) });
        mask.LocalScale = new(4);
        var window = scene.Add(new("Window") { new Clip { Area = new(-2, -1.5f, 3, 3) }, new Group { Alpha = 0.8f },
            new SortingGroup { Order = 1 } });
        var sprites = new List<Sprite>();
        var painter = new Painter();
        for (var frame = 0; frame < 60; frame++)
        {
            for (var change = Chance.Int(0, 6); change > 0; change--)
            {
                if (sprites.Count < 30 || Chance.Int(0, 10) == 0)
                {
                    var made = new Sprite(pictures[Chance.Int(0, 4)]) { Order = Chance.Int(0, 3) };
                    sprites.Add(made);
                    scene.Add(new($"{frame}") { made }).LocalPosition = new(Chance.Float(-4, 4), Chance.Float(-3, 3), Chance.Float(-1, 1));
                    continue;
                }
                var sprite = sprites[Chance.Int(0, sprites.Count)];
                var target = sprite.Object;
                switch (Chance.Int(0, 13))
                {
                    case 0: target.LocalPosition += new Vector3(Chance.Float(-1), Chance.Float(-1), 0); break;
                    case 1: target.LocalAngle += 20; break;
                    case 2: target.LocalAngles = new(0, Chance.Float(0, 360), 0); break;
                    case 3: target.LocalScale *= Chance.Float(0.7f, 1.4f); break;
                    case 4: sprite.Color = new(Chance.Float(), Chance.Float(), Chance.Float(), Chance.Float()); break;
                    case 5: sprite.Picture = pictures[Chance.Int(0, 4)]; break;
                    case 6: sprite.Order = Chance.Int(0, 3); break;
                    case 7: target.Index = Chance.Int(0, 10); break;
                    case 8: sprite.Effect = new(Chance.Int(0, 2) == 0 ? Effect.Gray : Effect.Outline); break;
                    case 9: sprite.Effect?.Set(Effect.GrayAmount, Chance.Float()); break;
                    case 10: sprite.MaskInteraction = (MaskInteraction)Chance.Int(0, 3); break;
                    case 11: target.MoveTo(target.Parent == null ? window : null); break;
                    default: target.Destroy(); sprites.Remove(sprite); break;
                }
            }
            if (frame % 20 == 0) mask.LocalPosition = new(Chance.Float(-2, 2), 0, 0);
            if (frame % 15 == 0) window.LocalPosition = new(Chance.Float(), 0, 0);
            if (frame % 25 == 0) Camera.Main!.Size = Chance.Float(2, 4);
            if (frame % 10 == 5) Screen.Resize(Chance.Int(1, 900), Chance.Int(1, 700));
            run.Frame();
            painter.Draw();
            var pieces = painter.Bitmap.Bytes;
            painter.Redraw();
            Assert.True(pieces.AsSpan().SequenceEqual(painter.Bitmap.Bytes), $"frame {frame}");
        }

        Screen.Resize(640, 480);
        painter.Draw();
        painter.Draw(); // what moved last comes to rest
        using var fresh = new Painter();
        fresh.Draw();
        Assert.True(fresh.Bitmap.Bytes.AsSpan().SequenceEqual(painter.Bitmap.Bytes), "something looks older than it is");
        painter.Dispose();
    }

    [Fact]
    public void A_camera_that_is_off_can_take_a_picture()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var sprite = new Sprite(TestPictures.Blob(0)) { Color = "#FF0000" };
        var camera = new Camera { IsOn = false, Mask = Layers.Mask(Layers.Mid), Size = 0.6f };
        scene.Add(new("Camera") { camera });
        scene.Add(new("Seen") { sprite }).Layer = Layers.Mid;
        scene.Add(new("Hidden") { new Sprite(TestPictures.Blob(1)) });
        run.Frame();

        var texture = camera.Capture(60, 30);

        Assert.Equal((60, 30), (texture.Width, texture.Height));
        Assert.Equal(0, texture[5, 15].A);
        Assert.True(texture[30, 10] is { A: 1, G: 0, B: 0, R: > 0 });
        Assert.Null(sprite.Shown);
    }

    [Fact]
    public void Little_is_drawn_when_little_changes()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        var moving = scene.Add(new("Moving") { new Sprite(TestPictures.Blob(0)) });
        scene.Add(new("Still") { new Sprite(TestPictures.Blob(1)) });
        for (var i = 0; i < 3; i++) painter.Draw();
        Assert.Equal(0, Allocated.By(() => painter.Draw()));
        Assert.Empty(painter.Changed.List);

        moving.LocalPosition = new(0.1f, 0, 0);
        painter.Draw();

        var region = Assert.Single(painter.Changed.List);
        Assert.InRange(region.Width, 144, 165); // 1.2 units, and 0.1 on the way
    }

    /// <summary>What is carried along with its mask is painted once; the mask counts all the same when it moves on.</summary>
    [Fact]
    public void A_mask_cuts_out_what_lies_in_it_while_both_move()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var (scene, picture) = (Scenes.Create("Test"), TestPictures.Blob(3)); // 1.2 units wide
        scene.Add(new("Camera") { new Camera() });
        var carried = scene.Add(new("Carried") { new Sprite(picture) { MaskInteraction = MaskInteraction.InsideMask } });
        var mask = carried.Add(new("Mask") { new SpriteMask(picture) });
        foreach (var side in (int[])[1, -1])
        {
            mask.LocalPosition = new(side * 0.6f, 0, 0);
            for (var frame = 0; frame < 4; frame++)
            {
                if (frame < 3) carried.LocalPosition += new Vector3(0.123f, 0.01f, 0); // then it comes to rest
                painter.Draw();
                Assert.Equal((side < 0, side > 0), (IsSeen(-0.3f), IsSeen(0.3f)));
            }
        }

        bool IsSeen(float right) => painter.Bitmap.GetPixel(640 + (int)((carried.LocalPosition.X + right) * 120), 360).Red > 100;
    }

    [Theory]
    [InlineData(0), InlineData(20)]
    public void What_grows_looks_as_it_does_at_rest(float turnsAway)
    {
        using var run = new SteppedRun();
        Screen.Resize(640, 480);
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera { IsPerspective = true } }).LocalPosition = new(0, 0, -3);
        var growing = scene.Add(new("Growing") { new Sprite(TestPictures.Blob(0)) });
        using Painter moving = new(), resting = new();
        for (var scale = 0.3f; scale < 3; scale *= 1.09f)
        {
            (growing.LocalScale, growing.LocalAngles) = (new(scale), new(0, turnsAway * scale, 0));
            moving.Draw();
            resting.Draw(isAtRest: true);
            var (beside, covered) = (0, 0);
            for (var y = 0; y < 480; y += 2)
                for (var x = 0; x < 640; x += 2)
                {
                    SKColor now = moving.Bitmap.GetPixel(x, y), then = resting.Bitmap.GetPixel(x, y);
                    covered += then.Blue;
                    beside += Math.Abs(now.Blue - then.Blue);
                }
            Assert.True(beside < 0.08f * covered, $"{scale}: {beside} of {covered}");
        }
    }

    [Fact]
    public void Without_a_camera_nothing_is_left_on_the_screen()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var camera = new Camera { Background = "#BFE3FF" };
        Scenes.Create("Test").Add(new("Camera") { camera });
        painter.Draw();

        camera.IsOn = false;
        painter.Draw();

        Assert.Equal(SKColors.Black, painter.Bitmap.GetPixel(5, 5));
    }

    [Fact]
    public void What_outgrows_the_screen_stays_in_its_place()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() });
        var growing = scene.Add(new("Growing") { new Sprite(TestPictures.Blob(3)) });
        growing.LocalPosition = new(1, 0, 0);
        painter.Draw();

        growing.LocalScale = new(30);
        painter.Draw();

        Assert.True(painter.Bitmap.GetPixel(5, 360).Red > 100);
    }

    /// <summary>What was painted as a whole equals what is painted anew where little of it is seen.</summary>
    [Fact]
    public void A_stretched_picture_looks_the_same_behind_a_narrower_clip()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera() }).LocalPosition = new(0, 0, -5);
        var clip = new Clip { Area = new(-6, -4, 12, 8) };
        var bitmap = new SKBitmap(new SKImageInfo(300, 170, SKColorType.Bgra8888, SKAlphaType.Premul));
        for (var y = 0; y < 170; y++)
            for (var x = 0; x < 300; x++) bitmap.SetPixel(x, y, x % 2 == 0 ? SKColors.Black : SKColors.White);
        scene.Add(new("Window") { clip }).Add(new("Film") { new Sprite(new Picture(new Texture(bitmap))) }).LocalScale = new(3.37f);
        using Painter painter = new(), fresh = new();
        painter.Draw();

        clip.Area = new(1, -1, 2, 2);
        painter.Draw();
        fresh.Draw();

        Assert.Equal(fresh.Bitmap.Bytes, painter.Bitmap.Bytes);
    }

    [Fact]
    public void A_picture_shows_nothing_from_beyond_its_texture()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera { Background = "#0000FF" } }).LocalPosition = new(0, 0, -5);
        using var memory = new SKBitmap(new SKImageInfo(20, 40, SKColorType.Bgra8888, SKAlphaType.Premul));
        memory.Erase(SKColors.Red);
        var bitmap = new SKBitmap();
        bitmap.InstallPixels(new(20, 20, SKColorType.Bgra8888, SKAlphaType.Premul), memory.GetPixels(), memory.RowBytes);
        bitmap.Erase(SKColors.Green);
        scene.Add(new("Part") { new Sprite(new Picture(new Texture(bitmap), new Rect(0, -20, 20, 40))) }).LocalScale = new(5);

        using var seen = Display.Picture();

        Assert.Equal(0, seen.Pixels.Count(color => color.Red > 200));
    }

    [Fact]
    public void A_screen_at_rest_is_drawn_at_its_new_size_at_once()
    {
        using var run = new Run();
        using var entered = run.Enter();
        for (var size = 700; size < 703; size++)
        {
            for (var i = 0; i < 21; i++) run.Frame(1 / 60.0);
            Screen.Resize(size, 500);
            run.Frame(1 / 60.0);
            Assert.Equal(size, Display.Frame.Width);
        }
    }
}
