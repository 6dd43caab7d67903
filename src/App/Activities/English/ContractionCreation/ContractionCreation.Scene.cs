using NV.Activities.ContractionCreation;

namespace NV.Baker.English;

static class ContractionCreationScene
{
    const string Skill = "Contractions", Slow = "_slow";
    const float AccordionY = 427;

    /// <summary>
    /// The child drags letters of two words onto the folds of an accordion, which plays the contraction, and learns what the apostrophe
    /// stands for.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity ContractionCreation()
    {
        var play = new StateMachine("Gameplay");
        foreach (var number in (string[])["numQuestions", "numTonePads", "skillQuestionNum"]) play.Int(number);
        var padding = play.Float("tonePadPadding");
        Var<SceneObject?[]> folds = Things("tonePads"), first = Things("basewordArray"), second = Things("contractionWordArray");
        Things("correctLettersToHighlight");

        var picture = new Sketch();
        SceneObject template = Letter(), fold = Fold();
        template.IsActive = fold.IsActive = false;
        SceneObject left = Pool("First word", template, -1.7f), right = Pool("Second word", template, 1.7f), apostrophe = new("Apostrophe");
        apostrophe.IsActive = false;
        SceneObject[] gaps = [.. Enumerable.Range(0, 11).Select(_ =>
            new SceneObject("Gap") { Dragging.Dotted(64, 68, Colors.White.WithAlpha(0.12f), Colors.White.WithAlpha(0.9f)) })];
        var words = Stage.Group("Words", [.. gaps, left, right, apostrophe]);
        var (verdict, whole) = Verdict();
        var said = Prompts.Heard();
        said._isOnlyHeard = true;
        var board = new LetterBoard { _paper = verdict };
        var (mascot, friends) = (picture.Mascot, new[] { Cast.Figure(picture["left-friend"], "child-4"),
            Cast.Figure(picture["right-friend"], "child-5") });
        mascot._friends = friends;
        var accordion = new Accordion
        {
            _left = picture["left"], _right = picture["right"], _leftFriend = friends[0].Object, _rightFriend = friends[1].Object,
            _apostrophe = apostrophe, _letters = Stage.OnScreen(640, 194), _gaps = gaps, _word = whole, _verdict = verdict, _said = said,
            _low = "right_tone1", _beside = "right_tone2",
        };
        var stage = new SceneObject("Folds")
        {
            new ObjectPool { _templateObject = fold, _minCopies = 8 }, board, accordion,
            new DragMultipleChoice { _shuffleChoices = false, _dontColorSwapOnHover = true,
                _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag, _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag },
        }.At(640, AccordionY);
        var script = new ContractionCreation
        {
            _json = "questions", _gameplay = play, _tonePadContainer = stage, _letterContainer1 = left, _letterContainer2 = right,
            _apostropheContainer = apostrophe, _letterTemplate = template.GetBelow<SmartText>(withInactive: true)!,
            _toneAudio = [.. Enumerable.Range(1, 8).Select(number => (AudioClip)$"right_tone{number}")],
            _baseWordAudio = Clips("baseword"), _contractionWordAudio = Clips("contractionword"), _contractionAudio = Clips("contraction"),
            _contractionSlowAudio = Clips("contraction", Slow),
        };

        Var<string> word = play.Text("Contraction"), blanks = play.Text("Blanks");
        var spelling = Letters.Spelling(play, board, said, play.Text("curSkill"),
            [
                Call(verdict, v => v.Forget()), Call(script, s => s.Contraction, word), Call(script, s => s.Blanks, blanks),
                Call(said, a => a.Show(word)),
                Call(accordion, a => a.Lay(first, second, folds, padding)), Call(script, s => s.ResetDragMultipleChoice()),
                Call(board, b => b.Expect(blanks)),
            ],
            Voice.Asks(play, "Put letters on the accordion. Make one short word out of",
                es: "Pon letras en el acordeón. Haz una palabra corta de", play.Declare<AudioClip?>("basewordAudio"),
                play.Declare<AudioClip?>("contractionWordAudio")));
        spelling.IsAskable = null;
        spelling.BeforeWrong(Call(accordion, a => a.SoundSour()));
        spelling.Helps = [new PlayAudioClip { AudioClip = play.Declare<AudioClip?>("contractionSlowAudio") }];
        spelling.Tell = [Call(accordion, a => a.ShowRight(word))];
        play.States = States.Questions(new()
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), Total = play.Int("numQuestions"),
            Number = number => Call(script, s => s.Number, number),
        }, mascot, [spelling]);
        var questions = Questions();
        var activity = Stage.Activity(picture.Place, script, play, Questionnaire.OfList(questions, "TheContractions").In(Datasets)
            .With(questions.Select(Whole)),
            [
                friends[0].Object, friends[1].Object, picture["shadow"], stage, picture["left"], picture["right"], verdict.Object, words,
                mascot.Object, mascot.Asks("Make one short word.").Object, said.Object, template, fold,
            ]);
        activity.Add(questions.Chunk(Each).Select((set, i) =>
        {
            var voices = new ContentBundle($"{i + 1}");
            foreach (var (number, question) in set.Index())
            {
                voices.AddVoice($"baseword{number + 1}", question.Baseword1, SpokenLanguage.English);
                voices.AddVoice($"contractionword{number + 1}", question.Baseword2, SpokenLanguage.English);
                voices.AddVoice($"contraction{number + 1}", Whole(question), SpokenLanguage.English);
                voices.AddVoice($"contraction{number + 1}{Slow}", Whole(question), SpokenLanguage.SlowEnglish);
            }
            return voices;
        }));
        return activity;

        Var<SceneObject?[]> Things(string name) => play.Declare<SceneObject?[]>(name, []);

        static List<AudioClip> Clips(string name, string end = "") =>
            [.. Enumerable.Range(1, Each).Select(number => (AudioClip)$"{name}{number}{end}")];
        static string Whole(ContractionCreation.ContractPack question) => string.Concat(question.Contraction).Replace('*', '’');
    }

    static SceneObject Pool(string name, SceneObject letter, float x)
    {
        var pool = new SceneObject(name) { new ObjectPool { _templateObject = letter, _minCopies = 5 } };
        pool.LocalPosition = new(x, 0, 0);
        return pool;
    }

    /// <summary>A fold whose paper is the place for a letter. It sounds its tone, and shows how high that is.</summary>
    static SceneObject Fold()
    {
        const float Height = 330;
        SceneObject pleat = Art.Of("accordion-fold#pleat", Height), place = Art.Of("accordion-fold#!pleat", Height),
            glow = Art.Of("accordion-fold-sound#glow", Height), bar = Art.Icon("music", "#FFE27A", 44).Named("tone_bar");
        glow.IsActive = bar.IsActive = false;
        var paper = Stage.Group("Paper", glow, place);
        var machine = new StateMachine("Pad");
        var audio = new InteractiveAudio { Channel = AudioChannel.MultiSound }; // help stays what was asked
        machine.States =
        [
            new("Wait") { new Hide(glow, bar), On("Hit", "Hit") },
            new("Hit") { new Show(glow, bar), Call(audio, a => a.PlayAudio()), new Delay(0.35f), On("Hit", "Again"), Then("Wait") },
            new("Again") { Then("Hit") },
        ];
        return new("Fold")
        {
            pleat, paper, bar, new BoxCollider(0.75f, 2.4f), new Clickable(), new DropZone(), new CorrectAnswer { IsOn = false }, audio,
            machine, new AccordionFold { _pleats = [pleat.Get<Sprite>()!], _place = paper },
        };
    }

    static SceneObject Letter()
    {
        var tile = Letters.OnTile(64, 68);
        SceneObject surface = tile.FindBelow("Surface")!, lip = tile.FindBelow("Lip")!, letter = tile.GetBelow<SmartText>()!.Object,
            note = Art.Picture("letter-note", 120).Beside(12, -22);
        note.IsActive = false;
        letter.Get<Label>()!.MaxSize = 46 / Stage.PixelsPerFontSize;
        surface.Parent!.AddBehind(note);
        tile.Add(new AccordionLetter { _tile = [surface, lip], _letter = letter, _note = note });
        return tile;
    }

    /// <summary>The finished word in its green frame. Letters that are wrong have marks of their own.</summary>
    static (Verdict Verdict, Label Word) Verdict()
    {
        const float Width = 416, Height = 166;
        SceneObject word = Texts.Fitting(104, Width - 60, Height - 10), card = Prompts.KnownCard(Width, Height, word),
            wrong = new("Wrong");
        var verdict = new Verdict { _right = card, _wrong = wrong };
        Stage.Group("Verdict", card, wrong).At(640, AccordionY).Add(verdict);
        return (verdict, word.Get<Label>()!);
    }

    const int Datasets = 5, Each = 8;

    /// <summary>Contractions of two short words, easy ones first.</summary>
    static ContractionCreation.ContractPack[] Questions()
    {
        const int MostPads = 7, MostLetters = 5;
        return [.. Table.Of("en-grammar").Where(row => row["kind"] == "contraction" && row["two_words"].Split(' ') is { Length: 2 } words
                && words.All(word => word.Length <= MostLetters) && row["right"].Length <= MostPads)
            .DistinctBy(row => row["two_words"]).Take(Each * Datasets).Select((row, i) =>
            {
                var words = row["two_words"].Split(' ');
                var contraction = words[0] == "I" ? row["right"] : row["right"].ToLowerInvariant();
                return new ContractionCreation.ContractPack
                {
                    Baseword1 = words[0], Baseword2 = words[1], Skill = Skill, Dataset = $"{i / Each + 1}",
                    Contraction = contraction.Replace('’', '*').Letters(),
                };
            })];
    }
}
