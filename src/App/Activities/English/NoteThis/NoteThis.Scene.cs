using NV.Activities.NoteThis;

namespace NV.Baker.English;

static class NoteThisScene
{
    public const int MostWords = 4;

    static readonly NoteThisQuestion[] _questions =
    [
        Of("see", "I _ a cat.", "cat"), Of("like", "I _ the sun.", "sun"), Of("my", "This is _ bed.", "bed"),
            Of("can", "The frog _ jump.", "frog"),
        Of("the", "Look at _ moon.", "moon"), Of("have", "We _ a dog.", "dog"), Of("with", "She plays _ a ball.", "ball"),
        Of("are", "The bees _ busy.", "bee"),
        Of("here", "_ is my hat.", "hat"), Of("want", "I _ an egg.", "egg"), Of("come", "_ and see the fish.", "fish"),
            Of("they", "_ go by bus.", "bus"),
    ];

    static readonly string[] _spanish = ["veo", "me gusta", "mi", "puede", "la", "tenemos", "con", "son", "aquí", "quiero", "ven", "ellas"];

    /// <summary>
    /// The child spells a frequent word with sticky notes, puts it into a sentence and says it. At last it writes all words into a
    /// notebook: it learns to know them at once.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity NoteThis() => Make<NoteThis>("Frequent Words", Questionnaire.Of(_questions, each: MostWords, first: 0)
        .With(_questions.Select(question => question.Whole)), [.. _questions.Zip(_spanish, (question, own) => (question.Word, Stage.Di(own)))],
        spell: "Spell the word.", put: "Put the word into its sentence.",
        read: "Now say the word.", find: "Which word do you hear?");

    /// <summary>The same in any language; what it gets besides the questions stands in the bubble.</summary>
    /// <param name="own">The words in the language that other students speak at home.</param>
    public static Activity Make<T>(string skill, Questionnaire questions, (string Word, AudioClip Own)[] own, string spell, string put,
        string read, string find) where T : NoteThis, new() => Stage.Activity<T>("fridge", s =>
    {
        (s._words, s._languageWordAudioClips) = ([.. own.Select(word => word.Word)], [.. own.Select(word => word.Own)]);
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.Word), shown = s.Text(q => q.Picture), whole = play.Text("WholeSentence"),
            next = play.Text("ReviewWord");
        Var<string[]> letters = play.Declare<string[]>("Letters", []), others = play.Declare<string[]>("ReviewWords", []);
        var isReviewing = play.Bool("IsReviewing");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("wordAudio"), ownClip = play.Declare<AudioClip?>("languageWordAudio");
        var (mascot, speech, asks, picture) = (Stage.LiveMascot(), Stage.Speech(), Stage.Heard(), Stage.PicturePanel(176));

        // the word is there to be copied, and its notes lie below
        var model = Stage.Passage("", 56, alignment: TextAlignment.Center);
        var paper = Stage.JudgedCard(800, 216, Stage.Group("Model", Stage.Panel(210, 120, 20, "#FFF3CF"), model.Object).Beside(-270, 0));
        paper.Object.At(640, 292);
        var board = Stage.LetterBoard(Enumerable.Range(0, 6).Select(i => Stage.LetterOn("sticky-note", 132, i, Stage.Dance)),
            Enumerable.Range(0, 4).Select(_ => Stage.LetterGap(112, 112)), paper, (756, 292), (640, 514), 124, 140);

        // the sentence, and the word that goes into it
        var sentence = Stage.Passage("", 50, alignment: TextAlignment.Center);
        SceneObject tile = Tile(), gap = new SceneObject("Sentence gap") { new BoxCollider(5, 1.6f), new DropZone(),
            new CorrectAnswer { Id = "word" } }.At(700, 318),
            page = Stage.Group("Page", Stage.Card(860, 224, 36, picture.Object.Beside(-318, 0),
                sentence.Object.Fits(620, 80).Beside(92, 0)).At(640, 318), gap, tile);

        // the notebook with a word on each of its lines, and a card for each word
        const float Notebook = 350, Rule = Notebook * 42 / 330, WordSize = 34;
        var list = Stage.Passage("", WordSize);
        list.TextComponent.LineSpacing = Rule / WordSize / FontFace.Reading.LineHeight;
        s._myWordListText = list;
        s._sentenceText = sentence;
        var cards = Stage.Phrases(MostWords, 200, isRow: true);
        var notebook = Stage.Group("Notebook", Stage.Picture("notebook-open", Notebook).At(640, 332), list.Object.At(430, 221),
            cards.Object.At(640, 556));
        page.IsActive = notebook.IsActive = false;
        var module = Stage.RecordingModule();

        var spells = Stage.Spelling(play, board, asks, skill,
            [
                new Hide(page), new Show(board.Object), Call(speech, b => b.Show(spell)),
                    Call(model, m => m.SetText(word, true)),
                Call(s, s => s.Letters, letters), Call(asks, a => a.Show(word)), Call(board, b => b.Deal(letters, word)),
            ],
            [
                Call(asks, a => a.Clip, clip), Call(s, s => s.LanguageWordAudio, ownClip),
                .. Stage.Asks(play, "Spell this word with the sticky notes", es: "Escribe esta palabra con las notas", clip, ownClip),
            ]);
        var reviews = Stage.Choice(play, cards, [skill],
            [
                new Hide(page, board.Object), new Show(notebook), Call(speech, b => b.Show(find)),
                    Call(s, s => s.ReviewWord, next),
                Call(s, s => s.ReviewWords, others), Call(asks, a => a.Show(next)), Call(cards, c => c.DealAll(skill, next, others)),
            ],
            Stage.AsksWord(play, asks, "Write into the notebook", es: "Escribe en el cuaderno"));
        reviews.Name = "Review";
        reviews.Tell = [.. reviews.Tell, Call(s, s => s.OnCorrectReviewAnswer())];
        Rounds rounds = s;
        play.States = Stage.OneAfterTheOther(rounds with
        {
            Review =
            [
                new("Review") { new If(isReviewing, "More", "Open"), On("More", "Next card"), On("Open", "Open notebook") },
                new("Open notebook") { new Set(isReviewing, true), Call(s, s => s.SetupReviewCards()), Then("Next card") },
                new("Next card") { Call(s, s => s.ReviewWord, next), new If(next, "==", "", "Done", "Card"), On("Done", "End"),
                    On("Card", "Review: Show") },
            ],
        }, mascot, isTest: false, [], (_, number) =>
        [
            new("Deal") { new If(isReviewing, "Review", "Word"), On("Review", "Next card"), On("Word", "Part") },
            new("Part") { new If(play.Int("Part"), "==", 0, "Spell", "Say"), On("Spell", "Show"), On("Say", "Sentence") },
            .. Stage.Attempts(play, mascot, spells, number, isTest: false),
            new("Sentence")
            {
                new Hide(board.Object), new Show(page, tile), Call(speech, b => b.Show(put)),
                Call(s, s => s.ShowSentence()), Call(s, s => s.WholeSentence, whole),
                    Call(tile.GetBelow<SmartText>()!, t => t.SetText(word, true)),
                new MoveTo { Target = tile, Position = Stage.OnScreen(640, 530) }, Call(picture, p => p.Show(shown)), Then("Put"),
            },
            new("Put")
            {
                Stage.Asks(play, "Now put the word into its sentence.", es: "Ahora pon la palabra en su oración."),
                new WaitForDragAndDropInput
                {
                    Dragables = new([tile]), DropZones = new([gap]), InteractionType = DragInteractionStates.DropOnZone, HoverColor = null,
                },
                Then("Complete"),
            },
            new("Complete") { Call(s, s => s.CustomSentenceOnDropped(tile)), Call(mascot, m => m.Say(whole)), Then("Voice") },
            new("Voice") { Call(speech, b => b.Show(read)), Then("Record") },
            .. Stage.Recorded(play, mascot, module, Stage.Asks(play, "Tap the microphone, and say the word.",
                es: "Toca el micrófono y di la palabra."), skill, word, number, longest: 12, name: "MSW_{0}"),
            .. Stage.Attempts(play, mascot, reviews, number, isTest: false),
        ]);
        return [mascot.Object, speech.Object, asks.Object, board.Object, page, notebook, module];
    }, questions, skills: skill);

    static SceneObject Tile()
    {
        var tile = Stage.WordTile("").Draggable();
        tile.GetBelow<Label>()!.Object.Add(new SmartText { _perWordClickable = false, _autoResizeCollider = false });
        tile.Add(new CorrectAnswer { Id = "word" });
        return tile;
    }

    public static NoteThisQuestion Of(string word, string sentence, string picture) =>
        new() { Word = word, Sentence = sentence, Picture = picture };
}
