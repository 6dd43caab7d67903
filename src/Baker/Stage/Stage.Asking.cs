namespace NV.Baker;

// Questions put together from what asks, what answers, what is dealt, and the picture in which all that is.
public static partial class Stage
{
    /// <summary>Asks all exercises of each question in turn; each shows its own things, and hides those of the others.</summary>
    public static IEnumerable<SceneObject> Play(Rounds rounds, Mascot mascot, params Exercise[] exercises)
    {
        if (exercises.Length > 1)
        {
            rounds.Script?._exercises = exercises.Length;
            rounds = rounds with { AnswersPerQuestion = exercises.Length };
        }
        else exercises[0].Name = ""; // there is nothing to tell it from
        var things = ThingsOf(mascot, exercises);
        if (rounds is { IsIntroduction: true, Introduction: [], Next: not null }
            && exercises[0] is { IsJudged: true, Answers: not null } first && (first.HasExample || first.Before.Length == 0))
            rounds = rounds with { Introduction = Example(rounds, first) };
        rounds.Play.States = Questions(rounds, mascot, exercises, exercises.All(exercise => exercise.IsTest), rounds.Introduction);
        return things;
    }

    /// <summary>All that exercises bring along. If there are several, each shows its own things and hides those of the others.</summary>
    static IEnumerable<SceneObject> ThingsOf(Mascot mascot, params Exercise[] exercises)
    {
        SceneObject[] all = [.. exercises.SelectMany(exercise => exercise.Things.Concat(exercise.Parts)).Distinct()];
        if (exercises.Length > 1)
            foreach (var exercise in exercises)
            {
                SceneObject[] own = [.. exercise.Things, .. exercise.Parts];
                var hide = new Hide([.. all.Except(own).Except([mascot.Object])]);
                if (exercise.Before is [var first, .. var others]) exercise.Before = [[hide, .. first], .. others];
                exercise.Show = [hide, new Show([.. own]), .. exercise.Show];
            }
        return exercises.SelectMany(exercise => exercise.Things.Concat(exercise.Parts.Select(RootOf))).Append(mascot.Object).Distinct();
    }

    /// <summary>What a part belongs to.</summary>
    internal static SceneObject RootOf(SceneObject thing) => thing.Parent is { } above ? RootOf(above) : thing;

    /// <summary>Asks one of several exercises for each question.</summary>
    /// <param name="kind">Its number, which is known before the question is shown.</param>
    public static IEnumerable<SceneObject> PlayOneOf(Rounds rounds, Mascot mascot, Var<int> kind, params Exercise[] exercises)
    {
        var things = ThingsOf(mascot, exercises);
        rounds.Play.States = OneOfSeveral(rounds, mascot, exercises, kind, rounds.Introduction);
        return things;
    }

    /// <summary>Asks one of two exercises, the same for a whole dataset.</summary>
    /// <param name="look">Finds out which, if the script doesn't.</param>
    public static IEnumerable<SceneObject> PlayOneOf(Rounds rounds, Mascot mascot, Var<bool> isSecond, Exercise first, Exercise second,
        params MachineAction[] look)
    {
        var kind = rounds.Play.Int("Kind");
        return PlayOneOf(rounds with
        {
            Introduction =
            [
                new("Which") { look, new If(isSecond, "Second", "First"), On("First", "Next"), On("Second", "Second") },
                new("Second") { new Set(kind, 1), Then("Next") },
            ],
        }, mascot, kind, first, second);
    }

