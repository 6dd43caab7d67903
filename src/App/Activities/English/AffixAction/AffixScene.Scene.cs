using NV.Activities.AffixAction;

namespace NV.Baker.English;

/// <summary>
/// Words that are built from parts, wherever that is: first the parts, and then the letter that has changed, if one has.
/// </summary>
static class AffixScene
{
    /// <summary>What the example is put together from, as the script shows it before the first question.</summary>
    static readonly string[] _example = ["re", "play", "able"];

    static readonly string[] _prefixes = ["un", "re", "dis", "mis", "pre", "in"],
        _endings = ["ness", "ful", "less", "ly", "er", "able", "ment"];

    /// <param name="word">The word that was built, on the card <paramref name="whole"/>.</param>
    /// <param name="building">What is seen only until then.</param>
    /// <param name="change">Makes other exercises of both: of building the word, and of finding the letter.</param>
    internal static IEnumerable<SceneObject> Play<T>(AffixBuilding<T> script, StateMachine play, PartColumns parts, Mascot mascot,
        BubbleAt side, SmartText word, SceneObject whole, Layer[] things, SceneObject[] building, MachineAction[] begin,
        MachineAction[] move, MachineAction[] done, Var<string> skill, Action<Exercise, Exercise>? change = null)
        where T : AffixQuestion, new()
    {
        foreach (var text in (string[])["string_SpellingPrefix", "string_SpellingRoot", "string_SpellingSuffix"]) play.Text(text);
        foreach (var count in (string[])["timesPlayed", "int_NumWordParts"]) play.Int(count);
        foreach (var isTrue in (string[])["bool_temp", "bool_NeedPrefix", "bool_NeedSuffix", "bool_CorrectLetterClicked",
            "bool_MultipleSpellingChanges"]) play.Bool(isTrue);
        play.Declare<SceneObject?[]>("array_Columns", [.. parts._columns.Select(column => column.Object)]);
        Var<string> target = play.Text("string_CorrectAnswer"), piece = play.Text("string_correctSpellingPiece"),
            letter = play.Text("Letter"), given = play.Text("Given"), asked = play.Text("Asked"),
            prefix = play.Text("Prefix"), root = play.Text("Root"), suffix = play.Text("Suffix");
        Var<string[]> right = play.Declare<string[]>("RightParts", []), letters = play.Declare<string[]>("Letters", []);
        Var<int> number = play.Int("questionNumber"), question = play.Int("Question"), place = play.Int("int_correctSpellingOccurrence"),
            occurrence = play.Int("ClickedOccurrence"), index = play.Int("ClickedIndex"),
            start = play.Int("int_highlightIndex"), length = play.Int("int_highlightLength");
        Var<bool> isRight = play.Bool("IsRight"), isComplete = play.Bool("IsComplete"), changes = play.Bool("bool_NeedSpellingChange"),
            canBeBuilt = play.Bool("CanBeBuilt");
        var picked = play.Thing("Picked");
        var clip = play.Declare<AudioClip?>("WordClip");

        var answers = Stage.Group("Parts", parts._columns.Select(column => column.Object));
        answers.Add(parts);
        (script._prefixList, script._baseList, script._suffixList) = (Texts(0), Texts(1), Texts(2));
        (script.Json, script._gameplayFSM, script._fullWord) = ("questions", play, word);
        word.ReturnClickedLetter = true;
        AskedQuestion build = mascot.Asks("Build the word you hear.", side), find = mascot.Asks("Which letter is new?", side);

        var builds = new Exercise(skill)
        {
            Name = "Build", Answers = answers, IsComplete = isComplete, IsAskable = canBeBuilt,
            Show =
            [
                new Hide(whole, find.Object), new Show([build.Object, answers, .. building]), new Set(number, question),
                Call(script, s => s.SetupQuestion()), Call(script, s => s.CanBeBuilt, canBeBuilt),
                .. begin, Call(build, b => b.Show(target)), Call(script, s => s.RightParts, right), Call(parts, p => p.Deal(right)),
            ],
            Ask = [Call(build, b => b.Clip, clip), .. Voice.Asks(play, "Build the word", es: "Forma la palabra", clip)],
            Answer = [new WaitForAnyInput { ParentObject = answers, StoreClickedGameObject = picked }],
            Judge =
            [
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = isRight }, Call(parts, p => p.Take(picked)), .. move,
                Call(parts, p => p.Prefix, prefix), Call(parts, p => p.Root, root), Call(parts, p => p.Suffix, suffix),
                Call(script, s => s.AllClicked(prefix, root, suffix), isComplete),
            ],
            Found = [Call(parts, p => p.ShowFound(picked))], Wrong = [Call(parts, p => p.ShowWrong(picked))],
            Tell = [Call(parts, p => p.ShowRest()), .. done, Call(build, b => b.Say())],
            Further = States.StillMore("What comes next?", es: "¿Qué sigue?"),
        };
        var finds = new Exercise(skill)
        {
            Name = "Letter", IsAskable = changes, IsOptional = true,
            Show =
            [
                new Hide([build.Object, .. building]), new Show(whole, find.Object), Call(find, f => f.Show(target)),
                Call(word, w => w.SetText(target, true)),
            ],
            Ask = Voice.Asks(play, "Which letter is new? Tap it.", es: "¿Qué letra es nueva? Tócala."),
            Answer = [new WaitForWordClick { Sentence = word.Object, CorrectWord = piece, CorrectOccurance = place,
                StoreClickedWord = letter, StoreClickedOccurance = occurrence, StoreClickedIndex = index }],
            Judge =
            [
                Call(script, s => s.IsNew(letter, occurrence), isRight), Call(script, s => s.Letters, letters),
                Call(script, s => s.Chosen(letter, occurrence), given),
                Call(script, s => s.NameOf(piece, place), asked), .. Exercises.Record(given, letters, asked),
            ],
            Wrong =
            [
                Voice.Outcome(false), Call(word, w => w.HighlightSubstring(index, 1, Colors.CoralMark, false, HighlightType.Mark)),
            ],
            Tell =
            [
                Voice.Outcome(true), Call(word, w => w.HighlightSubstring(start, length, Colors.LeafText, false, HighlightType.Color)),
                // in place of the mark on a wrong one, which would stand out more
                Call(word, w => w.HighlightSubstring(start, length, Colors.ReadColor, false, HighlightType.Mark)),
            ],
        };
        change?.Invoke(builds, finds);
        var example = Example(builds, play.Declare<string[]>("ExampleParts", _example), play.Text("ExampleWord", string.Concat(_example)));
        play.States = States.Questions(new()
        {
            Play = play, First = 0, Total = play.Int("numQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
            AnswersPerQuestion = 2, CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
        }, mascot, [builds, finds], isTest: false,
            [
                new("Look for an example")
                {
                    new If(play.Int("TimesPlayed"), "==", 0, "New", "Known"), On("New", "Example: Show"), On("Known", "Next"),
                },
                .. States.ShowsHow(example),
            ]);
        return [.. things.Select(layer => layer.Thing).Where(thing => thing.Parent == null), answers, whole, build.Object, find.Object];

        Exercise Example(Exercise builds, Var<string[]> exampleParts, Var<string> exampleWord) => new()
        {
            Name = "Example", Next = "Next",
            Show = [new Hide(whole, find.Object), new Show([build.Object, answers, .. building]), .. begin,
                Call(build, b => b.Show(exampleWord)), Call(parts, p => p.Deal(exampleParts))],
            Ask = [Call(build, b => b.Clip, clip), .. Voice.Asks(play, "Build the word", es: "Forma la palabra", clip)], Tell = builds.Tell,
        };

        List<SmartText> Texts(int column) => [.. parts._columns[column].Writable().Select(card =>
            card.Get<ChoiceCard>()!._word.Get<SmartText>()!)];
    }

