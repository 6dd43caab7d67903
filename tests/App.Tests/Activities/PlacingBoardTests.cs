using System.Numerics;
using NV.Activities;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class PlacingBoardTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly PlacingBoard _board = new() { _tileStep = 1, _placeStep = 4 };

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Groups_take_all_that_belongs_there_each_to_its_own_spot()
    {
        Build(places: 2, new(-1, 0), new(1, 0));
        Deal(_board.DealGroups(["hen", "bread", "fox", "cow"], ["animals", "food", "animals", "animals"]));
        Assert.False(Drop("hen", "food"));
        Assert.False(Drop("bread", "animals"));
        Assert.True(Drop("fox", "animals") && Drop("hen", "animals"));
        Assert.Equal((1, 2, false), (_board.TriesOf(Tile("fox")), _board.TriesOf(Tile("hen")), _board.IsDone));
        Assert.Equal((Place("animals").X - 1, Place("animals").X + 1), (Tile("fox").Position.X, Tile("hen").Position.X));
        Assert.Equal(0, Tile("fox").Position.Z);
        Assert.True(Drop("cow", "animals"));
        Assert.False(_board.Places[0].Get<DropZone>()!.IsOn); // nothing else belongs there
        Play(_board.ShowRight());
        Assert.True(_board.IsDone);
        Assert.Equal(Place("food").X - 1, Tile("bread").Position.X);
    }

    [Fact]
    public void A_tile_that_was_dropped_wrong_too_often_goes_to_its_place_and_the_others_are_left_to_the_child()
    {
        Build(places: 2);
        Deal(_board.DealPairs(["ca", "que"], ["casa", "queso"]));
        for (var misses = 1; misses <= 2; misses++)
        {
            Assert.False(Drop("ca", "queso"));
            _board.HelpWith(Tile("ca"), mostMisses: 2);
            Assert.Equal(misses == 2, Tile("ca").Get<DragTile>()!.IsPlaced);
        }
        Assert.False(_board.IsDone);
        Assert.True(Drop("que", "queso"));
        Assert.True(_board.IsDone);
    }

    [Fact]
    public void Equal_parts_stand_for_each_other_and_a_gap_takes_one()
    {
        Build(places: 3);
        Deal(_board.DealInOrder(["pa", "pa", "ya"], ["ma"]));
        var (first, second) = (_board.Tiles.First(tile => tile.Name == "pa"), _board.Tiles.Last(tile => tile.Name == "pa"));
        Assert.False(_board.Drop(Tile("ma"), _board.Places[0]));
        Assert.True(_board.Drop(second, _board.Places[0]));
        Assert.Equal([false, true, true], _board.Places.Select(place => place.Get<DropZone>()!.IsOn));
        Assert.True(_board.Drop(first, _board.Places[1]) && _board.Drop(Tile("ya"), _board.Places[2]));
        Assert.True(_board.IsDone);
        Deal(_board.DealInOrder(["so", "pa"], [])); // the next question begins anew
        Assert.False(_board.IsDone);
        Assert.True(_board.Drop(Tile("so"), _board.Places[0]));
    }

    void Build(int places, params Vector2[] spots)
    {
        _board._tiles = [.. Enumerable.Range(0, 4).Select(_ => new DragTile { _word = new(""), _right = new("right"), _wrong = new("wrong") })];
        _board._places = [.. Enumerable.Range(0, places).Select(_ => spots.Length > 0 ? new TilePlace { _spots = spots } : new())];
        var board = new SceneObject("Board") { _board };
        foreach (var tile in _board._tiles)
            board.Add(new SceneObject("Tile") { new BoxCollider(1, 1), tile._word, new Clickable(), new Dragable(), new CorrectAnswer(), tile });
        foreach (var place in _board._places)
            board.Add(new SceneObject("Place") { new BoxCollider(1, 1), new DropZone(), new CorrectAnswer(), place });
        _test.Scene.Add(board);
    }

    void Deal(IEnumerator<Wait> dealing)
    {
        Play(dealing);
        Assert.True(_board.IsDealt);
    }

    void Play(IEnumerator<Wait> what)
    {
        _board.Start(what);
        for (var frame = 0; frame < 120; frame++) _test.Step();
    }

    bool Drop(string tile, string place)
    {
        Tile(tile).Position -= Vector3.UnitZ; // as what is held lies before the others
        var isRight = _board.Drop(Tile(tile), _board._places.First(known => known.Name == place).Object);
        for (var frame = 0; frame < 30; frame++) _test.Step();
        return isRight;
    }

    SceneObject Tile(string word) => _board.Tiles.First(tile => tile.Name == word);
    Vector3 Place(string name) => _board._places.First(place => place.Name == name).Object.Position;
}
