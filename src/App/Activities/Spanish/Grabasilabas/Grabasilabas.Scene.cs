using NV.Activities.Grabasilabas;

namespace NV.Baker.Spanish;

static class GrabasilabasScene
{
    const string Skill = "Leer y escribir sílabas";

    /// <summary>
    /// In a disco the child completes words with letters on records, then reads words into the microphone: it learns to write and to read
    /// the syllables that a consonant makes with different vowels.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity Grabasilabas() => Stage.Activity<Grabasilabas>(s =>
    {
        var play = s._gameplayFSM;
        var spellings = play.Int("SpellingQuestions");
        Var<string[]> letters = play.Declare<string[]>("TargetWordLetters", []), choices = play.Declare<string[]>("Choices", []);
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.TargetWord), blanks = play.Text("Blanks"),
            read = play.Text("WordToRecord");

        var picture = new Sketch();
        var (mascot, asks, mark) = (picture.Mascot, picture.Thing("clue", Shows.Picture), Boards.FloatingVerdict());
        mascot.Wearing("headphones", 98, above: 30);
        var speech = mascot.Asks("", most: 360)._bubble;
        speech.Object.Parent!.LocalPosition += new Vector3(0, 26 / Stage.PixelsPerUnit, 0); // clear of the screen below it
        asks._isOnlyHeard = true;
        var board = Letters.Board(Enumerable.Range(0, 5).Select(i => Letters.On("letter-record", 168, i, right: Plays)),
            Enumerable.Range(0, 4).Select(_ => TurntableOrLamp()), mark, (736, 296), (640, 520), 172, 186);
        board._marksEnd = true;
        var text = Texts.Passage("", 110, alignment: TextAlignment.Center);
        var sheet = Stage.Group("Sheet", picture["sheet"], text.Object.Fits(500, 160).At(640, 314).Reads());
        sheet.IsActive = false;
        var module = Recordings.RecordingModule();

        var spelling = Letters.Spelling(play, board, asks, skill,
            [
                Call(speech, b => b.Show("Completa la palabra.")), Call(s, s => s.Choices, choices), new Join(letters, blanks),
                Call(asks, p => p.Show(word)), Call(board, b => b.DealGaps(choices, blanks)),
            ],
            Voice.AsksWord(play, asks, "Complete the word", es: "Completa la palabra"));
        play.States = States.OneAfterTheOther(s.InOrder(), mascot, isTest: false, [], (question, number) =>
        [
            new("Deal") { new If(question, "<=", spellings, "Spell", "Record"), On("Spell", "Show"), On("Record", "Turn") },
            .. States.Attempts(play, mascot, spelling, number, isTest: false),
            new("Turn")
            {
                new Hide(board.Object, asks.Object), Call(speech, b => b.Show("Lee la palabra en voz alta.")),
                Call(s, s => s.WordToRecord(question), read), Call(text, t => t.SetText(read, false)), new Show(sheet),
                Call(mascot, m => m.Feel(NV.Activities.MascotMood.Neutral)), Then("Record"),
            },
            .. Recordings.Recorded(play, mascot, module, Voice.Asks(play, "Tap the microphone, and read the word aloud.",
                es: "Toca el micrófono y lee la palabra en voz alta."), "", read, number, longest: 5), // which is no spelling
        ]);
        return [mascot.Object, asks.Object, board.Object, sheet, speech.Object.Parent!, module];
    }, Questions());

    /// <summary>Makes a turntable where a letter is missing, or a lamp on which one of the others stands.</summary>
    static SceneObject TurntableOrLamp()
    {
        const float Size = 176;
        var place = Letters.PlaceOn("turntable", Size, "letter-light", 140);
        var arm = Art.Of("turntable-arm", Size);
        arm.Get<Sprite>()!.Order = 1; // over the record
        place.Child("Empty")!.Add(arm);
        return place;
    }

    /// <summary>Lets the record turn, once in two seconds, and notes come out of it.</summary>
    static IEnumerable<ClipKeys> Plays(Moving record)
    {
        const float Round = 2, Middle = 4; // of the disc, below that of the picture
        var color = record.Name[record.Name.IndexOf("#=", StringComparison.Ordinal)..];
        var down = Middle * record.Scale;
        var disc = Stage.Group("Disc", Art.Of("letter-record-playing#disc", record.Size.Y).Beside(0, -down)).Beside(0, down);
        var rest = Art.Of($"letter-record-playing{color}#!disc", record.Size.Y);
        foreach (var (i, part) in new[] { disc, rest }.Index()) record.Body.Hides(part).Index = record.Look.Index + 1 + i;
        return
        [
            new ScaleKeys(record.Look, (0, 1), (0.01f, 0)), new ScaleKeys(disc, (0, 0), (0.01f, 1)),
            new ScaleKeys(rest, (0, 0), (0.01f, 1)), new AngleKeys(disc, (0, 0), (2 * Round, -720)),
        ];
    }

    /// <summary>The questions. Each dataset has one consonant: a word for each syllable that it makes, and words to be read.</summary>
    static Questionnaire Questions()
    {
        const int Written = 4, Read = 3;
        var words = PictureWord.Spanish.Where(word => word.Text.Length <= 6)
            .OrderBy(word => word.Addition).ThenBy(word => word.Text.Length).ToList();
        return Questionnaire.OfDatasets("mpltns".Select(consonant =>
        {
            var written = new List<(PictureWord Word, string Syllable)>();
            foreach (var syllable in "aeiou".Select(vowel => $"{consonant}{vowel}"))
                if (words.Find(word => word.Syllables.Contains(syllable) && !written.Exists(known => known.Word == word)) is { } found)
                    written.Add((found, syllable));
            var read = words.Where(word => word.Syllables.Any(part => part.Length == 2 && part[0] == consonant)
                && !written.Exists(known => known.Word == word)).Select(word => word.Text).Take(Read).ToArray();
            return (written, read);
        }).Where(set => set.written.Count >= Written && set.read.Length == Read)
            .Select(set => set.written.Take(Written).Select(asked => Complete(asked.Word, asked.Syllable))
                .Append(new() { SkillName = Skill, RecordingWords = set.read }).ToList()));
    }

    static Grabasilabas.GrabasilabasQuestionData Complete(PictureWord word, string syllable)
    {
        var missing = Array.IndexOf(word.Syllables, syllable);
        var line = string.Concat(word.Syllables.Select((part, i) => i == missing ? "__" : part));
        return new()
        {
            SkillName = Skill, TargetWord = word.Text, CorrectFirstLetter = syllable[..1], CorrectSecondLetter = syllable[1..],
            TargetWordwithBlanks = line, VowelsToDisplay = (syllable + Letters.Others(word.Text, 3, withVowel: true, line)).Letters(),
        };
    }
}
