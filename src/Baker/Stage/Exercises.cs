namespace NV.Baker;

/// <summary>Has ways to answer that any scene can use, and says what records know of them.</summary>
public static class Exercises
{
    /// <summary>After how many wrong answers the right one is shown.</summary>
    internal const int MostMisses = 2;

    /// <summary>Asks for a marked answer to be tapped.</summary>
    public static Exercise Choice(StateMachine play, ChoiceBoard board, Var<string>[] skills, MachineAction[] show, MachineAction[] ask)
    {
        var isDealt = play.Bool("IsDealt");
        var picked = play.Thing("Picked");
        return new(skills)
        {
            Show = [.. show, Call(board, b => b.IsDealt, isDealt)], IsAskable = isDealt, Answers = board.Object,
            Ask = board._saysAll ? [.. ask, Call(board, b => b.SayUntilChosen())] : ask,
            Answer = [new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(board, b => b.NumberOf(picked), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
            ],
            Wrong = [Call(board, b => b.ShowWrong(picked))], Meet = board._way == null ? [] : [Call(board, b => b.Meet())],
            Tell = [Call(board, b => b.ShowRight())],
            Take = [Call(board, b => b.ShowChosen(picked))],
        };
    }

    /// <summary>Asks for more than one marked answer to be tapped.</summary>
    public static Exercise Several(StateMachine play, SeveralAnswers answers, Var<string> skill, MachineAction[] show, MachineAction[] ask)
    {
        var isComplete = play.Bool("IsComplete");
        answers._board.Object.Add(answers);
        var several = Choice(play, answers._board, [skill], show, ask);
        several.AfterJudge(Call(answers, a => a.Take(play.Thing("Picked")), isComplete));
        (several.IsComplete, several.Return, several.Meet, several.Tell) = (isComplete, [Call(answers, a => a.Reopen())], [],
            [Call(answers, a => a.ShowRest())]);
        return several;
    }

    /// <summary>Tells the records what was given and what is right, for answers that aren't marked things.</summary>
    /// <param name="offered">All that the child could choose from, as it stood there.</param>
    public static MachineAction[] Record(Var<string> given, Var<string[]> offered, params Var<string>[] right) =>
        [new AnswerChoiceOverride { ChoiceNames = [given] }, new AnswerOffered { Offered = offered, RightNames = right }];

    /// <summary>Tells the records what was given, for answers that aren't marked things. Any of several answers may be right.</summary>
    public static MachineAction[] Record(Var<string> given, Var<string[]> offered, Var<string[]> right) =>
        [new AnswerChoiceOverride { ChoiceNames = [given] }, new AnswerOffered { Offered = offered, Right = right }];

    /// <summary>
    /// Tells the records about things that were put in order: how they lie, how they should lie, and how they lay before.
    /// </summary>
    public static MachineAction[] RecordOrder(Var<string[]> given, Var<string[]> offered, Var<string[]> right) =>
        [new AnswerChoiceOverride { All = given }, new AnswerOffered { Offered = offered, Right = right }];

    /// <summary>
    /// Tells the records about an answer that wasn't chosen from others. Such an exercise has the type <see
    /// cref="ScoredQuestionType.NoDistractor"/>.
    /// </summary>
    public static MachineAction[] RecordFree(Var<string> given, Var<string> right) => Record(given, Array.Empty<string>(), right);

    /// <summary>The child drags the bar, and taps the check once it stands between the two parts.</summary>
    /// <param name="show">Gives the word to the board.</param>
    /// <param name="automate">Tells the auto-player where to drag the bar.</param>
    public static Exercise Split(StateMachine play, SplitThings board, Verdict verdict, Var<string> skill, Var<string> first,
        Var<string> second, MachineAction[] show, MachineAction[] ask, MachineAction[] automate)
    {
        var bar = board._splitter.SplitterSprite;
        var hand = Dragging.HelpingHand();
        var way = new SceneObject("Way").Beside(150, 146);
        board.Object.Add(way);
        board.Object.Add(hand.Object);
        Var<string> given = play.Text("GivenParts"), right = play.Text("RightParts");
        var offered = play.Declare<string[]>("OfferedParts", []);
        Var<bool> isWhole = play.Bool("IsWholeWord"), isCut = play.Bool("IsCut");
        return new(skill)
        {
            Name = "Split", IsSubmitted = true, IsAskable = isWhole, IsAnswer = isCut, Look = [Call(board, b => b.IsCut, isCut)],
            Show = [.. show, Call(verdict, v => v.Forget()), Call(board, b => b.IsMadeOf(first, second), isWhole)],
            Ask = [new Turn(bar, true), .. ask, Call(hand, h => h.ShowOnce(bar.Object, way))],
            Answer = [.. automate, new WaitForInput { ClickableObject = bar, InteractionType = InteractionStates.DragEnd }],
            Judge =
            [
                new Turn(bar, false), Call(board, b => b.IsSplitInto(first, second), play.Bool("IsRight")),
                Call(board, b => b.Parts, given), Call(board, b => b.Offered, offered), Call(board, b => b.Join(first, second), right),
                .. Record(given, offered, right),
            ],
            Wrong = [Call(verdict, v => v.ShowWrong())], Return = [Call(board, b => b.Unite())],
            Tell =
            [
                Call(board, b => b.SplitInto(first, second)), Call(board, b => b.Part()), Call(verdict, v => v.ShowRight()),
                Call(board, b => b.Say()),
            ],
        };
    }

    /// <summary>Lets each tile be dragged to where it belongs, and judges it as soon as it is dropped.</summary>
    public static Exercise Placing(StateMachine play, PlacingBoard board, Var<string> skill, MachineAction[] show, MachineAction[] ask)
    {
        Var<SceneObject?> tile = play.Thing("Tile"), place = play.Thing("Place");
        Var<SceneObject?[]> tiles = play.Declare<SceneObject?[]>("Tiles", []), places = play.Declare<SceneObject?[]>("Places", []);
        Var<bool> isDealt = play.Bool("IsDealt"), isRight = play.Bool("IsRight"), isDone = play.Bool("IsDone");
        (board._hand, board._way) = (Dragging.HelpingHand(), new("Way"));
        foreach (var part in (SceneObject[])[board._hand.Object, board._way]) board.Object.Add(part);
        return new(skill)
        {
            Name = "Place", IsAskable = isDealt, Ask = [.. ask, Call(board, b => b.ShowHow())],
            Show = [.. show, Call(board, b => b.IsDealt, isDealt), Call(board, b => b.Tiles, tiles), Call(board, b => b.Places, places)],
            Answer =
            [
                new WaitForDragAndDropInput
                {
                    Dragables = tiles, DropZones = places, InteractionType = DragInteractionStates.DropOnZone, Dragable = tile,
                    DropZone = place, HoverColor = null,
                },
            ],
            Judge =
            [
                Call(board, b => b.Record(tile, place)), Call(board, b => b.Drop(tile, place), isRight), Call(board, b => b.IsDone, isDone),
            ],
            Wrong = [Call(board, b => b.HearOut())], IsComplete = isDone, Tell = [Call(board, b => b.ShowRight())],
        };
    }

    /// <summary>Asks one question with several answers: as soon as enough are chosen, the check of the bar hands them in.</summary>
    public static Exercise HandedIn(StateMachine play, MultiAnswerBase answers, Var<string> skill, MachineAction[] show,
        MachineAction[] ask)
    {
        Var<bool> isAnswered = play.Bool("IsAnswered"), isAskable = play.Bool("IsAskable");
        return new(skill)
        {
            IsSubmitted = true, IsAnswer = isAnswered, RecordType = answers.RecordType, IsAskable = isAskable,
            Check = [Call(answers, a => a.IsAskable, isAskable)], Show = show, Ask = ask,
            Answer = [Call(answers, a => a.TrackAutomation()), Call(answers, a => a.WaitForAnswer()), States.StillMore(answers)],
            Look = [Call(answers, a => a.IsAnswered, isAnswered)],
            Judge =
            [
                Call(answers, a => a.Response, play.Int("Response")), Call(answers, a => a.AreAllCorrect, play.Bool("IsRight")),
                Call(answers, a => a.Record()),
            ],
            Wrong = [Voice.Outcome(false), Call(answers, a => a.LockInAnswers()), new Delay(1)],
            Tell = [Voice.Outcome(true), Call(answers, a => a.ShowRight())],
        };
    }
}
