using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class WordSplitterTests : IDisposable
{
    readonly DragFixture _drag = new();
    readonly WordSplitter _word;
    readonly SmartText _text = new();
    readonly Clickable _bar = new();

    public WordSplitterTests()
    {
        _drag.Scene.Add(new SceneObject("Bar") { _bar, new BoxCollider(0.3f, 0.3f) });
        _word = new() { YOffset = -1, SplitterSprite = _bar };
        var word = new SceneObject("Word") { new Label("apple") { Size = 6 }, _text, _word };
        (word.LocalPosition, word.LocalScale) = (new(0.5f, 1, 0), new(1.5f, 1.5f, 1)); // world and label measure differently
        _drag.Scene.Add(word);
    }

    public void Dispose() => _drag.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)] // beside a letter that is no wider than the gap
    public void The_cut_is_where_the_bar_is_let_go_however_fast_it_came(int letters)
    {
        foreach (var isSlow in new[] { true, false })
        {
            _word.ChangeWord("apple");
            var aim = _word.GetAutomationSplitPoint(letters);
            _drag.Take(_bar);
            if (isSlow) _drag.Carry(aim.X, aim.Y);
            else SyntheticPointer.Move(DragFixture.PlaceOf(aim.X, aim.Y));
            SyntheticPointer.Release();
            Assert.Equal(["apple"[..letters], "apple"[letters..]], _word.WordParts);
            Assert.Equal("apple".Insert(letters, "."), _text.Text);
        }
    }

    [Fact]
    public void Narrow_letters_on_things_are_as_wide_as_these()
    {
        (_word._cell, _word._gap) = (1, 0.4f);
        for (var letters = 1; letters < 7; letters++)
        {
            _word.ChangeWord("mailbox");
            var way = _word.GetSplitDragPoints(letters);
            _drag.Take(_bar);
            foreach (var point in way) _drag.Carry(point.X, point.Y);
            SyntheticPointer.Release();
            Assert.Equal("mailbox"[..letters], _word.WordParts[0]);
        }
    }

    [Fact]
    public void A_release_while_input_is_off_is_heard_all_the_same()
    {
        var heard = 0;
        _bar.DragEnd += (_, _) => heard++;
        _drag.Take(_bar);
        Clickable.InputDisabled = true;
        SyntheticPointer.Release();
        for (var i = 0; i < 3; i++) _drag.Stepped.Frame();
        Assert.Equal(1, heard);
    }

    [Fact]
    public void The_bar_keeps_to_the_word_and_starts_anew_with_each()
    {
        var start = _bar.Object.Position;
        Assert.Equal(0, start.Y, 0.001f);
        _drag.Take(_bar);
        _drag.Carry(9, 0);
        Assert.Equal(["apple", ""], _word.WordParts);
        Assert.InRange(_bar.Object.Position.X, start.X + 1, 3.9f);
        SyntheticPointer.Release();

        _text.SetText("<b>rain</b>", true);
        Assert.Equal((0, ".rain"), (_word.GetSplitIndex(), _text.Text));
        _word.SplitText(2);
        Assert.Equal(["ra", "in"], _word.WordParts); // not those of the word before
        _word.MoveSplitterLeft();
        Assert.Equal(1, _word.GetSplitIndex());
        var letters = _text.ForcedTextInfo.Characters;
        Assert.Equal(_text.CenterOfCharacter(letters[1]).X, _bar.Object.Position.X, 0.001f);
    }

    [Fact]
    public void The_auto_player_is_led_over_the_letters()
    {
        _word.ChangeWord("rainbow");
        var way = _word.GetSplitDragPoints(4);
        Assert.Equal(5, way.Length);
        Assert.All(way, point => Assert.Equal(_bar.Object.Position.Y, point.Y));
        _drag.Take(_bar);
        foreach (var point in way) SyntheticPointer.Move(DragFixture.PlaceOf(point.X, point.Y));
        Assert.Equal(["rain", "bow"], _word.WordParts);
    }

    [Fact]
    public void Keys_move_the_cut_and_are_heard_as_drags()
    {
        var drags = 0;
        _bar.DragEnd += (_, _) => drags++;
        _drag.Stepped.Frame();
        Focus.Set(_bar.Object);
        foreach (var key in new[] { Key.RightArrow, Key.RightArrow, Key.RightArrow, Key.LeftArrow })
        {
            Focus.Send(new(key));
            _drag.Stepped.Frame();
        }
        Assert.Equal(["ap", "ple"], _word.WordParts);
        Assert.Equal(4, drags);
    }
}
