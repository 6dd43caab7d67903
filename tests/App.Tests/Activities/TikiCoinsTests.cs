using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class TikiCoinsTests : IDisposable
{
    readonly AppFixture _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>Three fruit make a coin, and the last one takes what is left.</summary>
    [Theory]
    [InlineData(0, 0), InlineData(2, 1), InlineData(7, 3), InlineData(50, 17)]
    public void All_fruit_becomes_coins_and_the_bonus(int fruit, int coins)
    {
        var pool = new ObjectPool { _templateObject = new("Coin"), _minCopies = 0 };
        var sparks = new Particles { PlaysAtStart = false };
        var pay = new TikiCoins { _coinPool = pool, _particle = sparks, _counter = Counter(), _coinCounter = Counter(),
            _monkeyAnimator = new() { Parameters = [new("Dance", false)] } };
        Scenes.Active.Add(new SceneObject("Finish") { pool, sparks, pay, pay._monkeyAnimator });
        pay._counter.Score = fruit;

        pay.Start(pay.Spawn());
        _app.Stepped.Play(1.15);
        Assert.Equal(fruit > 30, sparks.IsPlaying);
        _app.Stepped.Play(3);

        Assert.Equal((0, fruit, coins), (pay._counter.Score, pay._coinCounter.Score, pool.Object.Children.Count));
        Assert.Equal((1, fruit), (ProgressManager.Instance!.OrangeBoosterBits, ProgressManager.Instance.OrangeBitValue));
        Assert.False(sparks.IsPlaying);
    }

    [Fact]
    public void A_loss_never_goes_below_nothing()
    {
        var counter = Counter();
        counter._fruitParticles = new() { PlaysAtStart = false, Repeats = false };
        counter.Object.Add(counter._fruitParticles);
        counter.DecreaseScore(-3, true);
        Assert.Equal((0, false), (counter.Score, counter._fruitParticles.IsPlaying));
        counter.Score = 2;
        counter.DecreaseScore(-3, true);
        Assert.Equal((0, true), (counter.Score, counter._fruitParticles.IsPlaying));
    }

    static VocabFruitCounter Counter()
    {
        var number = new SmartText();
        var counter = new VocabFruitCounter { _scoreText = number };
        Scenes.Active.Add(new SceneObject("Counter") { new Rectangle(), counter, new SceneObject("Number") { new Label(""), number } });
        return counter;
    }
}
