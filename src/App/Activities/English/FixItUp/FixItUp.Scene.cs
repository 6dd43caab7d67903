using NV.Activities.FixItUp;
using NV.Effects;

namespace NV.Baker.English;

static class FixItUpScene
{
    const float GapWidth = 158, GapHeight = 46, TyreSize = 164;
    const string Tyre = "tyre-word#!plate";

    /// <summary>
    /// The child chops an affix off a word, finds the words that can take it, drags them into a paragraph, and learns how affixes change
    /// what words mean.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity FixItUp()
    {
        var play = new StateMachine("Gameplay");
        Var<string> chop = play.Text("WordChop"), affix = play.Text("TargetAffix"), baseWord = play.Text("BaseWord"),
            letter = play.Text("ClickedLetter"), given = play.Text("Given"), right = play.Text("Right"), heard = play.Text("Heard");
        Var<int> correctDot = play.Int("CorrectIndex"), occurrence = play.Int("ClickedOccurrence"), one = play.Int("Words", 1);
        Var<bool> isPrefix = play.Bool("IsPrefix"), isRight = play.Bool("IsRight"), isDot = play.Bool("IsDot"),
            isComplete = play.Bool("AreAllFound"), isFull = play.Bool("IsFull"), canBeChopped = play.Bool("CanBeChopped"),
            hasOther = play.Bool("HasOther"), hasGaps = play.Bool("HasGaps");
        Var<string[]> offered = play.Declare<string[]>("Offered", []), placed = play.Declare<string[]>("Placed", []),
            order = play.Declare<string[]>("RightWords", []);
        var picked = play.Thing("Picked");

        var picture = new Sketch();
        var bus = picture.Thing("bus", right: Motions.Becomes("camp-bus-ready")).JoinsIn();
        var (mascot, speech) = (picture.Mascot, Paper.Speech());
        var word = Texts.Passage("", 124, alignment: TextAlignment.Center, isClickable: true);
        word.ReturnClickedLetter = true;
        word.Object.Fits(700, 160);
        SceneObject affixTile = Tile("#E3EDFF"), baseTile = Tile("#FFF3CF"), scissors = Art.Picture("scissors", 92).Beside(0, -56);
        var parts = new WordParts { _affix = affixTile, _base = baseTile, _between = scissors };
        var partsCard = Paper.Card(330, 130, 32, Stage.Group("Parts", affixTile, baseTile, scissors));
        partsCard.Add(parts);
        var chopCard = Boards.JudgedCard(780, 176, word.Object);

        SceneObject[] words = [.. Enumerable.Range(0, 4).Select(i => Choice().Beside((i - 1.5f) * 236, 0))];
        var choices = new AffixChoices { _words = [.. words.Select(choice => choice.Get<SmartText>()!)] };
        var choose = Stage.Group("Choices", words).At(640, 506);
        choose.Add(choices);

        var paragraph = Texts.Passage("", 30, 850);
        paragraph.TextComponent.LineSpacing = 1.3f;
        SceneObject[] gaps = [.. Enumerable.Range(0, 3).Select(_ => Dragging.Gap(GapWidth, GapHeight))],
            tiles = [.. Enumerable.Range(0, 3).Select(i => Draggable().At(680 + i * TyreSize, 516))];
        var board = new DragMultipleChoice
        {
            _draggables = [.. tiles.Select(tile => tile.Get<Dragable>()!)], _locations = [.. gaps.Select(gap => gap.Get<DropZone>()!)],
            _locationSprites = [.. gaps.Select(gap => gap.Child("Above")!)], _shuffleChoices = false,
            _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag, _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag,
        };
        var page = Boards.JudgedCard(904, 196, paragraph.Object);
        SceneObject[] tyres = [.. Enumerable.Range(0, 3).Select(i => Art.Of(Tyre, TyreSize).At(680 + i * TyreSize, 516))];
        var fix = Stage.Group("Paragraph", [page.Object.At(640, 262), .. tyres, .. gaps, .. tiles]);
        fix.Add(board);
        var wheels = new BusWheels { _words = board, _bus = bus.Thing, _tyres = tyres, _size = 98 / TyreSize,
            _axles = [.. new[] { 213, 355, 496 }.Select(x => Stage.OnScreen(x, 561))] };
        fix.Add(wheels);

        var script = new FixItUp
        {
            _json = "questions", _instructionQuestions = [.. choices._words],
            _paragraphChoices = [.. tiles.Select(tile => tile.Get<SmartText>()!)],
            _paragraph = paragraph, _dropZones = [.. board._locations], _dragMultipleChoice = board, blank = new('_', 8),
            _correctTextColor = Colors.LeafText, _incorrectAudio1 = Voice.Say("Let’s see!"),
            _incorrectAudio2 = Voice.Say("Look at the pink word. It helps you."),
            _incorrect1InSpanish = Voice.Di("¡A ver!"), _incorrect2InSpanish = Voice.Di("Mira la palabra de color rosa. Te ayuda."),
        };
        choices._script = script;
        partsCard.IsActive = choose.IsActive = fix.IsActive = false;

        var chops = new Exercise("Finding Affixes")
        {
            Name = "Chop", IsAnswer = isDot, IsAskable = canBeChopped,
            Show = [new Hide(choose, fix, partsCard), new Show(chopCard.Object, bus.Thing), bus.Show!,
                Call(script, s => s.CanBeChopped, canBeChopped), Call(word, t => t.SetText(chop, true)),
                Call(speech, b => b.Show("Chop off the prefix or suffix."))],
            Ask = Voice.Asks(play,
                "Some words have a small part at their beginning or end that can be taken off. Tap the dot where you chop it off.",
                es: "Algunas palabras tienen una parte pequeña, al principio o al final, que se puede quitar. Toca el punto donde la cortas."),
            Answer = [new WaitForWordClick { Sentence = word.Object, CorrectWord = "•", CorrectOccurance = correctDot,
                StoreClickedWord = letter, StoreClickedOccurance = occurrence }],
            Look = [Call(script, s => s.IsDot(letter), isDot)],
            Judge = [Call(script, s => s.IsCorrectDot(occurrence), isRight), Call(script, s => s.ChopAt(occurrence), given),
                Call(script, s => s.ChopAt(correctDot), right), Call(script, s => s.Chops, offered),
                .. Exercises.Record(given, offered, right)],
            Wrong = [Call(chopCard, c => c.ShowWrong())],
            Tell = [new Hide(chopCard.Object), Call(parts, p => p.Show(affix, baseWord, isPrefix)), new Show(partsCard),
                Call(script, s => s.WholeWord, right), Call(mascot, m => m.Say(right))],
        };
        var chooses = new Exercise("Adding Affixes")
        {
            Name = "Choose", Answers = choose, IsComplete = isComplete, IsAskable = hasOther,
            Show = [new Hide(chopCard.Object, fix, bus.Thing), Call(script, s => s.HasOther, hasOther),
                Call(parts, p => p.Show(affix, baseWord, isPrefix)), new Show(choose, partsCard),
                new MoveTo { Target = partsCard, Position = Stage.OnScreen(640, 262) }, Call(choices, c => c.Begin()),
                    Call(speech, b => b.Show("Which three words can take it, too?"))],
            Ask = Voice.Asks(play, "Three of these words can take the same part. Tap them.",
                es: "Tres de estas palabras pueden llevar la misma parte. Tócalas."),
            Answer = [new WaitForAnyInput { ParentObject = choose, StoreClickedGameObject = picked }],
            Judge = [new IsGameObjectCorrect { GameObject = picked, IsCorrect = isRight }, Call(choices, c => c.Count(picked)),
                Call(choices, c => c.AreAllFound, isComplete)],
            Found = [Call(choices, c => c.ShowFound(picked))], Wrong = [Call(choices, c => c.ShowWrong(picked))],
            Tell = [Call(choices, c => c.ShowAll())],
        };
        var fixes = new Exercise("Affixes in Context")
        {
            Name = "Fix", IsSubmitted = true, IsAnswer = isFull, IsAskable = hasGaps, RecordType = ScoredQuestionType.OrderMatters,
            Show = [new Hide(choose), new Hide(partsCard), new Show(fix, bus.Thing), bus.Show!, Call(script, s => s.HasGaps, hasGaps),
                Call(script, s => s.SetupDragZones()), Call(board, b => b.ResetStartLocations()), Call(wheels, w => w.Begin()),
                Call(speech, b => b.Show("Put each word where it belongs."))],
            Ask = Voice.Asks(play, "Fix the paragraph. Put each word where it belongs.",
                es: "Arregla el párrafo. Pon cada palabra en su lugar."),
            Answer = [new MultiChoiceDrag { ParentObject = fix, TakesFull = true }],
            Change = [new MultiChoiceDrag { ParentObject = fix, OnChange = "Changed", Wait = false }],
            Look = [Call(board, b => b.AllSlotsFilled(), isFull)],
            Judge = [Call(board, b => b.AreAllCorrect(), isRight), Call(script, s => s.PlacedWords, placed),
                Call(script, s => s.RightWords, order), Call(script, s => s.OfferedWords, offered),
                .. Exercises.RecordOrder(placed, offered, order)],
            Further = States.StillMore("Put the next word in its place.", es: "Pon la siguiente palabra en su lugar."),
            Found = [Call(script, s => s.CheckParagraph())], Wrong = [Call(script, s => s.CheckParagraph())],
            Tell = [Call(script, s => s.ShowSolved()), Call(page, p => p.ShowRight()), bus.Tell!, Call(wheels, w => w.Drive())],
        };
        fixes.AfterShow(Call(script, s => s.SpokenParagraph, heard));
        fixes.ReadsAloud(play, heard);
        play.States = States.Questions(new()
        {
            Play = play, Total = one, SetUp = dataset => Call(script, s => s.Setup(dataset)), AnswersPerQuestion = 3,
            CountAnswers = answers => Call(script, s => s.Steps, answers),
        }, mascot, [chops, chooses, fixes]);
        Activity activity = new("FixItUp", datasets: "1-4", skills: "Finding Affixes, Adding Affixes, Affixes in Context")
        {
            Art.Background(picture.Place), new SceneObject("FixItUp") { script, play }, 
            Stage.Group("Picture", picture.Layers.Select(layer => layer.Root)),
            chopCard.Object.At(640, 262), partsCard.At(640, 262), choose, fix, speech.Object.Beside(0, -38), fixes.Things,
        };
        activity.Questions = Questionnaire.Beside<FixItUpData>().Silently().Gapped(nameof(FixItUpData.BlankParagraph));
        return activity;
    }