    /// <summary>Asks for a word, and deals the right answer and the wrong ones.</summary>
    /// <param name="asks">What shows the word, or hears it: a bubble, or a thing of the place.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string> right, params Var<string>[] wrong) =>
        Ask(rounds, asks, say, es, word, [new CallMethod(board, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])], board.Object,
            (show, ask) => Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>The same however the answers are dealt.</summary>
    /// <param name="deal">Sets the variables, if no field of the question does, and deals the answers.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, params MachineAction[] deal) =>
        Ask(rounds, asks, say, es, word, deal, board.Object, (show, ask) => Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>The same where the wrong answers are among a list.</summary>
    /// <param name="before">Finds out what is right.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string> right, Var<string[]> among, params MachineAction[] before) =>
        Ask(rounds, asks, say, es, word, [.. before, Call(board, b => b.DealAmong(skill, right, among))], board.Object,
            (show, ask) => Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>The same where the wrong answers are the words of the questions before and after.</summary>
    public static Exercise AskAmongAll(this ChoiceBoard board, DatasetScript script, WordPicture asks, string say, string es,
        Var<string> skill, Var<string> word)
    {
        var words = script._gameplayFSM.Declare<string[]>("Words", []);
        var (field, count) = (word.Name, board._cards.Length);
        return board.Ask(script, asks, say, es, skill, word, Call(script, s => s.TextsAround(field, count), words),
            Call(board, b => b.DealAll(skill, word, words)));
    }

    /// <summary>The parts of a word are to be tapped in their order.</summary>
    /// <param name="deal">Sets the variables, if no field of the question does.</param>
    public static Exercise AskInOrder(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string[]> parts, params MachineAction[] deal)
    {
        board._isMixed = true;
        board._way?._isCleared = true;
        var answers = new SeveralAnswers { _board = board, _whole = asks };
        if (asks is AskedQuestion { _wholeCard: not null }) board.WithoutChecks(); // there is one on the card
        var exercise = Ask(rounds, asks, say, es, word, [.. deal, Call(answers, a => a.Deal(parts))], board.Object,
            (show, ask) => Several(rounds.Play, answers, skill, show, ask));
        exercise.RecordType = ScoredQuestionType.OrderMatters;
        return exercise;
    }

    /// <summary>Everything is to be found that a script has written on the answers and marked: see <see cref="Writable"/>.</summary>
    public static Exercise AskForAll(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, params MachineAction[] deal)
    {
        var answers = new SeveralAnswers { _board = board };
        board._way?._isCleared = true;
        return Ask(rounds, asks, say, es, word, [.. deal, Call(answers, a => a.DealMarked())], board.Object,
            (show, ask) => Several(rounds.Play, answers, skill, show, ask));
    }

    /// <summary>The same where several answers are right.</summary>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string>[] right, Var<string>[] wrong)
    {
        var answers = new SeveralAnswers { _board = board };
        board._way?._isCleared = true;
        Var<string[]> all = rounds.Play.Declare<string[]>(say + " right", []), others = rounds.Play.Declare<string[]>(say + " wrong", []);
        return Ask(rounds, asks, say, es, word,
            [new Gather(all, right), new Gather(others, wrong), Call(answers, a => a.DealAll(skill, all, others))], board.Object,
            (show, ask) => Several(rounds.Play, answers, skill, show, ask));
    }

    /// <summary>The same where each answer has a place.</summary>
    /// <param name="deal">Deals them, and says what belongs where.</param>
    public static Exercise Ask(this PlacingBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, MachineAction deal) =>
        Ask(rounds, asks, say, es, word, [deal], board.Object, (show, ask) => Placing(rounds.Play, board, skill, show, ask));

    static Exercise Ask(Rounds rounds, WordPicture asks, string say, string es, Var<string> word, MachineAction[] deal,
        SceneObject answers, Func<MachineAction[], MachineAction[], Exercise> answered)
    {
        var clip = rounds.Play.Declare<AudioClip?>("WordClip");
        var exercise = answered([.. deal, Call(asks, a => a.Show(word))],
            [Call(asks, a => a.Clip, clip), .. Asks(rounds.Play, say, es, clip)]);
        var way = answers.Get<Way>();
        SceneObject?[] seen = [.. way?._places ?? [], asks.Object, answers, way?._carried];
        (exercise.Name, exercise.Things) = (say, [.. seen.OfType<SceneObject>().Where(thing => thing.Parent == null)]);
        return exercise;
    }

    /// <summary>
    /// The same as a test: what is chosen turns blue and goes to its place, if it has one, until the child chooses something else or taps
    /// the check in the bar.
    /// </summary>
    /// <param name="fills">A sentence in whose gap it can be read.</param>
    public static Exercise AsTest(this Exercise exercise, Rounds rounds, GappedSentence? fills = null)
    {
        var board = exercise.Answers!.Get<ChoiceBoard>()!;
        var picked = rounds.Play.Thing("Picked");
        (exercise.IsTest, exercise.IsSubmitted, exercise.IsAnswer) = (true, true, rounds.Play.Bool("IsChosen", true));
        var word = rounds.Play.Text("Chosen");
        exercise.Look = [Call(board, b => b.Choose(picked)),
            .. fills == null ? [] : (MachineAction[])[Call(board, b => b.Chosen, word), Call(fills, f => f.Fill(word, "#D5E4FF"))]];
        exercise.Change =
        [
            new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = picked, EventToCall = "Changed", Wait = false,
                IsOptional = true },
        ];
        exercise.Take = [];
        return exercise;
    }

    /// <summary>What an answer counts for stands on it: its script has marked it with that.</summary>
    public static Exercise CountsAsMarked(this Exercise exercise, StateMachine play)
    {
        var skill = play.Text("MarkedSkill");
        exercise.Skills = [skill];
        exercise.Judge = [new GetCorrectAnswerId { GameObject = play.Thing("Picked"), CorrectAnswerId = skill }, .. exercise.Judge];
        return exercise;
    }

    /// <summary>The things stand in the picture for good, such as the cars of a train: only what is on them changes.</summary>
    public static ChoiceBoard Standing(this ChoiceBoard board)
    {
        board._stands = true;
        return board;
    }

    /// <summary>All answers are said after the question, one after the other, until the child chooses one: it need not read them.</summary>
    public static ChoiceBoard Spoken(this ChoiceBoard board)
    {
        board._saysAll = true;
        return board;
    }

    /// <summary>The green frame alone shows that an answer is right.</summary>
    public static void WithoutChecks(this ChoiceBoard board)
    {
        foreach (var card in board._cards) card._right.FindBelow("Mark")!.Destroy();
    }

    /// <summary>The right answer goes to its place, or is dragged there.</summary>
    /// <param name="triesAll">Wrong answers do so, too, and return.</param>
    public static ChoiceBoard GoTo(this ChoiceBoard board, SceneObject place, float seconds = 0.6f, bool triesAll = false)
    {
        board.GoTo([place], seconds)._way!._triesAll = triesAll;
        return board;
    }

    /// <summary>The same with a place for each question: what was right stays to be seen there.</summary>
    public static ChoiceBoard GoTo(this ChoiceBoard board, SceneObject[] places, float seconds = 0.6f)
    {
        var isDragged = board._way == null;
        var way = board.Way(seconds);
        way._places = places;
        if (!isDragged) return board; // something else is
        way._zones = [.. places.Select(place => place.Get<DropZone>()!)];
        foreach (var card in board._cards) card.Object.Add(Loose());
        return board;
    }

    /// <summary>Something comes to the answer that is chosen, or is dragged there, and goes back if that is wrong.</summary>
    /// <param name="to">Where it comes to lie on an answer; left out, in its middle.</param>
    /// <param name="above">How far above that place, in pixels of the screen.</param>
    public static ChoiceBoard Bring(this ChoiceBoard board, Layer thing, Func<SceneObject>? to = null, float seconds = 0.5f,
        float above = 0)
    {
        var carried = thing.Thing;
        if (carried.Get<Collider>() == null) carried.Add(new BoxCollider());
        carried.Add(Loose());
        var way = board.Way(seconds);
        (way._carried, way._above) = (carried, above / PixelsPerUnit);
        way._zones = [.. board._cards.Select(card =>
        {
            if (to?.Invoke() is not { } place)
            {
                card.Object.Add(new DropZone());
                return card.Object.Get<DropZone>()!;
            }
            card.Object.Add(place);
            return place.Get<DropZone>()!;
        })];
        return board;
    }

    /// <summary>Answers come by, one after another, and again until the right one is chosen.</summary>
    /// <param name="right">How far they go, in pixels of the screen.</param>
    public static ChoiceBoard Pass(this ChoiceBoard board, float right, float down, float seconds)
    {
        foreach (var (i, card) in board._cards.Index())
            card.Object.Add(new Passing { _card = card, _way = new(Units(right, -down), 0), _seconds = seconds,
                _waits = (float)i / board._cards.Length });
        return board;
    }

    /// <summary>Answers come out from behind something, one after another, and hide again: a wall, the ground, water.</summary>
    /// <param name="right">How far away they hide, in pixels of the screen.</param>
    /// <param name="seconds">So long each can be chosen.</param>
    public static ChoiceBoard Peek(this ChoiceBoard board, float right, float down, float seconds = 3)
    {
        foreach (var (i, card) in board._cards.Index())
            card.Object.Add(new Peeking { _card = card, _way = new(Units(right, -down), 0), _seconds = seconds,
                _waits = (float)i / board._cards.Length });
        return board;
    }

    /// <summary>Each answer is dragged to a place of its own.</summary>
    public static PlacingBoard PutInto(this ChoiceBoard answers, params SceneObject[] places) => answers.PutInto(1, places);

    /// <summary>The same where a place holds several. It may show what belongs there.</summary>
    public static PlacingBoard PutInto(this ChoiceBoard answers, int each, params SceneObject[] places)
    {
        foreach (var card in answers._cards) card.ToBeDragged();
        foreach (var place in places)
        {
            place.GetOrAdd<DropZone>();
            place.Add(new CorrectAnswer());
            var width = place.Get<BoxCollider>()!.Size.X / each;
            place.Add(new TilePlace { _heading = place.Get<WordPicture>(),
                _spots = [.. Enumerable.Range(0, each).Select(i => new Vector2((i - (each - 1) / 2f) * width, 0))] });
        }
        var board = new PlacingBoard { _tiles = [.. answers._cards.Select(card => card.Object.Get<DragTile>()!)],
            _places = [.. places.Select(place => place.Get<TilePlace>()!)] };
        Group("Board", [.. places, answers.Object]).Add(board);
        answers.Destroy();
        return board;
    }

    /// <summary>What was to be tapped is dragged, and stays where it is dropped.</summary>
    internal static DragTile ToBeDragged(this ChoiceCard card)
    {
        var (tile, dragging) = (card.Object, Loose());
        tile.Add(new CorrectAnswer());
        tile.Add(dragging);
        dragging.dropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED;
        var dragged = new DragTile { _word = card._word, _picture = card._picture, _right = card._right, _wrong = card._wrong,
            _rightSound = card._rightSound, _wrongSound = card._wrongSound, _game = card._game };
        tile.Add(dragged);
        card.Destroy();
        tile.Get<PressButton>()!.Destroy(); // keys drag it, too
        return dragged;
    }

    static Way Way(this ChoiceBoard board, float seconds)
    {
        if (board._way == null) board.Object.Add(board._way = new() { _seconds = seconds });
        return board._way;
    }

    /// <summary>Goes back wherever it is dropped, unless it is taken from there.</summary>
    static Dragable Loose()
    {
        var dragging = Dragging();
        dragging.dropZoneBehavior = DropZoneBehavior.RETURN_TO_START_POSITION;
        return dragging;
    }

    /// <summary>Places a board on the screen.</summary>
    public static ChoiceBoard At(this ChoiceBoard board, float x, float y, float scale = 1)
    {
        board.Object.At(x, y).Scaled(scale);
        return board;
    }
}
