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
        .With(_questions.Select(question => question.Whole)),
        [.. _questions.Zip(_spanish, (question, own) => (question.Word, Voice.Di(own)))],
        spell: "Spell the word.", put: "Put the word into its sentence.",
        read: "Now say the word.", find: "Which word do you hear?");

    /// <summary>The activity in any language; what it gets besides the questions stands in the bubble.</summary>
    /// <param name="own">The words in the language that other students speak at home.</param>
    public static Activity Make<T>(string skill, Questionnaire questions, (string Word, AudioClip Own)[] own, string spell, string put,
        string read, string find) where T : NoteThis, new() => Stage.Activity<T>("fridge", s =>
    {
        (s._words, s._languageWordAudioClips) = ([.. own.Select(word => word.Word)], [.. own.Select(word => word.Own)]);
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.Word), shown = s.Text(q => q.Picture), whole = play.Text("WholeSentence"),
            gapped = play.Text("SentenceWithGap"), next = play.Text("ReviewWord");
        Var<string[]> letters = play.Declare<string[]>("Letters", []), others = play.Declare<string[]>("ReviewWords", []);
        Var<bool> isReviewing = play.Bool("IsReviewing"), isNewPage = play.Bool("IsNewPage");
        var reviewed = play.Int("ReviewNumber");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("wordAudio"), ownClip = play.Declare<AudioClip?>("languageWordAudio");
        var picture = new Sketch();
        var (mascot, asks, freezer) = (picture.Mascot, Prompts.Heard(),
            picture.Thing("freezer", right: OpensForAMoment).Object.Get<Animator>()!);
        var speech = mascot.Asks("", BubbleAt.Left, most: 300)._bubble;

        // the word is there to be copied, and its notes lie below
        var (model, mark) = (picture.Thing("model", size: 96), Boards.FloatingVerdict());
        SceneObject[] notes = [.. Enumerable.Range(0, 6).Select(i => Letters.On("sticky-note", 142, i, Motions.Dance)
            .Turned(i % 2 == 0 ? 4 : -5))];
        var board = Letters.Board(notes, Enumerable.Range(0, 4).Select(_ => Letters.Gap(130, 130, isClear: true)), mark, (792, 300),
            (640, 490), 146, 180);
        board._marksEnd = true;
        var spelling = Stage.Group("Spelling", model.Object, picture["model magnets"], board.Object);

        // the sentence, and the notes that go into it as one
        var (shows, joined) = (Prompts.PicturePanel(138), Joined());
        var gap = Dragging.GapOnLine(270, 108, 0);
        var sentence = Prompts.Sentence(Texts.Fitting(74, 660), gap);
        sentence._isSilent = true; // until its word is there
        sentence._word.Object.Add(s._sentenceText = new());
        var page = Stage.Group("Page", picture["page"], picture["page magnets"], shows.Object.At(281, 305), sentence.Object.At(710, 304)
            .Reads(), joined.Object);

        // the notebook, and a note with each word that goes into it
        const float Height = 323, Rule = Height * 42 / 330, LetterSize = 32;
        var list = Texts.Passage("", LetterSize);
        list.TextComponent.LineSpacing = Rule / LetterSize / FontFace.Reading.LineHeight;
        s._myWordListText = list;
        var cards = picture.Answers("answer", Motions.Hop);
        var notebook = Stage.Group("Notebook", picture["notebook"], picture["notebook magnet"], list.Object.At(254, 255), cards.Object);
        page.IsActive = notebook.IsActive = false;
        var module = Recordings.RecordingModule();

        var spells = Letters.Spelling(play, board, asks, skill,
            [
                new Hide(page), new Show(spelling), Call(speech, b => b.Show(spell)), Call(model, m => m.Show(word)),
                Call(asks, a => a.Show(word)), Call(board, b => b.Deal(letters, word)),
            ],
            [
                Call(asks, a => a.Clip, clip),
                .. Voice.Asks(play, "Spell this word with the sticky notes", es: "Escribe esta palabra con las notas", clip, ownClip),
            ]);
        spells.AfterTell(Call(freezer, f => f.Play("right")));
        var reviews = Exercises.Choice(play, cards, [skill], [Call(asks, a => a.Show(next)), Call(cards, c => c.AskNext(skill, next))],
            Voice.AsksWord(play, asks, "Write this word in the notebook:", es: "Escribe esta palabra en el cuaderno:"));
        reviews.Name = "Review";
        reviews.AfterTell(Call(freezer, f => f.Play("right")), Call(s, s => s.OnCorrectReviewAnswer()));
        var rounds = (Rounds)s with { Next = question => Call(s, s => s.InitializeWord(question)) };
        play.States = States.OneAfterTheOther(rounds with
        {
            Review =
            [
                new("Review") { new If(isReviewing, "More", "Open"), On("More", "Next card"), On("Open", "Open notebook") },
                new("Open notebook")
                {
                    new Set(isReviewing, true), new Hide(page, spelling), new Show(notebook), Call(speech, b => b.Show(find)),
                    Call(s, s => s.SetupReviewCards()), Then("Next card"),
                },
                new("Next card")
                {
                    Call(s, s => s.PromptNewReviewWord()),
                    new Set(play.Int(States.OwnNumber), reviewed),
                    new NumberAnswer { Question = reviewed, SaveTo = play.Int("AnswerNumber") },
                    new If(next, "==", "", "Done"), Call(s, s => s.IsNewPage, isNewPage), new If(isNewPage, "Page", "Card"),
                    On("Done", "End"), On("Page", "Turn page"), On("Card", "Review: Show"),
                },
                new("Turn page")
                {
                    Call(s, s => s.TurnPage()), Call(s, s => s.ReviewWords, others), Call(cards, c => c.DealAll(skill, next, others)),
                    Then("Review: Show"),
                },
            ],
        }, mascot, isTest: false, [], (_, number) =>
        [
            new("Deal") { new If(isReviewing, "Review", "Word"), On("Review", "Next card"), On("Word", "Part") },
            new("Part") { new If(play.Int("Part"), "==", 0, "Spell", "Say"), On("Spell", "Show"), On("Say", "Sentence") },
            .. States.Attempts(play, mascot, spells, number, isTest: false),
            new("Sentence")
            {
                new Show(page, joined.Object), Call(speech, b => b.Show(put)), Call(sentence, t => t.Show(gapped)),
                Call(shows, p => p.Show(shown)), Call(joined, n => n.Take(board)), new Hide(spelling), Then("Put"),
            },
            new("Put")
            {
                Voice.Asks(play, "Now put the word into its sentence.", es: "Ahora pon la palabra en su oración."),
                new WaitForDragAndDropInput
                {
                    Dragables = new([joined.Object]), DropZones = new([gap]), InteractionType = DragInteractionStates.DropOnZone,
                    HoverColor = null,
                },
                Then("Lie"),
            },
            new("Lie") { Call(joined, n => n.LieIn(gap)), Call(freezer, f => f.Play("right")), new Delay(0.8f), Then("Complete") },
            new("Complete")
            {
                new Hide(gap), Call(s, s => s.CustomSentenceOnDropped(joined.Object)), Call(mascot, m => m.Say(whole)), Then("Voice"),
            },
            new("Voice") { Call(speech, b => b.Show(read)), Then("Record") },
            .. Recordings.Recorded(play, mascot, module, Voice.Asks(play, "Tap the microphone, and say the word.",
                es: "Toca el micrófono y di la palabra."), skill, word, number, longest: 5, name: "MSW_{0}"),
            .. States.Attempts(play, mascot, reviews, number, isTest: false),
        ]);
        return [picture["freezer"], mascot.Object, speech.Object.Parent!, asks.Object, page, spelling, notebook, module];
    }, questions, skills: skill);

    static JoinedNotes Joined()
    {
        const float Size = 124;
        var notes = Enumerable.Range(0, 4).Select(_ =>
        {
            var note = Art.Of("sticky-note", Size);
            note.Add(Texts.Fitting(58, 90).Beside(0, -2));
            return note;
        }).ToArray();
        var joined = new JoinedNotes { _notes = notes, _step = 104 / Stage.PixelsPerUnit };
        _ = new SceneObject("Word")
        {
            Stage.Group("Notes", notes), new BoxCollider(), new Clickable(), new HeldLook(), Dragging.Free(),
            new CorrectAnswer { Id = "word" }, joined,
        }.At(620, 500).Reads();
        return joined;
    }

    /// <summary>Lets the penguin in the freezer cheer for two seconds.</summary>
    static IEnumerable<ClipKeys> OpensForAMoment(Moving freezer)
    {
        const float Opens = 0.15f, Up = 0.4f, Down = 2.1f, Shuts = 2.25f, Floor = 76;
        SceneObject open = freezer.Body.Hides(Art.Of("freezer-open#!penguin", freezer.Size.Y)), penguin = freezer.Body.Hides(
            Stage.Group("Penguin", Art.Of("freezer-open#penguin", freezer.Size.Y).Beside(0, -Floor)).Beside(0, Floor));
        return
        [
            new ScaleKeys(freezer.Look, (Opens, 1), (Opens + 0.01f, 0), (Shuts, 0), (Shuts + 0.01f, 1)),
            new ScaleKeys(open, (Opens, 0), (Opens + 0.01f, 1), (Shuts, 1), (Shuts + 0.01f, 0)),
            new ScaleKeys(penguin, (Opens, new Vector3(0, 0, 1)), (Opens + 0.01f, new(1, 0.6f, 1)), (Up, new(1, 1.06f, 1)),
                (Up + 0.15f, Vector3.One), (Down, Vector3.One), (Shuts, new(1, 0.6f, 1)), (Shuts + 0.01f, new(0, 0, 1))),
        ];
    }

    public static NoteThisQuestion Of(string word, string sentence, string picture) =>
        new() { Word = word, Sentence = sentence, Picture = picture };
}