    static SceneObject Tile(Color color) => Stage.Group("Tile", Paper.Panel(120, 84, 18, color), Texts.Of("", 48));

    /// <summary>A word to be tapped, on a tyre; its text belongs to the card itself.</summary>
    static SceneObject Choice()
    {
        var choice = Written(Boards.JudgedCard(218, 74).Object, 42, 200, new CorrectAnswer(), new BoxCollider(1.8f, 1.4f));
        choice.AddBehind(Art.Of(Tyre, 184));
        return choice;
    }

    static SceneObject Draggable()
    {
        var tile = Written(Paper.WordTile("", GapWidth, GapHeight).Draggable(), 32, GapWidth - 12, new SwapColor { IsOn = false });
        tile.Add(new SortingGroup());
        tile.Add(new Verdict { _right = Mark("check"), _wrong = Mark("cross") });
        return tile;

        SceneObject Mark(string sign)
        {
            const float size = 30;
            var mark = Paper.Mark(sign, size, order: 2).Beside((GapWidth - size) / 2, -GapHeight / 2); // the next word stays free
            mark.IsActive = false;
            tile.Add(mark);
            return mark;
        }
    }

    /// <param name="width">Longer words become smaller.</param>
    static SceneObject Written(SceneObject thing, float size, float width, params Component[] more)
    {
        var label = Texts.Of("", size).Get<Label>()!;
        Label own = new("") { Size = label.Size, Color = label.Color, Alignment = label.Alignment, Order = 1, AutoSize = true, MinSize = 1,
            MaxSize = label.Size, BoxSize = Stage.Units(width, size * 1.5f), Wrap = false };
        foreach (var component in (Component[])[own, new SmartText { _perWordClickable = false, _autoResizeCollider = false }, .. more])
            thing.Add(component);
        if (thing.Get<Clickable>() == null) thing.Add(new Clickable());
        return thing;
    }
}
