namespace NV.Activities.SinonimosYAntonimosIntroduccion;

/// <summary>Ropes with bulbs between words that belong together, which light up one after another.</summary>
public class LightRopes : Component
{
    const int Steps = 24;

    /// <summary>How many seconds lie between two bulbs, and how far the middle of a rope hangs down.</summary>
    const float Step = 0.05f, Sag = 0.5f;

    static readonly Color[] _lights = ["#FFC53D", "#FF6B6B", "#37B26C", "#5B8DEF"];

    internal WordPicture[] _suns = [];
    internal ChoiceBoard _moons = null!;
    internal Line[] _ropes = [];

    /// <summary>The bulbs of all ropes, the same number on each.</summary>
    internal Sprite[] _bulbs = [];

    /// <summary>How far it is from the middle of a thing to where a rope is tied.</summary>
    internal float _toEdge;

    /// <summary>Brings in words with their partners, or asks for another of those that are there.</summary>
    /// <param name="place">Of the word that is asked for.</param>
    public IEnumerator<Wait> Ask(string skill, string[] words, string[] partners, int place)
    {
        if (place > 0)
        {
            _moons.AskNext(skill, partners[place]);
            LookFor(place);
            yield break;
        }
        Clear();
        _moons._least = Math.Min(2, partners.Length);
        var dealing = _moons.Start(_moons.DealAmong(skill, partners[0], partners));
        foreach (var (i, sun) in _suns.Index()) sun.Object.IsActive = i < words.Length;
        foreach (var written in _suns.Zip(words, (sun, word) => sun.Start(sun.Show(word))).ToList()) yield return written;
        WordPicture.MakeEqual(_suns.Take(words.Length));
        LookFor(0);
        yield return dealing;
    }

    void Clear()
    {
        foreach (var rope in _ropes) rope.Clear();
        foreach (var bulb in _bulbs) bulb.Object.IsActive = false;
        foreach (var sun in _suns) sun.Get<Animator>()!.Play("waits");
    }

    /// <summary>Makes the sun larger whose partner is looked for.</summary>
    void LookFor(int number)
    {
        const float Larger = 1.14f, Time = 0.3f;
        foreach (var (i, sun) in _suns.Index()) Tween.Scale(sun.Object, i == number ? Larger : 1, Time).Ease(Ease.OutBack);
    }

    /// <summary>Spans a rope from a sun to the moon that is right.</summary>
    /// <param name="number">Counted from 0.</param>
    public IEnumerator<Wait> Span(int number)
    {
        var each = _bulbs.Length / _ropes.Length;
        Vector3 from = Object.ToLocal(_suns[number].Object.Position) + new Vector3(_toEdge, 0, 0),
            to = Object.ToLocal(_moons.RightCard.Object.Position) - new Vector3(_toEdge, 0, 0);
        _ropes[number].SetPoints([.. Enumerable.Range(0, Steps + 1).Select(i => At((float)i / Steps))]);
        _suns[number].Get<Animator>()!.Play("right");
        for (var i = 0; i < each; i++)
        {
            var bulb = _bulbs[number * each + i];
            bulb.Object.LocalPosition = At((i + 0.5f) / each) - new Vector3(0, 0.06f, 0);
            bulb.Color = _lights[i % _lights.Length];
            bulb.Object.IsActive = true;
            yield return Wait.Seconds(Step);
        }

        Vector3 At(float part) => Vector3.Lerp(from, to, part) with { Z = 0 } - new Vector3(0, 4 * Sag * part * (1 - part), 0);
    }
}
