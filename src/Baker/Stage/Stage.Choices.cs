namespace NV.Baker;

// Questions that are answered by tapping something. What is shown comes from a dataset.
public static partial class Stage
{
    /// <summary>
    /// All that an activity needs whose questions are words, and whose answers are pictures to be tapped. The script's machine gets
    /// its states; the words are its variables.
    /// </summary>
    /// <param name="question">As it is read, with '…' for the word.</param>
    /// <param name="say">What is said before the word, in both languages.</param>
    public static IEnumerable<SceneObject> TapThePicture(Rounds rounds, string question, string say, string es,
        Var<string> skill, Var<string> word, Var<string> right, params Var<string>[] wrong) =>
        Tap(rounds, AsksFor(question), Choices(wrong.Length + 1), say, es, skill, word, right, wrong);

    /// <summary>The same where the wrong answers are the words of the questions before and after.</summary>
    public static IEnumerable<SceneObject> TapAmongAll(DatasetScript script, WordPicture asks, ChoiceBoard board, string say, string es,
        Var<string>[] skills, Var<string> word, bool isTest = false)
    {
        var words = script._gameplayFSM.Declare<string[]>("Words", []);
        var (name, count) = (word.Name, board._cards.Length);
        return Tap(script, asks, board, say, es, skills, word,
            [Call(script, s => s.TextsAround(name, count), words), Call(board, b => b.DealAll(skills[0], word, words))], isTest);
    }

    /// <summary>The same where one part of a word is taken away, so that another word remains.</summary>
    /// <param name="voice">The machine that says the parts when a question comes.</param>
    /// <param name="rest">The variable with the word that remains.</param>
    /// <param name="taken">That with the index of the part that has to go, in both machines.</param>
    /// <param name="parts">Those with the parts, in the machine that says them.</param>
    public static IEnumerable<SceneObject> TakeAway(DatasetScript script, StateMachine voice, string question, string say, string es,
        string skill, string rest, string taken, string[] parts)
    {
        var asks = AsksFor(question, withLetters: false);
        return TakeAway(script, voice, LiveMascot(), asks, Parts(parts.Length, asks), say, es, skill, rest, taken, parts);
    }

    /// <summary>The same for parts on things of any look.</summary>
    /// <param name="board">Its parts are so far apart as its "step" says.</param>
    public static IEnumerable<SceneObject> TakeAway(DatasetScript script, StateMachine voice, Mascot mascot, WordPicture asks, PartsBoard board,
        string say, string es, string skill, string rest, string taken, string[] parts)
    {
        var play = script._gameplayFSM;
        board._rest = asks;
        var isSaid = voice.Bool("IsSaid");
        play.Int(taken);
        voice.Int("curQuestion");
        voice.States =
        [
            new("Wait") { On("Say", "Show") },
            new("Show") { new CallMethod(board, nameof(PartsBoard.LayOut),
                [play.Text(skill), voice.Int(taken), .. parts.Select(part => voice.Text(part))]), Then("Say") },
            new("Say") { Call(board, b => b.SayParts()), Then("Said") },
            new("Said") { new Set(isSaid, true), Then("Wait") },
        ];
        MachineAction[] deal = [new Set(isSaid, false), new WaitForChange(isSaid), new Send("Say", voice)];
        return [new(voice.Name) { voice }, .. Tap(script, asks, board, say, es, [play.Text(skill)], play.Text(rest), deal, mascot: mascot)];
    }

