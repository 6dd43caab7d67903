using NV.Input;

/// <summary>Turns the fruit of a run into coins, three at a time; they become the bonus of the activity.</summary>
public class TikiCoins : Component
{
    const float CoinsPerSecond = 10;
    const int FruitPerCoin = 3;

    /// <summary>How many coins before the end the last sparks come: those that fly take their time.</summary>
    const int LastCoins = 10;

    internal Particles _particle = null!;
    internal ObjectPool _coinPool = null!;

    /// <summary>Where fruit is counted, and where coins are.</summary>
    internal VocabFruitCounter _counter = null!, _coinCounter = null!;
    internal Animator _monkeyAnimator = null!;

    public IEnumerator<Wait> Spawn()
    {
        ProgressManager.Instance!.OrangeBoosterBits = 1;
        _monkeyAnimator.SetBool("Dance", true);
        Tween.MoveAnchored(_coinCounter.Object, Axis.X, 182, 0.5f);
        yield return Wait.Seconds(1);
        if (_counter.Score > 0) _particle.Play();
        yield return Wait.Seconds(0.1f);
        ProgressManager.Instance!.OrangeBitValue = _counter.Score;
        for (var left = _counter.Score / FruitPerCoin; left > 0; left--)
        {
            if (left <= LastCoins) _particle.Stop();
            PayOut(FruitPerCoin);
            yield return Wait.Seconds(1 / CoinsPerSecond);
        }
        if (_counter.Score > 0) PayOut(_counter.Score);
        _particle.Stop();
    }

    void PayOut(int fruit)
    {
        SpawnCoin(fruit);
        _counter.Score -= fruit;
    }

    /// <summary>Lets a coin fly along the pool's own depth, which the scene lays from one badge to the other.</summary>
    void SpawnCoin(int value)
    {
        var coin = _coinPool.GetObject();
        coin.LocalPosition = new(0, 0.9f, 0);
        Tween.MoveLocal(coin, Axis.Z, 0.95f, 0.2f).Then(() => _coinCounter.Score += value);
    }
}
