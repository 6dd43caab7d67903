using NV.Activities;

/// <summary>Animals that each show a word. Those come whose words are asked, and stand side by side.</summary>
public class Herd : ChoiceBoard
{
    /// <summary>How far it is from one animal to the next.</summary>
    const float Step = 2.7f;

    /// <summary>What each animal shows, and how it moves if that goes on all the time.</summary>
    internal string[] _words = [];
    internal Animator[] _moves = [];

    /// <summary>The words of the animals that have come, in the order in which they are asked; empty for what no animal shows.</summary>
    public string[] Asked { get; private set; } = [];

    /// <param name="moving">The place of the word whose animal moves.</param>
    public void Gather(string[] words, int moving)
    {
        int[] animals = Array.ConvertAll(words, word => Array.FindIndex(_words, known => known.Says(word.ToLowerInvariant())));
        foreach (var (word, _) in words.Zip(animals).Where(asked => asked.Second < 0)) Log.Warning($"No animal shows '{word}'.");
        Asked = Array.ConvertAll(animals, animal => _words.ElementAtOrDefault(animal) ?? "");
        foreach (var (i, move) in _moves.Index()) move.IsOn = i == animals.ElementAtOrDefault(moving);
        var cards = _cards;
        _cards = [.. animals.Where(animal => animal >= 0).Select(animal => cards[animal]).Union(cards)];
    }

    /// <summary>Lines the animals up: whoever stands to the left of another one does so among others, too.</summary>
    protected override float Arrange(int count, int[] order)
    {
        foreach (var (i, card) in _cards.Take(count).OrderBy(card => card.Object.LocalPosition.X).Index())
            card.Object.LocalPosition = card.Object.LocalPosition with { X = (i - (count - 1) / 2f) * Step };
        return 1;
    }
}
