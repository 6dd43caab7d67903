namespace NV.Activities;

/// <summary>Deals pairs out of a list of cards, a few at a time, and says both words of a pair that was joined.</summary>
public class CognatePairs : Component
{
    internal int _atOnce = 1;

    public int CountRounds(string[] cards) => (cards.Length / 2 + _atOnce - 1) / _atOnce;
    public string[] Spanish(string[] cards, int round) => Every(cards, round, 0);
    public string[] English(string[] cards, int round) => Every(cards, round, 1);

    public IEnumerator<Wait> Say(SceneObject? wing, SceneObject? partner)
    {
        foreach (var word in new[] { wing, partner })
            if (word.Live?.Get<WordPicture>() is { } said) yield return said.Start(said.Say());
    }

    /// <summary>The cards of a round in one language. All rounds have about the same length, so that none has a single pair.</summary>
    string[] Every(string[] cards, int round, int language)
    {
        var (pairs, rounds) = (cards.Length / 2, CountRounds(cards));
        return [.. Enumerable.Range(0, pairs).Where(pair => pair * rounds / pairs == round).Select(pair => cards[2 * pair + language])];
    }
}
