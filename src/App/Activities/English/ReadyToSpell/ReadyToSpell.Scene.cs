using NV.Activities.ReadyToSpell;

namespace NV.Baker.English;

static class ReadyToSpellScene
{
    const float EggHeight = 170;

    /// <summary>
    /// The child completes words that end or begin alike with letters on eggs, which hatch: it learns that one pattern spells many words.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity ReadyToSpell()
    {
        var play = new StateMachine("Gameplay");
        var nest = Boards.FloatingVerdict();
        var board = Letters.Board(Enumerable.Range(0, 6).Select(_ => Egg()), Enumerable.Range(0, 4).Select(_ => Place()), nest,
            (500, 342), (590, 545), 142, 146);
        board._marksEnd = true;
        var front = Art.Of("dinosaur-nest#front", 190).At(506, 421);
        board.Object.Add(front);
        front.Index = board._letters[0].Object.Parent!.Index; // before the nest's own eggs, behind those that wait
        var script = new ReadyToSpell
        {
            _json = "questions", _gameplayFSM = play, DraggablesParent = board._letters[0].Object.Parent!,
            dropZonesParent = board._places[0].Object.Parent!, LastDash = board._places[^1].Object,
        };
        play.Int("blankFields");
        play.Bool("Family/Is Suffix");
        foreach (var list in (string[])["Family/Letters", "Word/Letters", "Word/Word Letters"]) play.Declare<string[]>(list, []);

        Var<string> word = play.Text("Word/Word String"), blanks = play.Text("Blanks");
        var letters = play.Declare<string[]>("BlankLetters", []);
        var mother = Art.Of("dinosaur-mother", 419).At(942, 299);
        var mascot = Cast.Mascot(144).At(862, 96).With(mother);
        var asks = mascot.Asks("What is missing in the word?", BubbleAt.Left, 250);
        var spelling = Letters.Spelling(play, board, asks, play.Text("Word/Skill Name"),
            [
                Call(asks, a => a.Show(word)), Call(script, s => s.Blanks, blanks), Call(script, s => s.BlankLetters, letters),
                Call(board, b => b.DealGaps(letters, blanks)),
            ],
            Voice.AsksWord(play, asks, "Put the missing eggs into the nest, and spell",
                es: "Pon en el nido los huevos que faltan y escribe"));
        spelling.AfterLook(Call(script, s => s.GetElementDragglesPositions()),
            Call(script, s => s.EnableBlankFieldAccessibleComponents()));
        play.States = States.Questions(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupWordNumber(question)),
            Number = number => Call(script, s => s.NumberOf(number), number), Total = play.Int("Word/Total Count"),
        }, mascot, [spelling]);
        return Stage.Activity("dinosaur-valley", script, play, Questions(),
        [
            mother, Art.Of("dinosaur-nest#back", 190).At(506, 421), mascot.Object, asks.Object, board.Object,
        ]);
    }

    static SceneObject Egg()
    {
        var egg = Letters.On("dinosaur-egg", EggHeight, right: Motions.Becomes("dinosaur-egg-hatched"));
        egg.Add(new AccessibleButton_3D());
        egg.Add(new RollsBack());
        egg.Get<Dragable>()!.ReturnTime = 0.6f;
        return egg;
    }

    /// <summary>Makes a place for a letter. Where the letters of the family are, the dinosaurs are out already.</summary>
    static SceneObject Place()
    {
        var place = Letters.PlaceOn("dinosaur-egg#place", EggHeight, "dinosaur-egg-hatched", EggHeight);
        place.Children[0].Reads("Empty nest");
        return place;
    }

    /// <summary>The words: two families in each dataset, four of each. What is added to the table makes families of its own.</summary>
    static Questionnaire Questions()
    {
        const int Words = 4;
        return Questionnaire.OfDatasets(Table.Of("en-sounds").Where(row => row["word"].Length <= 5).GroupBy(row => row.Addition)
            .SelectMany(words => Families("suffix", words.Where(row => row["word"].EndsWith(row["rime"], StringComparison.Ordinal)),
                row => row["rime"]).Concat(Families("prefix", words.Where(row => row["kind"] == "short vowel"), row => row["word"][..2]))))
            .SayingOnly("TargetWord", "WordFamily");

        static IEnumerable<List<ReadyToSpell.QuestionData>> Families(string side, IEnumerable<TableRow> words,
            Func<TableRow, string> same) =>
            words.GroupBy(same).Where(family => family.Count() >= Words).Select(family => family.Take(Words)
                .Select((row, i) => new ReadyToSpell.QuestionData
                {
                    TargetWord = row["word"], SkillName = "Word Families", WordFamily = i == 0 ? "na" : family.Key,
                    WordFamilyPrefixOrSuffix = side, Letters = row["word"] + Letters.Others(row["word"], 3, withVowel: false),
                })).Chunk(2).Where(pair => pair.Length == 2).Select(pair => pair.SelectMany(family => family).ToList());
    }
}
