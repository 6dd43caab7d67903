namespace NV.Baker.Tests;

/// <summary>Whole questions whose answers are dragged, with the words that the functions would get from a dataset.</summary>
static class Placing
{
    [Recipe]
    static ProgramScene PutInOrder() => Played("PutInOrder", "meadow", rounds => Stage.PutInOrder(rounds, "Put the words in order.",
        "Put the words in order.", "Pon las palabras en orden.", "Order", Words("The", "little", "dog", "always", "sleeps", "under", "the", "tree."), Words("cat")));

    [Recipe]
    static ProgramScene MatchPairs() => Played("MatchPairs", "kitchen", rounds => Stage.Match(rounds, "Match the words that go together.",
        "Match the words that go together.", "Une las palabras que van juntas.", "Pairs", Words("big", "hot", "day"),
        Words("small", "cold", "night"), most: 3));

    [Recipe]
    static ProgramScene SortWords() => Played("SortWords", "classroom", rounds => Stage.Sort(rounds, "Animal or food? Sort the words.",
        "Animal or food? Sort the words.", "¿Animal o comida? Ordena las palabras.", "Groups",
        Words("bear", "bread", "fox", "cheese", "hen", "apple"), Words("animals", "food", "animals", "food", "animals", "food")));

    [Recipe]
    static ProgramScene FillGaps() => Played("FillGaps", "sea", rounds => Stage.FillGaps(rounds, "Arrastra cada palabra a su lugar.",
        "Drag each word to its place.", "Arrastra cada palabra a su lugar.", "Gaps",
        "El [delfín] nada todo el día en el mar azul y come muchos [peces].", Words("silla", "libro")));

    static Var<string[]> Words(params string[] words) => new(words);

    static ProgramScene Played(string name, string place, Func<Rounds, IEnumerable<SceneObject>> play)
    {
        var machine = new StateMachine("Play");
        var total = machine.Int("Total", 2);
        Rounds rounds = new() { Play = machine, Total = total, SetUp = _ => new Set(total, 2), Next = _ => new Set(total, 2) };
        return new(name) { Stage.Background(place), play(rounds), machine };
    }
}