    /// <param name="words">
    /// Prefix, root and ending, and the word; the letter that isn't in any of them stands between '|'.
    /// </param>
    /// <param name="make">Adds what only one of the activities knows.</param>
    internal static Questionnaire Questions<T>(string[] words, Func<T, T> make) where T : AffixQuestion, new() =>
        Questionnaire.Of(words.Select((entry, i) =>
    {
        var parts = entry.Split(' ');
        var (prefix, root, ending, word) = (parts[0].Trim('-'), parts[1], parts[2].Trim('-'), parts[3]);
        return make(new T
        {
            NeedsPrefix = $"{prefix != ""}", NeedsSuffix = $"{ending != ""}", CorrectPrefix = prefix, CorrectRoot = root,
            CorrectSuffix = ending, TargetWord = word.Replace("|", ""), SpellingMarks = word.Contains('|') ? word : "",
            PrefixOptions = Among(_prefixes, prefix, words[i]),
            RootOptions = Among([.. words.Select(other => other.Split(' ')[1]).Distinct()], root, words[i]),
            SuffixOptions = Among(_endings, ending, words[i]),
        });
    }), each: 8, first: 0).With([.. _example, string.Concat(_example), "un", "take", "use", "tion"]);

    /// <summary>The right part of a word among two others; none if the word doesn't need one.</summary>
    static string[] Among(string[] parts, string right, string question) => right == "" ? []
        : [.. parts.Where(part => part != right).InChanceOrder(right + question).Take(2).Append(right)
            .InChanceOrder(right + question + "order")];
}
