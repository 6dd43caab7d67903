using System.Numerics;
using SkiaSharp;
using Xunit;

namespace NV.Engine.Tests;

public class VisualTests
{
    /// <summary>A white square of one unit in the middle, on a screen of 100 pixels to a unit.</summary>
    static Sprite Square(Color color)
    {
        var texture = new Texture(100, 100);
        for (var y = 0; y < 100; y++)
            for (var x = 0; x < 100; x++) texture[x, y] = color;
        texture.Apply();
        return new(new Picture(texture));
    }

    static SteppedRun Begin(Visual visual, out SceneObject target)
    {
        var run = new SteppedRun();
        Screen.Resize(800, 600);
        var scene = Scenes.Create("Test");
        scene.Add(new("Camera") { new Camera { Background = Color.Black } });
        target = scene.Add(new("Target") { visual });
        return run;
    }

    static Color At(float x, float y)
    {
        using var picture = Display.Picture();
        var pixel = picture.GetPixel(400 + (int)(x * 100), 299 - (int)(y * 100));
        return new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
    }

    [Fact]
    public void Effects_change_colours_and_go_again()
    {
        var sprite = Square(new(1, 0, 0));
        using var run = Begin(sprite, out _);
        var effect = sprite.Effect = new(Effect.Gray);
        Assert.Equal(new(1, 0, 0), At(0, 0));
        effect.Set(Effect.GrayAmount, 1f);
        Assert.True(At(0, 0) is var gray && gray.R == gray.G && gray.G == gray.B && gray.R is > 0.1f and < 0.4f);

        effect.Kind = Effect.Outline;
        effect.Set(Effect.OutlineColor, new Color(0, 0, 1));
        Assert.Equal((new Color(1, 0, 0), new Color(0, 0, 1), Color.Black), (At(0.45f, 0), At(0.53f, 0), At(0.6f, 0)));

        var palette = new Texture(256, 1);
        for (var red = 200; red < 256; red++) palette[red, 0] = new(0, 1, 0);
        palette.Apply();
        effect.Kind = Effect.Palette;
        effect.Set(Effect.SwapTexture, palette);
        Assert.Equal(new(0, 1, 0), At(0, 0));
        palette[255, 0] = Color.Clear;
        Assert.Equal(new(0, 1, 0), At(0, 0));
        palette.Apply();
        Assert.Equal(new(1, 0, 0), At(0, 0));

        sprite.Effect = null;
        Assert.Equal(Color.Black, At(0.53f, 0));
    }

    /// <summary>Wherever they stand, and however large they are.</summary>
    [Fact]
    public void Neighbours_meet_without_a_gap()
    {
        using var run = Begin(new Line(), out _);
        var row = Enumerable.Range(0, 8).Select(_ => Scenes.Active.Add(new("Tile") { Square(Color.White) })).ToList();
        for (var attempt = 0; attempt < 20; attempt++)
        {
            float size = Chance.Float(0.2f, 0.7f), left = Chance.Float(-3, -2);
            for (var i = 0; i < row.Count; i++) (row[i].LocalPosition, row[i].LocalScale) = (new(left + (i + 0.5f) * size, 0, 0),
                new(size));
            using var picture = Display.Picture();
            for (var x = (int)((left + 4) * 100) + 1; x < (int)((left + 4 + 8 * size) * 100) - 1; x++)
                Assert.Equal(SKColors.White, picture.GetPixel(x, 299));
        }
    }

    [Fact]
    public void A_viewport_may_reach_beyond_the_screen()
    {
        using var run = Begin(Square(Color.White), out _);
        Camera.Main!.Viewport = new(-0.5f, -0.5f, 2, 2);
        Assert.Equal((Color.White, Color.Black), (At(0.8f, 0), At(1.2f, 0)));
    }

