using NV.Input;

namespace NV.Activities;

/// <summary>Cards that tell something when they are tapped. All of them want to be heard.</summary>
public class ListeningBoard : ChoiceBoard
{
    /// <summary>The headings above the texts of the cards.</summary>
    internal Label[] _headings = [];

    readonly HashSet<ChoiceCard> _heard = [];

    /// <summary>The card that was tapped last.</summary>
    ChoiceCard? _tapped;

    /// <summary>Whether every card has been tapped.</summary>
    public bool IsAllHeard => _cards.All(card => !card.Object.IsActive || _heard.Contains(card));

    protected override int LeastAnswers => 1;

    /// <summary>Lays texts with headings out in their order. Cards without a text stay away.</summary>
    public IEnumerator<Wait> LayOut(string heading1, string text1, string heading2, string text2, string heading3, string text3)
    {
        _heard.Clear();
        var cards = new[] { (Heading: heading1, Text: text1), (Heading: heading2, Text: text2),
            (Heading: heading3, Text: text3) }.Where(card => card.Text != "").ToList();
        for (var i = 0; i < cards.Count; i++) _headings[i].Text = cards[i].Heading;
        return Lay("", [.. cards.Select(card => (card.Text, 0))]);
    }

    /// <summary>Lays out lists of words, of which the second may be missing.</summary>
    public IEnumerator<Wait> LayOutLists(string heading1, string[] words1, string heading2, string[] words2) =>
        LayOut(heading1, string.Join('\n', words1), heading2, string.Join('\n', words2), "", "");

    /// <summary>Lays out any number of texts without headings.</summary>
    public IEnumerator<Wait> LayOutAll(string[] texts)
    {
        _heard.Clear();
        return Lay("", [.. texts.Select(text => (text, 0))]);
    }

    /// <summary>Lays out texts in their order, and says each of them.</summary>
    public IEnumerator<Wait> Present(string[] texts)
    {
        yield return Start(LayOutAll(texts));
        yield return Start(SayAll());
    }

    /// <summary>Lays out words and says them, with some letters of each standing out.</summary>
    public IEnumerator<Wait> PresentWith(string[] words, string[] letters) =>
        Present([.. words.Zip(letters, (word, part) => Tagged(word, part, false))]);

    /// <summary>Shows cards with two texts on each.</summary>
    public IEnumerator<Wait> PresentPairs(string[] texts) => Present([.. texts.Chunk(2).Select(pair => string.Join('\n', pair))]);

    /// <summary>Lays out words that a script has written on the cards. Some letters of each word stand out, and silent e is pale.</summary>
    public IEnumerator<Wait> LayOutWritten(string[] letters, bool[] isSilentE)
    {
        _heard.Clear();
        foreach (var (heading, part) in _headings.Zip(letters)) heading.Text = part;
        return Lay("", [.. _cards.Zip(letters).Select((card, i) =>
            (Tagged(card.First.Word, card.Second, isSilentE.ElementAtOrDefault(i)), 0))]);
    }

    /// <summary>Marks a card as heard, and says it. Another one that is tapped meanwhile has its say at once.</summary>
    public IEnumerator<Wait> Hear(SceneObject? tapped)
    {
        _tapped = tapped.Live?.Get<ChoiceCard>();
        while (_tapped.Live is { } card)
        {
            if (_heard.Add(card)) card.ShowRight();
            var said = card.Start(card.Say());
            while (!said.IsDone && _tapped == card) yield return Wait.Frame;
            if (_tapped == card) _tapped = null;
        }
    }

    protected override void Created()
    {
        base.Created();
        foreach (var card in _cards) Listen(card);
    }

    protected override void Join(ChoiceCard card)
    {
        base.Join(card);
        Listen(card);
    }

    void Listen(ChoiceCard card) => card.Get<Clickable>()!.PointerClick += (_, _) => _tapped = card;

    static string Tagged(string word, string letters, bool isSilentE)
    {
        var (rest, silent) = isSilentE ? (word[..^1], $"<color=#7C8BAB>{word[^1]}</color>") : (word, "");
        var at = rest.IndexOf(letters, StringComparison.OrdinalIgnoreCase);
        return at < 0 ? word : $"{rest[..at]}{rest.Substring(at, letters.Length).InGreen()}{rest[(at + letters.Length)..]}{silent}";
    }
}
