using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class RectangleTests
{
    static readonly Vector2 _parentSize = new(400, 200);

    /// <summary>Anchors, pivot, anchored position and size delta against the place and size that come out.</summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 10, 20, 100, 50, 10, 20, 100, 50)]
    [InlineData(0, 1, 0, 1, 0, 10, -20, 100, 50, -190, 80, 100, 50)]
    [InlineData(0, 0, 1, 1, 0.5f, 0, 0, -40, -20, 0, 0, 360, 180)]
    [InlineData(0, 0, 1, 0, 1, 0, 30, 0, 60, 200, -70, 400, 60)]
    [InlineData(0.25f, 0, 0.75f, 1, 0, 5, 0, 0, 0, -95, -100, 200, 200)]
    public void Anchors_hold_a_rectangle(float minX, float minY, float maxX, float maxY, float pivot,
        float anchoredX, float anchoredY, float deltaX, float deltaY, float x, float y, float width, float height)
    {
        using var run = new SteppedRun();
        var child = new Rectangle
        {
            AnchorMin = new(minX, minY), AnchorMax = new(maxX, maxY), Pivot = new(pivot),
            AnchoredPosition = new(anchoredX, anchoredY), SizeDelta = new(deltaX, deltaY),
        };
        var tree = new SceneObject("parent") { new Rectangle(_parentSize.X, _parentSize.Y), new SceneObject("child") { child } };

        AssertPlace(child, x, y, width, height);
        AssertPlace(tree.Copy().Child("child")!.Rectangle!, x, y, width, height);
        AssertPlace(TestControls.Load(tree).Child("child")!.Rectangle!, x, y, width, height);

        var grown = new SceneObject("grown") { new Rectangle(_parentSize.X, _parentSize.Y) };
        tree.Rectangle!.Size *= 3;
        grown.Add(child.Object);
        AssertPlace(child, x, y, width, height);
    }

    [Fact]
    public void What_is_held_follows_at_once_and_a_moved_object_takes_its_rectangle_along()
    {
        using var run = new SteppedRun();
        var inner = Rectangle.Filling(10, 20, 30, 40);
        var corner = new Rectangle(20, 20) { AnchorMin = Vector2.One, AnchorMax = Vector2.One };
        var parent = new SceneObject("parent")
        {
            new Rectangle(400, 200), new SceneObject("middle") { inner, new SceneObject("corner") { corner } },
        };

        AssertPlace(inner, -10, -10, 360, 140);
        AssertPlace(corner, 180, 70, 20, 20);
        parent.Rectangle!.Size = new(500, 200);
        AssertPlace(inner, -10, -10, 460, 140);
        AssertPlace(corner, 230, 70, 20, 20);
        inner.Pivot = Vector2.Zero;
        AssertPlace(corner, 460, 140, 20, 20);

        corner.Object.LocalPosition = new(400, 100, 3);
        Assert.Equal(new(-60, -40), corner.AnchoredPosition);
        parent.Rectangle.Size = new(600, 200);
        Assert.Equal(new(500, 100, 3), corner.Object.LocalPosition);
    }

    [Fact]
    public void Moved_below_another_parent_it_stays_where_it_is_seen()
    {
        using var run = new SteppedRun();
        var child = new Rectangle(50, 50, 100, 0);
        var scene = Scenes.Create("Test");
        var first = scene.Add(new("first") { new Rectangle(400, 200), new SceneObject("child") { child } });
        var second = scene.Add(new("second") { new Rectangle(100, 100) });
        second.LocalPosition = new(70, 30, 0);
        child.AnchorMin = child.AnchorMax = Vector2.Zero;
        var seen = child.Object.Position;

        child.Object.MoveTo(second);

        Assert.Equal(seen, child.Object.Position);
        Assert.Equal(new(50, 50), child.Size);
        second.Rectangle!.Size = new(200, 100);
        Assert.Equal(seen - new Vector3(50, 0, 0), child.Object.Position);
        Assert.Equal(first, scene.Roots[0]);
    }

    static void AssertPlace(Rectangle rectangle, float x, float y, float width, float height)
    {
        var place = rectangle.Object.LocalPosition;
        Assert.Equal((x, y, width, height), (place.X, place.Y, rectangle.Size.X, rectangle.Size.Y));
    }
}
