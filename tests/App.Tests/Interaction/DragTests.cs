using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class DragTests
{
    static void AssertAt(float x, float y, Component thing)
    {
        Assert.Equal(x, thing.Object.Position.X, 0.15f); // a drag begins a little after its press
        Assert.Equal(y, thing.Object.Position.Y, 0.15f);
    }

    [Theory]
    [InlineData(DropZoneBehavior.RETURN_TO_START_POSITION, -2, 0)]
    [InlineData(DropZoneBehavior.INSTANTLY_CENTER_ON_DROP_ZONE, 2, 0)]
    [InlineData(DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE, 2, 0)]
    [InlineData(DropZoneBehavior.STAY_WHERE_DROPPED, 2.4f, 0.3f)]
    public void A_drop_ends_as_its_behaviour_says(DropZoneBehavior behavior, float x, float y)
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0, behavior);
        var zone = drag.AddZone("zone", 2, 0);
        tile.ZOffset = -1;
        drag.Take(tile);
        drag.Carry(2.4f, 0.3f);
        Assert.Equal(-1, tile.Object.Position.Z);
        Assert.Same(tile.Object, Dragable.Selected);
        SyntheticPointer.Release();
        Assert.Null(Dragable.Selected);
        Assert.Null(DropZone._target);
        Assert.Same(zone, DropZone._oldTarget);
        drag.Stepped.Play(0.5);
        AssertAt(x, y, tile);
        Assert.Equal(0, tile.Object.Position.Z);
        Assert.Equal(["zone enter tile", "zone drop tile"], drag.Listen());
    }

    /// <summary>A zone shows the outline of the piece that is held, and keeps its picture once that is dropped there.</summary>
    [Fact]
    public void A_zone_shows_what_is_held()
    {
        using var drag = new DragFixture();
        Picture star = new(new Texture(100, 100)), moon = new(new Texture(200, 100));
        Dragable first = drag.AddDragable("star", -2, 0), second = drag.AddDragable("moon", -2, 2);
        first.Object.Add(new Sprite(star));
        second.Object.Add(new Sprite(moon));
        var look = new Sprite { Color = Color.Red };
        var zone = drag.AddZone("zone", 2, 0);
        foreach (var part in (Component[])[look, new AutoAdjustCollider(), new Silhouette { _affectors = [first.Clickable, second.Clickable] }])
            zone.Object.Add(part);
        drag.Take(second);
        Assert.Equal((moon, Color.Black, 2), (look.Picture, look.Color, zone.Get<BoxCollider>()!.Size.X));
        drag.Carry(0, -2);
        SyntheticPointer.Release();
        Assert.Null(look.Picture);
        drag.Drop(first, 2, 0);
        Assert.Equal((star, Color.Red), (look.Picture, look.Color));
        drag.Take(second); // the place is taken
        Assert.Same(star, look.Picture);
    }

    [Fact]
    public void Outside_every_zone_it_goes_back_and_cannot_be_taken_on_the_way()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.Take(tile);
        drag.Carry(0, 2);
        SyntheticPointer.Release();
        Assert.True(tile.InReturnTween);
        drag.Take(tile);
        Assert.Null(Dragable.Selected);
        SyntheticPointer.Release();
        drag.Stepped.Play(0.5);
        AssertAt(-2, 0, tile);

        tile.ShouldReturnToStartPosition = false;
        drag.Drop(tile, 0, 2);
        AssertAt(0, 2, tile);
        Assert.Equal(["none drop tile", "none drop tile"], drag.Listen());
    }

    /// <summary>What is held with keys, or by another finger, hangs in the air and isn't at home there.</summary>
    [Fact]
    public void What_is_taken_twice_goes_back_to_where_it_was()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.Take(tile);
        drag.Carry(0, 2);
        var mouse = SyntheticPointer.PlaceOf(tile.Object);
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, mouse);
        PointerInput.ReportMove(mouse + new Vector2(40, 0));
        drag.Stepped.Frame();
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, mouse + new Vector2(40, 0));
        drag.Stepped.Frame();
        SyntheticPointer.Release();
        drag.Stepped.Play(0.5);
        AssertAt(-2, 0, tile);
    }

    [Fact]
    public void It_keeps_to_its_line_and_to_the_screen()
    {
        using var drag = new DragFixture();
        var tile = new Dragable { ConstraintVector = new(2, 0), _snapToCenter = true };
        drag.Scene.Add(DragFixture.Box("tile", -2, 0, tile));
        drag.Take(tile);
        drag.Carry(0, 2);
        AssertAt(0, 0, tile);
        SyntheticPointer.Move(new(Screen.Width * 0.9f, Screen.Height - 1));
        AssertAt(0, 0, tile);
    }

    [Fact]
    public void A_wrong_object_is_kept_out_or_reported_and_leaves_no_trace()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0, DropZoneBehavior.RETURN_TO_START_POSITION);
        var wanted = drag.AddDragable("wanted", -2, 2, DropZoneBehavior.RETURN_TO_START_POSITION);
        var strict = drag.AddZone("strict", 2, 0, new() { _desiredDropObject = wanted.Object });
        drag.Drop(tile, 2, 0);
        Assert.Equal(["none drop tile"], drag.Listen());
        drag.Drop(wanted, 2, 0);
        Assert.Equal(["strict enter wanted", "strict drop wanted"], drag.Listen());

        strict.ForceDesired = false;
        drag.Drop(tile, 2, 0);
        Assert.Equal(["strict enter tile", "strict wrong tile"], drag.Listen());
        drag.Drop(wanted, 0, -2); // nowhere near
        Assert.Equal(["strict exit wanted", "none drop wanted"], drag.Listen());
    }

    [Fact]
    public void The_zone_entered_last_is_the_target()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.AddZone("a", 1, 0);
        drag.AddZone("b", 2.2f, 0);
        drag.Take(tile);
        drag.Carry(1.6f, 0);
        Assert.Equal(["a enter tile", "a exit tile", "b enter tile"], drag.Listen());
        drag.Carry(1, 0);
        SyntheticPointer.Release();
        Assert.Equal(["b exit tile", "a enter tile", "a drop tile"], drag.Listen());
    }

    [Fact]
    public void A_demanding_zone_wants_all_of_it()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        var zone = drag.AddZone("zone", 2, 0, new() { _requireObjectOverZone = true });
        zone.Get<BoxCollider>()!.Size = new(1.5f, 1.5f);
        drag.Take(tile);
        drag.Carry(1.4f, 0);
        Assert.Null(DropZone._target);
        drag.Carry(2.1f, 0);
        Assert.Same(zone, DropZone._target);
    }

    [Fact]
    public void The_second_finger_takes_nothing_and_a_lost_one_drops_nothing()
    {
        using var drag = new DragFixture();
        var first = drag.AddDragable("first", -2, 0);
        var second = drag.AddDragable("second", -2, 2);
        drag.AddZone("zone", 2, 0);
        HashSet<int> fingers = [];
        Finger(0, (-2, 0), (-1.9f, 0));
        Finger(1, (-2, 2), (0, 2));
        AssertAt(-2, 2, second);
        Finger(0, (0, 0), (2, 0));
        AssertAt(2, 0, first);

        PointerInput.ReportFingerLost(0);
        drag.Stepped.Play(0.5);
        AssertAt(-2, 0, first);
        Assert.Equal(["zone enter first", "zone exit first", "none drop first"], drag.Listen());
        PointerInput.ReportFingerUp(1, default);
        drag.Stepped.Frame();

        Finger(2, (-2, 2), (-1.9f, 2), (2, 0));
        PointerInput.ReportFingerUp(2, DragFixture.PlaceOf(2, 0));
        drag.Stepped.Play(0.5);
        Assert.Equal(["zone enter second", "zone drop second"], drag.Listen());

        void Finger(int id, params (float X, float Y)[] places)
        {
            foreach (var (x, y) in places)
            {
                if (fingers.Add(id)) PointerInput.ReportFingerDown(id, DragFixture.PlaceOf(x, y));
                else PointerInput.ReportFingerMove(id, DragFixture.PlaceOf(x, y));
                drag.Stepped.Frame();
            }
        }
    }

    /// <summary>On a slow machine a drag ends in the frame in which it begins, or in which it leaves a zone.</summary>
    [Fact]
    public void What_is_let_go_is_where_the_pointer_is_however_long_a_frame_takes()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.AddZone("zone", 2, 0);
        drag.Stepped.Frame();
        Mouse(isDown: true, -2, 0);
        Mouse(isDown: false, 2, 0.2f);
        drag.Stepped.Frame(0.1);
        Assert.Equal(["zone enter tile", "zone drop tile"], drag.Listen());
        drag.Stepped.Play(1);

        Mouse(isDown: true, 2, 0);
        PointerInput.ReportMove(DragFixture.PlaceOf(2.3f, 0));
        drag.Stepped.Frame(0.1);
        Mouse(isDown: false, 0, 2);
        drag.Stepped.Frame(0.1);
        Assert.Equal(["zone enter tile", "zone exit tile", "none drop tile"], drag.Listen());

        static void Mouse(bool isDown, float x, float y) =>
            PointerInput.ReportButton(PointerEvent.Mouse, isDown, DragFixture.PlaceOf(x, y));
    }

    /// <summary>The program shows where something belongs, or takes it away, while a child still holds it.</summary>
    [Fact]
    public void What_something_else_moves_leaves_the_hand()
    {
        using var test = new DragFixture();
        var thing = test.AddDragable("thing", 0, 0);
        test.AddZone("zone", 3, 0);
        test.Take(thing);
        test.Carry(0, 2);
        Tween.Move(thing.Object, new(-3, 0, 0), 0.2f);
        test.Carry(3, 0);
        test.Stepped.Play(0.3);
        Assert.Equal(new Vector3(-3, 0, 0), thing.Object.Position);
        SyntheticPointer.Release();
        test.Stepped.Play(0.5);
        Assert.Equal(new Vector3(-3, 0, 0), thing.Object.Position);
        Assert.DoesNotContain("zone drop thing", test.Listen());

        test.Take(thing);
        thing.Object.IsActive = false;
        thing.Object.LocalPosition = new(1, 1, 0); // dealt again
        thing.Object.IsActive = true;
        test.Carry(3, 0);
        SyntheticPointer.Release();
        test.Stepped.Play(0.5);
        Assert.Equal(new Vector3(1, 1, 0), thing.Object.Position);
        Assert.Empty(test.Listen());

        test.Take(thing);
        test.Carry(3, 0);
        thing.ReturnToStartPosition(forceReturn: true, withTween: false);
        Assert.Equal(["zone enter thing", "zone exit thing"], test.Listen()); // which shines no longer
        SyntheticPointer.Release();
        Assert.Empty(test.Listen());
    }

    [Fact]
    public void A_release_while_input_is_off_brings_it_back()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        var heard = 0;
        tile.Clickable.DragEnd += (_, _) => heard++;
        drag.Take(tile);
        drag.Carry(0, 0);
        Clickable.InputDisabled = true;
        SyntheticPointer.Release();
        drag.Stepped.Play(0.5);
        Assert.Equal(1, heard);
        Assert.Null(Dragable.Selected);
        AssertAt(-2, 0, tile);
    }

    [Fact]
    public void Taken_on_its_way_to_a_zone_it_returns_to_that_zone()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        drag.AddZone("zone", 2, 0);
        Tween.Move(tile.Object, new(2, 0, 0), 1);
        drag.Stepped.Play(0.2);
        drag.Take(tile);
        drag.Carry(0, 2);
        AssertAt(0, 2, tile);
        SyntheticPointer.Release();
        drag.Stepped.Play(0.5);
        AssertAt(2, 0, tile);
    }

    [Theory]
    [InlineData(-2, 0.8f, "left drop tile")] // a little beside it
    [InlineData(-2, 0.6f, "none drop tile")]
    [InlineData(-2, 2.55f, "left drop tile")] // between two, both of which it covers
    [InlineData(-2, 2.65f, "right drop tile")]
    [InlineData(0.7f, 0.9f, "none drop tile")] // hardly moved
    public void Small_hands_need_not_meet_a_zone(float from, float to, string heard)
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", from, 0);
        tile._isEasy = true;
        drag.AddZone("left", 2, 0);
        drag.AddZone("right", 3.2f, 0);
        drag.Drop(tile, to, 0);
        Assert.Equal(heard, drag.Listen()[^1]);
    }

    [Fact]
    public void What_stays_where_it_was_dropped_lies_on_the_zone()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0, DropZoneBehavior.STAY_WHERE_DROPPED);
        tile._isEasy = true;
        drag.AddZone("zone", 2, 0);
        drag.Drop(tile, 0.9f, 0.3f);
        AssertAt(1.5f, 0.3f, tile);
    }

    [Fact]
    public void What_is_moved_when_it_is_dropped_gets_there()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0, DropZoneBehavior.STAY_WHERE_DROPPED);
        tile._isEasy = true;
        drag.AddZone("zone", 2, 0).OnDropOnZone += (_, _) => Tween.Move(tile.Object, new(1, 0, 0), 0.2f);
        drag.Drop(tile, 0.9f, 0.3f);
        AssertAt(1, 0, tile);
    }

    [Fact]
    public void The_collider_has_its_own_size_for_a_drag()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        tile.ColliderScaleDuringDrag = 2;
        var box = tile.Get<BoxCollider>()!;
        drag.Take(tile);
        Assert.Equal(new(2, 2), box.Size);
        SyntheticPointer.Release();
        Assert.Equal(Vector2.One, box.Size);

        tile.Object.Add(new ResizeColliderOnDrag { ResizeMagnitude = new(3, 0) });
        drag.Stepped.Play(0.5);
        drag.Take(tile);
        Assert.Equal(new(3, 0.01f), box.Size);
        SyntheticPointer.Release();
        Assert.Equal(Vector2.One, box.Size);
    }

    [Fact]
    public void Things_of_one_group_are_dropped_on_the_other()
    {
        using var drag = new DragFixture();
        var a = drag.AddDragable("a", -2, 0, DropZoneBehavior.RETURN_TO_START_POSITION);
        var (ownZone, otherZone) = (drag.AddZone("own", 0, 2), drag.AddZone("other", 2, 0));
        drag.Scene.Add(new("Groups") { new DropZoneGroups { _GroupA = [a.Clickable, ownZone.Object.Add<Clickable>()],
            _GroupB = [otherZone.Object.Add<Clickable>()] } });
        drag.Drop(a, 0, 2);
        drag.Drop(a, 2, 0);
        Assert.Equal(["none drop a", "other enter a", "other drop a"], drag.Listen());
        Assert.True(ownZone.IsOn);
        a.IsOn = false; // pulled at all the same
        drag.Take(a);
        drag.Stepped.Frame();
        Assert.True(ownZone.IsOn);
    }

    [Fact]
    public void A_box_keeps_what_lies_inside_and_sends_back_the_rest()
    {
        using var drag = new DragFixture();
        var tile = drag.AddDragable("tile", -2, 0);
        tile.ShouldReturnToStartPosition = false;
        var box = tile.Object.Add(new BoundingBoxDropZone { _x = -1, _y = -1, _width = 2, _height = 2 });
        drag.Drop(tile, 0, 0);
        Assert.True(box.IsInBounds());
        AssertAt(0, 0, tile);
        drag.Drop(tile, 2, 2);
        Assert.False(box.IsInBounds());
        AssertAt(-2, 0, tile);
    }
}