    [Fact]
    public void Masks_show_what_is_inside_or_outside_them()
    {
        var sprite = Square(Color.White);
        using var run = Begin(sprite, out var target);
        var mask = Scenes.Active.Add(new("Mask") { new SpriteMask(Square(Color.White).Picture) });
        mask.LocalPosition = new(0.5f, 0, 0);
        (Color, Color) left = (Color.White, Color.Black), right = (Color.Black, Color.White);

        Assert.Equal((Color.White, Color.White), (At(-0.2f, 0), At(0.2f, 0)));
        sprite.MaskInteraction = MaskInteraction.OutsideMask;
        Assert.Equal(left, (At(-0.2f, 0), At(0.2f, 0)));
        sprite.MaskInteraction = MaskInteraction.InsideMask;
        Assert.Equal(right, (At(-0.2f, 0), At(0.2f, 0)));
        mask.LocalPosition = new(-0.5f, 0, 0);
        Assert.Equal(left, (At(-0.2f, 0), At(0.2f, 0)));
        target.Add(new SortingGroup()); // other groups' masks don't count in here
        Assert.Equal((Color.Black, Color.Black), (At(-0.2f, 0), At(0.2f, 0)));
    }

    [Fact]
    public void Lines_join_points_here_or_in_the_world()
    {
        var line = new Line(new Vector3(-1, 0, 0), new Vector3(1, 0, 0)) { Width = 0.2f, Color = new(0, 1, 0) };
        using var run = Begin(line, out var target);
        target.LocalPosition = new(0, 1, 0);
        Assert.Equal((new Color(0, 1, 0), Color.Black), (At(0, 1), At(0, 0)));

        line.ReplaceLast(new(-1, -1, 0));
        line.Append(new(1, -1, 0));
        Assert.Equal((Color.Black, new Color(0, 1, 0)), (At(0, 1), At(0, 0)));

        line.IsInWorld = true;
        Assert.Equal((Color.Black, new Color(0, 1, 0)), (At(0, 0), At(0, -1)));
        line.Gradient = new() { Colors = [new(new(1, 0, 0), 0.3f), new(new(0, 1, 0), 1)], IsStepped = true };
        line.Color = Color.White;
        Assert.Equal((new Color(1, 0, 0), new Color(0, 1, 0)), (At(-1, 0), At(0.9f, -1)));
    }

    [Fact]
    public void A_line_is_cut_off_or_goes_on_from_its_last_point()
    {
        var line = new Line(Vector3.UnitX, default, Vector3.UnitY) { Count = 2 };
        Assert.Equal((Vector3.UnitX, default), (line[0], line[1]));
        line.Count = 4;
        Assert.Equal((default, default), (line[2], line[3]));
        line.SetPoints(Vector3.UnitZ);
        line.Count = 2;
        Assert.Equal(Vector3.UnitZ, line[1]);
    }

    [Fact]
    public void Particles_live_on_after_a_stop_until_they_are_cleared()
    {
        var particles = new Particles { Picture = Square(Color.White).Picture, Burst = 5, Rate = 60, Life = new(0.5f), Repeats = false,
            Duration = 10, PlaysAtStart = false };
        using var run = Begin(particles, out var target);
        run.Play(0.1);
        Assert.Equal(0, particles.Count);

        particles.Play();
        run.Play(0.25);
        Assert.InRange(particles.Count, 19, 21);
        particles.Pause();
        run.Play(1);
        Assert.InRange(particles.Count, 19, 21);
        particles.Play();
        particles.Stop();
        run.Frame();
        Assert.InRange(particles.Count, 19, 21);
        Assert.True(particles.Extent.Contains(default));
        run.Play(0.5);
        Assert.Equal(0, particles.Count);

        particles.Emit(3);
        particles.Clear();
        Assert.Equal(0, particles.Count);
    }

    [Fact]
    public void A_visual_that_fails_leaves_the_others_alone()
    {
        using var run = Begin(Square(Color.White), out _);
        Scenes.Active.Add(new("Broken") { new Broken() });
        Assert.Equal(Color.White, At(0, 0));
    }

    sealed class Broken : Visual
    {
        public override Rect Extent => new(-1, -1, 2, 2);
        protected internal override void Describe(ref DrawItem item) => throw new InvalidOperationException("broken");
        protected internal override void Paint(SKCanvas canvas, in DrawItem item) { }
    }
}
