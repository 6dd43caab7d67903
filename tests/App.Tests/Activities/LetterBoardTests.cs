using System.Numerics;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class LetterBoardTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly LetterBoard _board;
    readonly DragMultipleChoice _choices = new() { _shuffleChoices = false, _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag,
        _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag };

    public LetterBoardTests()
    {
        _board = new()
        {
            _letters = [.. Enumerable.Range(0, 10).Select(_ => Letter())], _places = [.. Enumerable.Range(0, 10).Select(_ => Place())],
            _letterStep = 1, _placeStep = 1, _paper = new() { _right = new("right"), _wrong = new("wrong") },
        };
        _test.Scene.Add(new SceneObject("Board") { _board, _choices });
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("ice cream", "icecreamxp", "___ _____")]
    [InlineData("árbol", "árbolst", "_____")]
    [InlineData("a\u0301rbol", "árbolst", "_____")] // its accent is stored by itself
    [InlineData("niño", "niñola", "____")]
    [InlineData("mamá", "máam", "ma__")]
    public void A_word_is_right_whichever_of_equal_letters_it_is_made_of(string word, string letters, string gaps)
    {
        Deal(letters.Letters(), gaps);
        Assert.Equal(gaps.Count(char.IsLetter), _board._places.Count(place => place.Get<DropZone>()!.IsFull)); // a letter lies there
        var missing = word.Normalize().Where((_, i) => gaps[i] == '_').ToList();
        foreach (var letter in missing.Select(letter => letter.ToString()).Reverse())
        {
            Assert.False(_board.IsFull);
            Put(_board._letters.Last(tile => tile.Letter == letter && !_choices.GetResults(false, false).Contains(tile.Object)),
                _choices.GetResults(false, false).FindLastIndex(placed => placed == null));
        }
        Assert.Equal((true, true, word.Normalize(), word.Normalize()), (_board.IsFull, _board.IsRight, _board.Given, _board.Right));
    }

    [Fact]
    public void Wrong_letters_can_be_exchanged_and_right_ones_stay()
    {
        Deal(["ma", "no", "to"], "____");
        var offered = _board.Offered;
        Put(_board._letters[0], 0);
        Put(_board._letters[2], 1);
        _board._letters[0].Get<Dragable>()!.StartPosition = new(9, 0, 0); // it came from another place
        Assert.Equal(offered, _board.Offered);
        Assert.Equal((true, false, "mato", "mano"), (_board.IsFull, _board.IsRight, _board.Given, _board.Right));
        Tween.Move(_board._letters[2].Object, new Vector3(3, 2, 0), 0.45f); // dropped far beside its place, it is still on its way
        _board.Start(_board.ShowWrong());
        for (var frame = 0; frame < 60; frame++) _test.Step();
        Assert.Equal(new Vector3(3, 2, 0), _board._letters[2].Object.Position);
        Assert.Equal([false, true], new[] { 0, 2 }.Select(i => _board._letters[i].Get<Dragable>()!.IsOn));
        _choices.RemoveChoice(_board._letters[2].Object, true, true);
        Put(_board._letters[1], 1);
        Assert.True(_board.IsRight);
    }

    /// <summary>A letter that is missing would be missing in all that is done with the word next.</summary>
    [Fact]
    public void Nobody_takes_a_right_word_apart_while_it_is_shown()
    {
        Deal(["ma", "no", "to"], "____");
        Put(_board._letters[0], 0);
        Put(_board._letters[1], 1);
        _board.Start(_board.ShowRight());
        Assert.All(_board.Spelled, letter => Assert.False(letter.Get<Dragable>()!.IsOn));
        Assert.Equal(2, _board.Spelled.Count);
    }

    [Theory]
    [InlineData("")]
    [InlineData("mano")] // nothing is missing
    [InlineData("____________")]
    public void What_cannot_be_spelled_is_not_asked(string word)
    {
        Deal(["a", "b"], word);
        Assert.False(_board.IsDealt);
    }

    void Deal(string[] letters, string word)
    {
        _board.Start(_board.DealGaps(letters, word));
        _test.Step();
    }

    void Put(LetterTile letter, int place) => _choices.SetChoice(letter.Get<Dragable>()!, _choices._locations[place], place);

    LetterTile Letter()
    {
        var letter = new LetterTile { _letter = Text(), _wrong = _test.Scene.Add(new SceneObject("Wrong")) };
        _test.Scene.Add(new SceneObject("Letter") { new Dragable(), letter });
        return letter;
    }

    LetterPlace Place()
    {
        SceneObject gap = new("Gap") { new SceneObject("Above") }, paper = new("Paper");
        var place = new LetterPlace { _gap = gap, _paper = paper, _letter = Text().TextComponent };
        _test.Scene.Add(new SceneObject("Place") { new DropZone(), place, gap, paper });
        return place;
    }

    SmartText Text()
    {
        var text = new SmartText { _autoResizeCollider = false };
        _test.Scene.Add(new SceneObject("Text") { new Label(""), text });
        return text;
    }
}
