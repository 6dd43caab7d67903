using NV.Input;
using NVEAutomation;

namespace NV.Activities.LluviaDePalabras;

/// <summary>Deals words to what falls: every third is the one that is asked for.</summary>
public class WordRain : Component
{
    internal ObjectPool _objectPool = null!;

    string _asked = "";
    string[] _words = [];
    int _dealt;

    /// <summary>Units a second. It becomes faster with each word that was found.</summary>
    public float Speed { get; private set; } = 1;

    IEnumerable<ChoiceCard> Falling => _objectPool.Object.GetAllBelow<ChoiceCard>();

    public void Ask(string word, string[] words)
    {
        (_asked, _words, _dealt) = (word, words, 0);
        foreach (var card in Falling) CorrectAnswer.Mark(card.Object, card.Object.Name == word, "Palabras");
    }

    public string Next()
    {
        if (_dealt++ % 3 == 1 && !Falling.Any(card => card.Object.Name == _asked)) return _asked;
        return _words.Where(word => word != _asked).ToArray().GetRandomObject();
    }

    public bool IsAsked(string word) => word == _asked;
    public string WordOf(SceneObject? picked) => picked.Live?.Get<ChoiceCard>()?.Word ?? "";
    public void ShowWrong(SceneObject? picked) => picked.Live?.Get<ChoiceCard>()?.ShowWrong();

    /// <summary>Says the word, and lets it burst if it is there.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        Speed += 0.12f;
        if (Falling.FirstOrDefault(card => card.Object.Name == _asked) is not { } card) yield break;
        card.ShowRight();
        ProgressManager.Instance.Live?.BringCoinFrom(card.Object);
        yield return card.Start(card.Say());
        card.Object.IsActive = false;
    }
}

/// <summary>Falls from where it appears, with a word on it, until it is out of sight.</summary>
public class FallingWord : Component
{
    const float Floor = -1.75f;

    internal WordRain _rain = null!;

    protected override void SwitchedOn() => Start(Appear());

    protected override void Update()
    {
        Object.Position -= new Vector3(0, _rain.Speed * Clock.Delta, 0);
        if (Object.Position.Y < Floor) Object.IsActive = false;
    }

    IEnumerator<Wait> Appear()
    {
        var card = Get<ChoiceCard>()!;
        var word = _rain.Next();
        yield return card.Start(card.Prepare(word, _rain.IsAsked(word) ? 0 : 1, "Palabras"));
        Tween.Scale(Object, 1, 0.2f);
        AutomationManager.Instance.Live?.Track(Get<Clickable>()!);
    }

    protected override void SwitchedOff() => AutomationManager.Instance.Live?.Remove(Get<Clickable>()!);
}
