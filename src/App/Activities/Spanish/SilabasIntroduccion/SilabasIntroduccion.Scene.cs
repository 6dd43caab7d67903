using NV.Activities.SilabasIntroduccion;

namespace NV.Baker.Spanish;

static class SilabasIntroduccionScene
{
    const string Skill = "Formar sílabas";
    const int MostLetters = 4, OtherVowels = 4;
    const float Piece = 165;

    /// <summary>
    /// The child puts the letters of a word together like a puzzle. One syllable stays and gets other vowels: the child learns that they
    /// change
    /// what it says.
    /// </summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity SilabasIntroduccion()
    {
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("Word"), vowel = play.Text("Vowel"), changed = play.Text("Syllable"), blank = play.Text("Blank");
        var (task, clip) = (play.Text("Task"), play.Declare<AudioClip?>("SyllableClip"));
        Var<string[]> others = play.Declare<string[]>("OtherVowels", []), choices = play.Declare<string[]>("VowelChoices", []);
        foreach (var number in (string[])["removedSyllableDestination", "keptSyllableDestination", "vowelX", "vowelYOffsetI"])
            play.Float(number);
        foreach (var thing in (string[])["syllableToKeep", "syllableToRemove", "curVowel"]) play.Thing(thing);

        SceneObject first = new("First syllable"), second = new("Second syllable");
        var frame = Boards.FloatingVerdict();
        frame.Object.At(900, 322);
        var puzzle = Letters.Board(Enumerable.Range(0, MostLetters).Select(i => Letters.On("ice-piece", Piece, i)),
            Enumerable.Range(0, MostLetters).Select(_ => Letters.PlaceOn("ice-piece#place", Piece, "ice-piece", Piece)), frame,
            (640, 390), (640, 542), 130, 130);
        foreach (var (i, letter) in puzzle._letters.Index()) letter.Object.Turned(i % 2 == 0 ? 6 : -5);
        foreach (var syllable in (SceneObject[])[first, second])
        {
            syllable.MoveTo(puzzle.Object);
            syllable.Index = 1; // its places lie below the letters
        }
        var speech = Paper.Speech("Arma la palabra.");
        WordPicture asks = Prompts.PicturePanel(116), said = Prompts.Heard();
        var seen = Stage.Group("Ice", Art.Of("ice-block", 206), asks.Object).At(1030, 339);
        asks._isOnlyHeard = said._isOnlyHeard = true;
        var paper = Boards.FloatingVerdict();
        paper.Object.At(840, 302);
        var vowels = Letters.Board(Enumerable.Range(0, 5).Select(i => Letters.On("ice-piece", Piece, i)),
            Enumerable.Range(0, 3).Select(_ => Letters.PlaceOn("ice-piece#place", Piece, "ice-piece", Piece)), paper, (640, 370),
            (640, 542), 122, 168);
        vowels.Object.IsActive = false;
        (puzzle._marksEnd, vowels._marksEnd, vowels._areScattered) = (true, true, true);
        foreach (var (i, piece) in vowels._letters.Index()) piece.Object.At(304 + i * 168, 542);
        SceneObject[] elsewhere = [.. vowels._letters.Select((_, i) => Stage.Group("Place").At(304 + i * 168, i % 2 == 0 ? 562 : 496))];
        foreach (var piece in puzzle._letters.Concat(vowels._letters)) piece.Get<Dragable>()!.ReturnTime = 0.5f; // it drifts

        var script = new SilabasIntroduccion
        {
            _json = "questions", _gameplayFSM = play, _board = puzzle,
            _puzzleLetters = [.. puzzle._letters.Select(letter => letter.Object)],
            _puzzleDropZones = [.. puzzle._places.Select(place => place.Object)], _firstSyllableContainer = first,
            _secondSyllableContainer = second,
            _vowels = [.. vowels._letters.Select(letter => letter.Object)],
            _vowelsAlternatePositions = elsewhere,
        };
        var cub = Art.Of("polar-cub", 197).At(241, 318);
        var before = new Vector3(0, 0, -2); // all pieces
        var (mascot, floe) = (Cast.Mascot(), cub.LocalPosition += before);
        mascot.With(cub);
        var build = Letters.Spelling(play, puzzle, asks, Skill, [Call(script, s => s.Word, word), Call(asks, a => a.Show(word)),
            Call(puzzle, b => b.TakeOver())],
            Voice.AsksWord(play, asks, "Put the puzzle together, and write", es: "Arma el rompecabezas y escribe"));
        build.Name = "Build";
        build.AfterTell(new MoveTo { Target = cub, Position = Stage.OnScreen(1030, 166) + before, IsLocal = true, After = 0.6f,
                Seconds = 1.2f },
            Call(script, s => s.TakeSyllableAway()),
            Call(script, s => s.OtherVowels, others), Call(script, s => s.KeptSyllable, blank));
        play.States = States.Questions(new()
        {
            Play = play, Total = play.Int("Words", 1), SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            AnswersPerQuestion = 1 + OtherVowels, CountAnswers = answers => Call(script, s => s.Answers, answers),
            Number = number => Call(script, s => s.NumberOf(play.Int("Part"), others), number),
        }, mascot, [build, .. Enumerable.Range(0, OtherVowels).Select(Change)]);
        return Stage.Activity("ice-sea", script, play, Questionnaire.Beside<SilabasIntroduccion.SilabasIntroduccionData>()
            .With(Syllables()),
            [Art.Of("ice-floe", 96).At(240, 440), mascot.Object, speech.Object, seen, puzzle.Object, vowels.Object, cub, said.Object,
                .. elsewhere],
            skills: Skill);

        Exercise Change(int number)
        {
            var change = Letters.Spelling(play, vowels, said, Skill,
                [
                    new Hide(puzzle.Object, seen), new MoveTo { Target = cub, Position = floe, IsLocal = true, Seconds = 0.4f },
                    new Show(vowels.Object),
                    new Pick(others, number, vowel), Call(script, s => s.SyllableWith(vowel), changed),
                    Call(script, s => s.VowelsFrom(vowel), choices), Call(said, t => t.Show(changed)),
                    Call(vowels, b => b.DealGaps(choices, blank)),
                ],
                [
                    Call(said, t => t.Clip, clip), Call(script, s => s.Task(changed, clip), task), Call(speech, b => b.Show(task)),
                    .. Voice.AsksWord(play, said, "Now choose the vowel for", es: "Ahora elige la vocal para"),
                ]);
            change.Name = $"Vowel {number + 1}";
            return change;
        }
    }

    /// <summary>The syllables of all datasets, with each vowel.</summary>
    static IEnumerable<string> Syllables() => "mpslt".SelectMany(consonant => "aeiou".Select(vowel => $"{consonant}{vowel}"));
}
