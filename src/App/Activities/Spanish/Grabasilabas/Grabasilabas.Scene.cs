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
    static Activity Grabasilabas() => Stage.Activity<Grabasilabas>("disco", s =>
    {
        var play = s._gameplayFSM;
        var spellings = play.Int("SpellingQuestions");
        Var<string[]> letters = play.Declare<string[]>("TargetWordLetters", []), choices = play.Declare<string[]>("Choices", []);
        Var<string> word = s.Text(q => q.TargetWord), blanks = play.Text("Blanks"), read = play.Text("WordToRecord");

        var (speech, picture) = (Stage.Speech(), Stage.PicturePanel(176));
        picture._isOnlyHeard = true;
        var paper = Stage.FloatingVerdict();
        var screen = Stage.Group("Screen", Stage.Art("neon-screen", 207), picture.Object.Scaled(0.9f)).At(256, 296);
        paper.Object.At(1090, 210);
        var board = Stage.LetterBoard(Enumerable.Range(0, 5).Select(i => Stage.LetterOn("letter-record", 150, i, right: Stage.Becomes("letter-record-playing"))),
            Enumerable.Range(0, 5).Select(_ => Stage.LetterPlaceOn("turntable", 160, "letter-light", 130)), paper,
            (740, 296), (640, 522), 146, 172);
        var text = Stage.Passage("", 110, alignment: TextAlignment.Center);
        SceneObject sheet = Stage.Card(620, 240, 36, text.Object).At(640, 330), microphone = Stage.Art("microphone-stand", 300)
            .At(1010, 470);
        sheet.IsActive = microphone.IsActive = false;
        var (module, mascot) = (Stage.RecordingModule(), Stage.LiveMascot());

        var spelling = Stage.Spelling(play, board, picture, Skill,
            [
                Call(speech, b => b.Show("Completa la palabra.")), Call(s, s => s.Choices, choices), new Join(letters, blanks),
                Call(picture, p => p.Show(word)), Call(board, b => b.DealGaps(choices, blanks)),
            ],
            Stage.AsksWord(play, picture, "Complete the word", es: "Completa la palabra"));
        play.States = Stage.OneAfterTheOther(s, mascot, isTest: false, [], (question, number) =>
        [
            new("Deal") { new If(question, "<=", spellings, "Spell", "Record"), On("Spell", "Show"), On("Record", "Turn") },
            .. Stage.Attempts(play, mascot, spelling, number, isTest: false),
            new("Turn")
            {
                new Hide(board.Object, screen), Call(speech, b => b.Show("Lee la palabra en voz alta.")),
                Call(s, s => s.WordToRecord(question), read), Call(text, t => t.SetText(read, false)), new Show(sheet, microphone),
                Call(mascot, m => m.Feel(NV.Activities.MascotMood.Neutral)), Then("Record"),
            },
            .. Stage.Recorded(play, mascot, module, Stage.Asks(play, "Tap the microphone, and read the word aloud.",
                es: "Toca el micrófono y lee la palabra en voz alta."), Skill, read, number, longest: 10),
        ]);
        return [microphone, mascot.Object, speech.Object, screen, board.Object, sheet, module];
    }, Questions(), skills: Skill);

    /// <summary>Each dataset has one consonant: a word for each syllable that it makes, and words to be read.</summary>
    static Questionnaire Questions()
    {
        const int Written = 4, Read = 3;
        var words = PictureWord.Spanish.Where(word => word.Text.Length <= 6).OrderBy(word => word.Text.Length).ToList();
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
        return new()
        {
            SkillName = Skill, TargetWord = word.Text, CorrectFirstLetter = syllable[..1], CorrectSecondLetter = syllable[1..],
            TargetWordwithBlanks = string.Concat(word.Syllables.Select((part, i) => i == missing ? "__" : part)),
            VowelsToDisplay = (syllable + Stage.OtherLetters(word.Text, 3, withVowel: true)).Letters(),
        };
    }
}
