namespace NV.Baker.English;

static class PutItInOrderScene
{
    const float Width = 244, Height = 234, Step = 296, Waiting = 0.69f;

    /// <summary>The child hangs the pages of a story on a line, from the first to the last, and learns how stories go on.</summary>
    [Recipe("K-2", Trains.Texts)]
    static Activity PutItInOrder()
    {
        const int ForTheYoungest = 3; // dataset
        var play = new StateMachine("Gameplay");
        Var<int> dataset = play.Int("Dataset"), pageSwitch = play.Int("pageSwitch"), one = play.Int("Stories", 1);
        Var<bool> isFull = play.Bool("IsFull"), isRight = play.Bool("IsRight");
        Var<string[]> given = play.Declare<string[]>("GivenOrder", []), right = play.Declare<string[]>("RightOrder", []),
            offered = play.Declare<string[]>("Offered", []);
        var grade = play.Declare<GradeLevel>("Grade");

        var sheep = Art.Scenery("farm#sheep", 1160, 610, Motions.Hop);
        var mascot = Cast.Mascot().With(sheep);
        // named after how the pages lie at first
        var (lfn, nlf) = (new Story("a", [2, 0, 1]), new Story("b", [1, 2, 0]));
        var script = new PutItInOrder
        {
            _gamePlayFSM = play, _sortingPagesLFN = lfn.Board, _sortingPagesNLF = nlf.Board, _targetBoxesLFN = [.. lfn.Board._locations],
            _targetBoxesNLF = [.. nlf.Board._locations], _dragablePagesLFN = lfn.Lying, _dragablePagesNLF = nlf.Lying,
        };
        var (verdict, hand, way) = (Boards.FloatingVerdict(), Dragging.HelpingHand(), new SceneObject("Way").At(640, 290));
        SceneObject first = lfn.Board.Object, second = nlf.Board.Object;
        second.IsActive = false;

        play.States = States.Questions(new()
        {
            Play = play, Total = one, SetUp = _ => new GetGradeLevel { SaveTo = grade }, AnswersPerQuestion = 2,
            CountAnswers = answers => new Set(answers, 2),
        }, mascot, [Order("First story", first, second, lfn), Order("Second story", second, first, nlf)], introduction:
        [
            new("Grade") { new If(grade, "==", GradeLevel.PreK, "Young", "Older"), On("Young", "Shorten"), On("Older", "Dataset") },
            new("Dataset") { new If(dataset, "==", ForTheYoungest, "Young", "Older"), On("Young", "Shorten"), On("Older", "Next") },
            new("Shorten") { new Set(pageSwitch, 0), Call(script, s => s.SetForPreK()), Then("Shorten the second") },
            new("Shorten the second") { new Set(pageSwitch, 1), Call(script, s => s.SetForPreK()), Call(script, s => s.HangFirstPages()),
                Then("Next") },
        ]);
        return new("PutItInOrder", datasets: "1-3", skills: "Story Order")
        {
            Art.Background("farm#!sheep"), sheep.Object, Art.Picture("clothes-line").At(640, 170), script, play, first, second,
            mascot.Object, Paper.Speech("Put the story in order.").Object, verdict.Object.At(1088, 216), way, hand.Object,
        };

        Exercise Order(string name, SceneObject shown, SceneObject hidden, Story story)
        {
            var texts = play.Declare(name, story.Pages);
            return new("Story Order")
            {
                Name = name, IsSubmitted = true, IsAnswer = isFull, RecordType = ScoredQuestionType.OrderMatters,
                Show = [new Hide(hidden), new Show(shown), Call(verdict, v => v.Forget())],
                Ask =
                [
                    .. Voice.Asks(play, "Put the story in order. Tap a page to hear it.",
                        es: "Pon el cuento en orden. Toca una página para oírla."), Call(hand, h => h.ShowOnce(story.Lying[0].Object, way)),
                ],
                Answer = [new MultiChoiceDrag { ParentObject = shown, TakesFull = true }],
                Change = [new MultiChoiceDrag { ParentObject = shown, OnChange = "Changed", Wait = false }],
                Look = [Call(story.Board, b => b.AllSlotsFilled(), isFull)],
                Judge = [Call(story.Board, b => b.AreAllCorrect(), isRight), Call(script, s => s.PlacedPages(shown), given),
                    Call(script, s => s.RightPages(shown), right), Call(script, s => s.OfferedPages(shown), offered),
                    .. Exercises.RecordOrder(given, offered, right)],
                Wrong = [Call(verdict, v => v.ShowWrong())],
                Helps = Voice.Hint("What happened first? And what came next?", es: "¿Qué pasó primero? ¿Y qué pasó después?"),
                Return = [new MultiChoiceReset { ParentObject = shown, IncorrectsOnly = true }],
                Tell =
                [
                    Call(story.Board, b => b.ShowCorrectAnswer()), new MultiChoiceLockCorrectChoices { ParentObject = shown },
                    new DisableClickable { Gameobject = shown, DisableChildClickables = true }, // a page would cut the story off
                    Call(verdict, v => v.ShowRight()), Call(mascot, m => m.Say(texts)),
                ],
                Remark = [new EnableClickable { Gameobject = shown, EnableChildClickables = true }],
            };
        }
    }

