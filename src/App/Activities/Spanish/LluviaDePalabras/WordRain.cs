using NV.Input;
using NVEAutomation;

namespace NV.Activities.LluviaDePalabras;

/// <summary>Deals words to what falls, and lets the right ones water flowers.</summary>
public class WordRain : Component
{
    const string Skill = "Palabras";

    /// <summary>How fast words fall, in units a second: each is in sight for more than four seconds.</summary>
    const float Slowest = 0.43f, Fastest = 0.53f;

    /// <summary>How many right answers in a row make the rain faster.</summary>
    const int Known = 3;

    const int MostBefore = 4;

    internal LluviaDePalabras _spawner = null!;
    internal Tally _flowers = null!;
    internal Sprite[] _clouds = [];
    internal Picture _calmCloud = null!, _happyCloud = null!;

    /// <summary>The water on its way to a flower.</summary>
    internal SceneObject[] _water = [];

    /// <summary>The umbrella, on which wrong words burst.</summary>
    internal SceneObject _umbrella = null!;

    string _asked = "";
    string[] _words = [];
    int _inARow;

    /// <summary>How many others fall before the word that is asked for.</summary>
    int _before;

    internal float Speed { get; private set; } = Slowest;

    IEnumerable<FallingWord> Falling => _spawner._objectPool.Object.GetAllBelow<FallingWord>().Where(word => word.IsFalling);

    public void Ask(string word, string[] words)
    {
        (_asked, _words, _before) = (word, words, Chance.Int(0, MostBefore));
        foreach (var cloud in _clouds) cloud.Picture = _calmCloud;
        foreach (var falling in Falling) Mark(falling);
    }

    /// <summary>About every third word is the one that is asked for, unless that is falling already.</summary>
    internal string Next()
    {
        var falling = Falling.Select(word => word.Word).ToList();
        if (_before-- <= 0)
        {
            _before = Chance.Int(1, MostBefore + 1);
            if (!falling.Contains(_asked)) return _asked;
        }
        var others = _words.Where(word => word != _asked).ToArray();
        return others.Length == 0 ? _asked : (others.Except(falling).ToArray() is { Length: > 0 } fresh ? fresh : others).GetRandomObject();
    }

    /// <summary>Marks a word as right or wrong: another one may be asked for by now.</summary>
    internal void Mark(FallingWord falling) => CorrectAnswer.Mark(falling.Object, falling.Word == _asked, Skill);

    /// <summary>What falls now, and that which was tapped.</summary>
    public string[] WordsBeside(SceneObject? picked) => [.. Falling.Select(word => word.Word).Append(WordOf(picked)).Distinct()];

    public string WordOf(SceneObject? picked) => picked.Live?.Get<FallingWord>()?.Word ?? "";

    /// <summary>Lets the word fly to the umbrella, and say what it is.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? picked)
    {
        _inARow = -1;
        if (picked.Live?.Get<FallingWord>() is not { } word) yield break;
        word.Start(word.FlyTo(_umbrella.Position));
        yield return Start(SpokenText.Say(word.Word));
    }

    /// <summary>The word bursts, its cloud is glad, and its water flows to the next flower. If it isn't there, it comes.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        if (++_inARow >= Known) Speed = Math.Min(Fastest, Speed + 0.02f);
        if (!Falling.Any(word => word.Word == _asked))
        {
            _before = 0;
            _spawner.SpawnNewObject();
            while (!Falling.Any(word => word.Word == _asked)) yield return Wait.Frame;
        }
        var found = Falling.First(word => word.Word == _asked);
        _clouds.MinBy(cloud => Math.Abs(cloud.Object.Position.X - found.Object.Position.X))!.Picture = _happyCloud;
        ProgressManager.Instance.Live?.BringCoinFrom(found.Object);
        found.Start(found.Burst(isRight: true));
        yield return Start(Water(found.Object.Position));
    }

    IEnumerator<Wait> Water(Vector3 from)
    {
        const float Step = 0.05f, Flight = 0.5f;
        if (_flowers.Next is not { } flower) yield break;
        foreach (var (i, drop) in _water.Index())
        {
            (drop.Position, drop.IsActive) = (from, true);
            Tween.Move(drop, Axis.X, flower.Position.X, Flight).Delay(i * Step);
            Tween.Move(drop, Axis.Y, flower.Position.Y, Flight).Delay(i * Step).Ease(Ease.InQuad).Then(() => drop.IsActive = false);
        }
        yield return Wait.Seconds(Flight + _water.Length * Step);
    }
}