    /// <summary>The same for answers of any look: cards, balls, or <see cref="Signs"/> on any thing.</summary>
    public static IEnumerable<SceneObject> Tap(Rounds rounds, WordPicture asks, ChoiceBoard board, string say, string es,
        Var<string> skill, Var<string> word, Var<string> right, params Var<string>[] wrong) =>
        Tap(rounds, asks, board, say, es, [skill], word, [new CallMethod(board, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])]);

    /// <summary>The same however the answers are dealt.</summary>
    /// <param name="asks">Asks for the word.</param>
    /// <param name="skills">What an answer counts for, the most precise one first.</param>
    /// <param name="deal">Sets the word, if no field of the question does, and deals the answers.</param>
    /// <param name="mascot">Whoever asks in the mascot's place.</param>
    /// <param name="tell">What else shows the right answer in the end.</param>
    public static IEnumerable<SceneObject> Tap(Rounds rounds, WordPicture asks, ChoiceBoard board, string say, string es,
        Var<string>[] skills, Var<string> word, MachineAction[] deal, bool isTest = false, Mascot? mascot = null,
        MachineAction[]? tell = null, params State[] introduction)
    {
        mascot ??= LiveMascot();
        var play = rounds.Play;
        var clip = play.Declare<AudioClip?>("WordClip");
        var choice = Choice(play, board, skills, show: [.. deal, Call(asks, a => a.Show(word))],
            ask: [Call(asks, a => a.Clip, clip), .. Asks(play, say, es, clip)]);
        choice.Tell = [.. choice.Tell, .. tell ?? []];
        play.States = Questions(rounds, mascot, [choice], isTest, introduction);
        return [mascot.Object, asks.Object, board.Object];
    }

    /// <summary>Asks for a word: from the second time on by that word alone.</summary>
    public static MachineAction[] Asks(StateMachine play, string say, string es, params Var<AudioClip?>[] words) =>
        Once(play, say, new() { English = Say(say), Spanish = Di(es), Words = words, WaitForCompletion = false });

    /// <summary>The mascot's question, with '…' for a word of the dataset: its picture and its letters, or one of them.</summary>
    public static QuestionBubble AsksFor(string question, bool withPicture = true, bool withLetters = true)
    {
        const float edge = 36, size = 33, picture = 56, gap = 12;
        var parts = question.Split('…');
        SceneObject start = Line(parts[0].TrimEnd(), size), rest = Line(parts[1], size), word = Line("", 40),
            bubble = Shaped("Bubble", new(400, 92, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Shaped("Tile", new(160, 68, 16, "#FFE9AE")), shown = new("Picture") { new Sprite { Size = Units(picture, picture) } };
        word.Get<Label>()!.IsOn = withLetters;
        float tileLeft = edge + WidthOf(start) + 16, wordLeft = withPicture ? 2 * gap + picture : 2 * gap;
        var asked = new QuestionBubble
        {
            _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _picture = withPicture ? shown.Get<Sprite>() : null,
            _word = word.Get<Label>()!, _isOnlyHeard = !withLetters, _rest = rest,
            _tileLeft = tileLeft / PixelsPerUnit,
            _tileMargin = (wordLeft + (!withLetters ? 0 : withPicture ? gap : 2 * gap)) / PixelsPerUnit,
            _bubbleMargin = (WidthOf(rest) + edge) / PixelsPerUnit,
        };
        _ = new SceneObject("Question")
        {
            asked, bubble, start.Beside(edge, 0), tile, shown.Beside(tileLeft + gap + picture / 2, 0), word.Beside(tileLeft + wordLeft, 0),
            rest,
        }.Reads().At(336, 94);
        return asked;

        static SceneObject Line(string text, float size) => Text(text, size, alignment: TextAlignment.Left);
        static float WidthOf(SceneObject line) => line.Get<Label>()!.PreferredSize.X * PixelsPerUnit;
    }

    /// <summary>The mascot's question for a word of the dataset that is heard, and seen as a large picture if so wanted.</summary>
    /// <param name="inParts">It is said slowly, part by part.</param>
    public static WordPicture AsksToHear(string question, bool withPicture = false, bool inParts = false)
    {
        SceneObject word = new("Word") { new Label("") }, picture = new("Picture") { new Sprite { Size = Units(148, 148) } };
        word.IsActive = false;
        var asked = new WordPicture { _word = word.Get<Label>()!, _isOnlyHeard = true, _isSlow = inParts,
            _picture = withPicture ? picture.Get<Sprite>() : null };
        var asks = Group("Question", word, Says(question));
        asks.Add(asked);
        if (withPicture) asks.Add(Card(216, 188, 36, picture).At(640, 268));
        return asked;
    }

    /// <summary>
    /// The mascot's question for a word that is heard and seen as a picture; its letters, which lack something, stand beside.
    /// </summary>
    public static WordPicture AsksToComplete(string question, SmartText letters)
    {
        SceneObject word = new("Word") { new Label("") }, picture = new("Picture") { new Sprite { Size = Units(100, 100) } };
        word.IsActive = false;
        var asked = new WordPicture { _word = word.Get<Label>()!, _isOnlyHeard = true, _picture = picture.Get<Sprite>() };
        Group("Question", word, Says(question),
            Card(412, 124, 32, picture.Beside(-134, 0), letters.Object.Beside(62, 0)).At(640, 226)).Add(asked);
        return asked;
    }

    /// <summary>A text of the dataset on a paper of its own.</summary>
    public static WordPicture Shown(float width, float height, float size)
    {
        var text = FittingText(size, width - 60, height - 40);
        var shown = new WordPicture { _word = text.Get<Label>()! };
        Card(width, height, 36, text).Reads().At(640, 370).Add(shown);
        return shown;
    }

    /// <summary>Cards for as many answers, side by side.</summary>
    public static ChoiceBoard Choices(int count = 3) =>
        Board(Row("Choices", 368, 308, [.. Enumerable.Range(0, count).Select(_ => ChoiceCard())]));

    /// <summary>Cards for as many words to be read, in two columns.</summary>
    public static ChoiceBoard Words(int count = 4)
    {
        const float width = 408, height = 152, between = 28;
        var cards = Enumerable.Range(0, count)
            .Select(i => WordCard(width, height).Beside((i % 2 - 0.5f) * (width + between), (i / 2 - (count / 2 - 1) / 2f)
            * (height + between)));
        return Board(Group("Choices", cards).At(640, 374));
    }

    /// <summary>Balls with letters on them, side by side.</summary>
    public static ChoiceBoard Balls(int count)
    {
        const float size = 168;
        Picture[] looks = ["art/ball", "ball-grape", "ball-leaf", "ball-sun"];
        var balls = Enumerable.Range(0, count).Select(_ =>
        {
            SceneObject body = Art("ball", size * 1.06f).Named("Body"), letters = FittingText(54, size * 0.84f);
            return Answering(Answer("Ball", new(size, size, size / 2, CardPaint), 8, 64, body, letters),
                new() { _word = letters.Get<Label>()!, _body = body.Get<Sprite>(), _bodies = looks, _jump = 0.35f });
        }).ToArray();
        return Board(Row("Choices", 474, size + 20, balls));
    }

    /// <summary>
    /// Three cards at most that tell something when they are tapped, each with a heading: words with their pictures, or lists of words.
    /// </summary>
    public static ListeningBoard ToBeHeard(bool withPictures)
    {
        var headings = new List<Label>();
        var cards = Enumerable.Range(0, 3).Select(_ =>
        {
            SceneObject heading = Text("", 72, LeafText).Beside(0, -108), words = withPictures ? FittingText(45, 248).Beside(0, 118)
                : FittingText(45, 240, 210).Beside(0, 44), picture = new("Picture") { new Sprite { Size = Units(132, 132) } };
            headings.Add(heading.Get<Label>()!);
            SceneObject[] on = withPictures ? [heading, picture.Beside(0, 12), words] : [heading, words];
            return Answering(Answer("Card", new(276, 328, 36, CardPaint, Lip: 7, Shadow.Card), 8, 80, on),
                new() { _word = words.Get<Label>()!, _picture = withPictures ? picture.Get<Sprite>() : null });
        }).ToArray();
        var board = new ListeningBoard { _cards = [.. cards.Select(card => card.Get<ChoiceCard>()!)], _headings = [.. headings],
            _step = 308 / PixelsPerUnit };
        Group("Cards", cards).At(640, 368).Add(board);
        return board;
    }

    /// <summary>A word in parts on a paper, each to be tapped.</summary>
    /// <param name="rest">What they are without the right one.</param>
    static PartsBoard Parts(int count, WordPicture rest)
    {
        float size = count > 3 ? 156 : 196, step = size + 18;
        var tiles = Enumerable.Range(0, count).Select(_ =>
        {
            var letters = FittingText(76, size - 24);
            return Answering(Answer("Part", new(size, 176, 28, Sun), 8, 64, letters), new() { _word = letters.Get<Label>()! });
        }).ToArray();
        var board = new PartsBoard { _cards = [.. tiles.Select(tile => tile.Get<ChoiceCard>()!)], _rest = rest,
            _step = step / PixelsPerUnit };
        Group("Choices", [Card(count * step + 70, 264), .. tiles]).At(640, 372).Add(board);
        return board;
    }

    /// <summary>A sign with a word to be read, and what it belongs to, which is behind it and can be tapped as well.</summary>
    /// <param name="game">Plays along when the answer is judged.</param>
    static SceneObject Sign(float width, float height, float size, SceneObject thing, Animator game)
    {
        var word = FittingText(size, width - 44);
        return Sign(width, height, thing, game, new() { _word = word.Get<Label>()! }, word);
    }

    /// <summary>The same with a picture, whose word is revealed below it.</summary>
    static SceneObject PictureSign(float width, float height, SceneObject thing, Animator game)
    {
        const float Below = 62;
        SceneObject word = FittingText(42, width - 16).Beside(0, (height - Below) / 2 - 4),
            picture = new SceneObject("Picture") { new Sprite { Size = Units(height - Below - 16, height - Below - 16) } }.Beside(0,
            8 - Below / 2);
        return Sign(width, height, thing, game, new() { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()!,
            _secret = word.Get<Label>() }, picture, word);
    }

    static SceneObject Sign(float width, float height, SceneObject thing, Animator game, ChoiceCard card, params SceneObject[] on)
    {
        card._game = game;
        var sign = Answering(Answer("Sign", new(width, height, 28, CardPaint, Lip: 7, Shadow.Card), 8, 64, on), card);
        sign.Add(game);
        sign.Add(thing);
        thing.Index = 0;
        return sign;
    }

    /// <summary>Lets scripts write on the answers, and mark them; <see cref="ChoiceBoard.DealMarked"/> brings them in then.</summary>
    public static SceneObject[] Writable(this ChoiceBoard board)
    {
        foreach (var card in board._cards)
        {
            card._word.Object.Add(new SmartText());
            card.Object.Add(new CorrectAnswer());
        }
        return [.. board._cards.Select(card => card.Object)];
    }

    /// <summary>Makes a board of answers that already have their places.</summary>
    public static ChoiceBoard Board(SceneObject cards) => Board<ChoiceBoard>(cards);

    static T Board<T>(SceneObject cards) where T : ChoiceBoard, new()
    {
        var board = new T { _cards = [.. cards.GetAllBelow<ChoiceCard>()] };
        cards.Add(board);
        return board;
    }

    /// <summary>A picture card whose picture is yet to come, and whose word is there from the start, though not to be read.</summary>
    static SceneObject ChoiceCard()
    {
        var card = PictureCard("Picture");
        var word = card.Child("Face/Right/Word")!;
        word.MoveTo(card.Child("Face"));
        var picture = card.Child("Face/Picture")!.Get<Sprite>()!;
        picture.Picture = null;
        return Answering(card, new() { _picture = picture, _word = word.Get<Label>()!, _secret = word.Get<Label>() });
    }

    /// <summary>A card with a word to be read; its picture appears on the corner in the end.</summary>
    static SceneObject WordCard(float width, float height)
    {
        SceneObject word = FittingText(52, width - 64),
            picture = new SceneObject("Picture") { new Sprite { Size = Units(84, 84), Order = 1 } }.Beside(24 - width / 2, 16 - height / 2);
        return Answering(Answer("Word", new(width, height, 32, CardPaint, Lip: 7, Shadow.Card), 8, 80, word, picture),
            new() { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()!, _secret = picture.Get<Sprite>() });
    }

    /// <param name="face">Holds the parts that show how it went.</param>
    static SceneObject Answering(SceneObject answer, ChoiceCard card, SceneObject? face = null)
    {
        face ??= answer.Child("Face")!;
        (card._right, card._wrong, card._chosen) = (face.Child("Right")!, face.Child("Wrong")!, face.Child("Chosen")!);
        (card._rightSound, card._wrongSound) = ("right", "wrong");
        answer.Add(card);
        return answer;
    }
}
