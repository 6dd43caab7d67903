namespace NV.Baker.English;

/// <summary>Films in which a child shows a letter, and says a word with its sound.</summary>
static class LetterFilms
{
    static readonly string[] _places = ["playground", "garden", "meadow", "kitchen", "classroom"];

    static readonly Dictionary<string, string> _words = new()
    {
        ["a"] = "apple", ["b"] = "bus", ["c"] = "cat", ["ch"] = "chair", ["d"] = "duck", ["e"] = "egg", ["f"] = "fish", ["g"] = "goat",
        ["h"] = "hat", ["i"] = "pig", ["j"] = "jar", ["k"] = "key", ["l"] = "leaf", ["m"] = "moon", ["n"] = "nose", ["o"] = "octopus",
        ["p"] = "pear", ["r"] = "rose", ["s"] = "sun", ["sh"] = "shoe", ["t"] = "tiger", ["th"] = "three", ["u"] = "umbrella",
        ["v"] = "van", ["z"] = "zebra",
    };

    /// <param name="number">Another place and another child come with the next one.</param>
    public static Film Of(string name, string letters, int number)
    {
        var film = Films.Film(name, _places[number % _places.Length], $"child-{number % 6 + 1}").Speaks(_words[letters]);
        film.Add(Paper.Card(280, 280, 48, Texts.Of(letters, 190)).At(250, 480));
        film.Add(Paper.Card(280, 280, 48, Art.Picture(_words[letters], 220)).At(1030, 480));
        return film;
    }
}
