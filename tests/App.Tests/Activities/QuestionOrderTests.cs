using NV.Activities;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class QuestionOrderTests
{
    /// <summary>However often all of them come, none comes twice running.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Each_question_comes_once_before_any_comes_again(bool isMixed)
    {
        const int Count = 4, Rounds = 30;
        using var test = new ActionFixture();
        Var<int> turn = new(0), question = new(0), round = new(0);
        var takes = new TakeQuestion { Turn = turn, Count = Count, Question = question, Round = round, Order = new([]), IsMixed = isMixed };
        var asked = new List<int>();
        for (; turn.Value < Count * Rounds; turn.Value++)
        {
            test.Enter(takes);
            asked.Add(question.Value);
            Assert.Equal(turn.Value / Count, round.Value);
        }
        Assert.All(asked.Chunk(Count), numbers => Assert.Equal([0, 1, 2, 3], numbers.Order()));
        Assert.DoesNotContain(asked.Zip(asked.Skip(1)), pair => pair.First == pair.Second);
        Assert.Equal(isMixed, asked.Chunk(Count).Any(numbers => !numbers.SequenceEqual([0, 1, 2, 3])));
    }
}