    /// <summary>Three boxes on the line, and the pages that belong there.</summary>
    sealed class Story
    {
        static readonly string[] _names = ["first", "next", "last"];

        public readonly DragMultipleChoice Board;

        /// <summary>The pages as they lie at first.</summary>
        public readonly List<Dragable> Lying;

        /// <summary>The names of their pictures and clips, in order.</summary>
        public readonly string[] Pages;

        public Story(string letter, int[] lying)
        {
            Pages = [.. Enumerable.Range(1, 3).Select(number => $"page-{letter}{number}")];
            SceneObject[] boxes = [.. _names.Select((_, i) => Dragging.Gap(Width, Height).At(640 + (i - 1) * Step, 312))],
                pages = [.. Pages.Select((page, i) => Page(page, _names[i]).At(640 + (Array.IndexOf(lying, i) - 1) * 200, 527))];
            Lying = [.. lying.Select(page => pages[page].Get<Dragable>()!)];
            Board = new()
            {
                _draggables = [.. pages.Select(page => page.Get<Dragable>()!)], _locations = [.. boxes.Select(box => box.Get<DropZone>()!)],
                _locationSprites = [.. boxes.Select(box => box.Child("Above")!)], _shuffleChoices = false, _swapMode = true,
                _insertMode = MultiChoiceInputInteractionMode.Drag, _removeMode = MultiChoiceInputInteractionMode.Drag,
            };
            Stage.Group("Story " + letter, [.. boxes, .. pages, .. _names.Select((name, i) => Label(name, 640 + (i - 1) * Step))])
                .Add(Board);
        }

        static SceneObject Page(string page, string name)
        {
            var picture = new SceneObject("Picture") { new Sprite(page) { Size = Stage.Units(Width - 16, (Width - 16) * 0.95f) } };
            var card = Paper.Card(Width, Height, 16, picture).Named(name).Draggable();
            card.Add(new BoxCollider(Width / Stage.PixelsPerUnit, Height / Stage.PixelsPerUnit));
            card.Add(new SizeByLocation { StartSize = new(Waiting, Waiting, 1), IsX = false, StartAt = -1.2f, EndtAt = -0.3f });
            card.Add(new PlayAudioOnClick { AudioClip = page, _mode = InteractionStates.PointerClick });
            return card;
        }

        /// <summary>Makes a label that hangs between two pegs.</summary>
        static SceneObject Label(string name, float x)
        {
            var label = Stage.Group("Label", Art.Picture("clothes-peg").Beside(-90, 4), Art.Picture("clothes-peg").Beside(90, 4),
                Paper.Panel(106, 44, 22), Texts.Of(name, 32)).At(x, 192);
            foreach (var part in label.GetAllBelow<Visual>()) part.Order = 1;
            return label;
        }
    }
}
