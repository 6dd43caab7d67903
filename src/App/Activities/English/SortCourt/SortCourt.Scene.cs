namespace NV.Baker.English;

static class SortCourtScene
{
    const string Skill = "Categories";

    /// <summary>
    /// What belongs together, in the order of the datasets. The first word of each is an example. Nothing belongs to both; number 5 and 10
    /// are told apart by ear, and from 12 on by their letters.
    /// </summary>
    static readonly (string Name, string Words, string Other, string Others)[] _sets =
    [
        ("animals", "dog cat horse bear frog", "food", "bread cheese cookie pizza cake"),
        ("clothes", "hat dress shoe socks boot", "things to ride", "bus train car bike truck"),
        ("music", "drum guitar piano bell trumpet", "fruit", "apple pear banana lemon grapes"),
        ("our body", "eye nose hand foot ear", "at school", "pencil book crayon ruler scissors"),
        ("1 clap", "dog sun bed fish cat", "2 claps", "tiger apple robot pencil monkey"),
        ("birds", "duck owl parrot penguin eagle", "bugs", "bee ant fly beetle ladybug"),
        ("in the sky", "sun moon star cloud rainbow", "in the sea", "whale shark octopus crab fish"),
        ("animals", "cow pig sheep goat zebra", "plants", "tree flower rose cactus tulip"),
        ("fruit", "apple pear peach orange banana", "vegetables", "carrot corn potato onion broccoli"),
        ("2 claps", "zebra carrot window lemon rabbit", "3 claps", "banana elephant umbrella dinosaur potato"),
        ("has wheels", "bus car bike truck van", "has legs", "horse dog ant spider chair"),
        ("vowels", "a e i o u", "other letters", "b m s t p"),
        ("begins with b", "bat bed box bus bag", "begins with m", "map mop mud man milk"),
    ];

    /// <summary>
    /// The child hears what is on each ball, then drags it into the ring where it belongs, and learns to put words into groups.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity SortCourt() => CourtScene.Of(
        new SortCourt { _associatedAudios = [.. _sets.SelectMany(set => (string[])[set.Name, set.Other]).Distinct().Select(Voice.Say)] },
        "gym", Questionnaire.OfRecords(_sets.Select(Dataset)).SayingOnly("Text"), null, "Put each ball in its ring.",
        "Put each ball in its ring", es: "Pon cada pelota en su aro", isHeardFirst: true);

    static SortCourt.SortCourtDatasetData Dataset((string Name, string Words, string Other, string Others) set) => new()
    {
        Skill = Skill, Targets = [Target(set.Name), Target(set.Other)], Options = [.. Options(set.Words, 1), .. Options(set.Others, 2)],
    };

    static SortCourt.SortCourtObjectData Target(string name) => new() { Text = name, AdditionalAudio = [$"name:{Voice.Say(name).Name}"] };

    /// <summary>The balls of a category; all but the example are named by their words.</summary>
    static IEnumerable<SortCourt.SortCourtObjectData> Options(string words, int category) => words.Split(' ').Select((word, i) =>
        new SortCourt.SortCourtObjectData { TargetID = $"category{category}", ID = i == 0 ? $"option{category}" : word, Text = word });
}
