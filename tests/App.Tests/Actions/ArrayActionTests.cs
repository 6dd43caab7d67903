using NV.Actions.Data;
using NV.Engine;
using NV.FSMActions.Data;
using NV.Managers;
using NV.Scripts.FSMActions.Layout;
using Xunit;

namespace NV.App.Tests;

public class ArrayActionTests
{
    [Fact]
    public void Arrays_are_shuffled_alike_or_not_at_all()
    {
        using var test = new ActionFixture();
        string[] old = [.. "abcdefgh".Select(letter => letter.ToString())];
        Var<string[]> words = new(old);
        Var<int[]> numbers = new([.. Enumerable.Range(0, old.Length)]), shorter = new([1]);
        test.Enter(new MultipleArrayShuffle { Arrays = [words, numbers] });
        Assert.Equal(words.Value, numbers.Value.Select(number => old[number]));
        Assert.NotEqual(old, words.Value);
        Assert.Equal("abcdefgh", string.Concat(old));

        string[] shuffled = [.. words.Value];
        test.Enter(new MultipleArrayShuffle { Arrays = [words, shorter] }, new MultipleArrayShuffle());
        Assert.Equal(shuffled, words.Value);
        Assert.Equal(["All arrays must be of equal size!", "No arrays to shuffle!"], test.Log);
    }

    [Fact]
    public void Items_are_copied_appended_and_closed_up()
    {
        using var test = new ActionFixture();
        Var<string[]> source = new(["a", null!, "null", "b", "c"]), closed = new(["a", null!, "null", "b"]), copy = new([]),
            longer = new(["x"]), all = new([]);
        var gone = test.Scene.Add(new SceneObject("gone"));
        var here = test.Scene.Add(new SceneObject("here"));
        Var<SceneObject?[]> objects = new([gone, here]);
        gone.Destroy();
        test.Enter(
            new RemoveNullFromArrays { Arrays = [closed, objects] }, new StringArrayCopy { SourceArray = source, DestinationArray = copy,
                Count = 2 },
            new VariableArrayAppend { SourceArray = closed, DestinationArray = longer },
            new VariableArrayCopy { SourceArray = source, DestinationArray = all, Count = 9 });
        Assert.Equal(["a", "b"], closed.Value);
        Assert.Equal([here], objects.Value);
        Assert.Equal(["a", null!], copy.Value);
        Assert.Equal(["x", "a", "b"], longer.Value);
        Assert.Equal(5, all.Value.Length);
    }

    [Fact]
    public void A_copy_says_which_arrays_do_not_fit()
    {
        Var<string[]> texts = new(["a"]);
        string? Check(Var from, Var to) => new VariableArrayCopy { SourceArray = from, DestinationArray = to }.ErrorCheck();
        Assert.Null(Check(texts, new Var<object[]>([])));
        Assert.Equal("Destination variable does not appear to be an array or something?", Check(texts, new Var<int>(1)));
        Assert.Equal("Source not assignable to destination", Check(texts, new Var<int[]>([])));
        Assert.Equal("Source and Destination variable types mismatch", Check(new Var<int[]>([]), texts));
    }

    [Fact]
    public void Objects_are_dealt_anew_among_their_places_and_named_from_the_top()
    {
        using var test = new ActionFixture();
        SceneObject Card(string name, float y) => test.Scene.Add(new SceneObject(name) { LocalPosition = new(y * 2, y, 0) });
        SceneObject low = Card("low", 1), high = Card("high", 3), middle = Card("middle", 2);
        high.Add(new ScreenReaderElement());
        Var<SceneObject?[]> pair = new([high, middle]), three = new([low, high, middle]), same = new([low, low]),
            sorted = new([middle, low, high]);
        for (var i = 0; i < 8; i++)
        {
            var before = pair.Value;
            test.Enter(new ShuffleLocations { GameObjectsToShuffle = pair, GuaranteeShuffle = true });
            Assert.Equal(before.Reverse(), pair.Value);
        }
        test.Enter(
            new ShuffleLocations { GameObjectsToShuffle = three },
            new ShuffleLocations { GameObjectsToShuffle = same, GuaranteeShuffle = true }, new GameObjectArraySort { array = sorted });
        Assert.Equal([new(6, 3, 0), new(4, 2, 0), new(2, 1, 0)], three.Value.Select(card => card!.Position));
        Assert.Equal(Array.IndexOf(three.Value, high), high.Get<ScreenReaderElement>()!.ManualPositionOrder);
        Assert.Equal([high, low, middle], sorted.Value);
    }

    [Fact]
    public void Things_are_shuffled_with_their_places_and_copied()
    {
        using var test = new ActionFixture();
        SceneObject[] cards = [.. Enumerable.Range(0, 8)
            .Select(x => test.Scene.Add(new SceneObject($"{x}") { LocalPosition = new(x, 0, 0) }))];
        Var<SceneObject?[]> dealt = new([.. cards]), copy = new([]);
        for (var visit = 0; visit < 2; visit++)
        {
            var before = Names(dealt.Value);
            test.Enter(new ShufflePositions { Array = dealt }, new ObjectArrayCopy { SourceArray = dealt, DestinationArray = copy,
                Count = 3 });
            Assert.Equal(Enumerable.Range(0, 8).Select(x => (float)x), dealt.Value.Select(card => card!.Position.X));
            Assert.NotEqual(before, Names(dealt.Value));
            Assert.Equal(Names(dealt.Value)[..3], Names(copy.Value));
        }
        test.Enter(new ShufflePositions());
        Assert.Single(test.Log);

        static string Names(SceneObject?[] cards) => string.Concat(cards.Select(card => card!.Name));
    }

    [Theory, InlineData(3, 1, 4, false, new[] { 1, 2, 3 }), InlineData(4, 1, 4, true, new[] { 1, 2, 3, 4 }),
        InlineData(9, 1, 4, false, new[] { 1, 2, 3 }), InlineData(1, 5, 2, false, new[] { 5 })]
    public void Numbers_are_drawn_once_each_as_far_as_there_are_any(int count, int min, int max, bool inclusive, int[] expected)
    {
        using var test = new ActionFixture();
        Var<int[]> drawn = new([]);
        test.Enter(new IntRandomSet { RandomIntsToReturn = count, Min = min, Max = max, InclusiveMax = inclusive, SaveTo = drawn });
        Assert.Equal(expected, drawn.Value.Order());
        Assert.Equal(count > expected.Length, test.Log.Count == 1);
    }
}
