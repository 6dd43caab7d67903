using NV.Scripts.Video;

namespace NV.Baker;

// Questions that are answered by tapping something. What is shown comes from a dataset.
public static partial class Boards
{
    /// <summary>Cards for this many answers, side by side.</summary>
    public static ChoiceBoard Choices(int count = 3) =>
        Board(Stage.Row("Choices", 368, 308, [.. Enumerable.Range(0, count).Select(_ => ChoiceCard())]));

    /// <summary>Cards for this many words to be read, in two columns.</summary>
    public static ChoiceBoard Words(int count = 4)
    {
        const float width = 408, height = 152, between = 28;
        var cards = Enumerable.Range(0, count)
            .Select(i => WordCard(width, height).Beside((i % 2 - 0.5f) * (width + between), (i / 2 - (count / 2 - 1) / 2f)
            * (height + between)));
        return Board(Stage.Group("Choices", cards).At(640, 374));
    }

    /// <summary>Balls with letters on them, side by side.</summary>
    public static ChoiceBoard Balls(int count)
    {
        const float size = 168;
        Picture[] looks = ["art/ball", "ball-grape", "ball-leaf", "ball-sun"];
        var balls = Enumerable.Range(0, count).Select(_ =>
        {
            SceneObject body = Art.Of("ball", size * 1.06f).Named("Body"), letters = Texts.Fitting(54, size * 0.84f);
            return Answering(Paper.Answer("Ball", new(size, size, size / 2, Colors.CardPaint), 8, 64, body, letters),
                new() { _word = letters.Get<Label>()!, _body = body.Get<Sprite>(), _bodies = looks, _jump = 0.35f });
        }).ToArray();
        return Board(Stage.Row("Choices", 474, size + 20, balls));
    }

    /// <summary>
    /// Three cards at most that tell something when they are tapped, each with a heading: words with their pictures, or lists of words.
    /// </summary>
    public static ListeningBoard ToBeHeard(bool withPictures)
    {
        var headings = new List<Label>();
        var cards = Enumerable.Range(0, 3).Select(_ =>
        {
            SceneObject heading = Texts.Of("", 72, Colors.LeafText).Beside(0, -108),
                words = withPictures ? Texts.Fitting(45, 248).Beside(0, 118)
                : Texts.Fitting(45, 240, 210).Beside(0, 44), picture = new("Picture") { new Sprite { Size = Stage.Units(132, 132) } };
            headings.Add(heading.Get<Label>()!);
            SceneObject[] on = withPictures ? [heading, picture.Beside(0, 12), words] : [heading, words];
            return Answering(Paper.Answer("Card", new(276, 328, 36, Colors.CardPaint, Lip: 7, Shadow.Card), 8, 80, on),
                new() { _word = words.Get<Label>()!, _picture = withPictures ? picture.Get<Sprite>() : null });
        }).ToArray();
        var board = new ListeningBoard { _cards = [.. cards.Select(card => card.Get<ChoiceCard>()!)], _headings = [.. headings],
            _step = 308 / Stage.PixelsPerUnit };
        Stage.Group("Cards", cards).At(640, 368).Add(board);
        return board;
    }

    /// <summary>Cards in rows that say what is written on them: see <see cref="States.Presents"/>.</summary>
    /// <param name="places">The middle of each on the screen.</param>
    /// <param name="size">Of short words, left out where that is the usual one.</param>
    public static ListeningBoard WordCards(float width, float height, IEnumerable<(float X, float Y)> places, float size = 0)
    {
        var board = Board<ListeningBoard>(Stage.Group("Words",
            places.Select(place => Phrase(width, height, hasLines: height > 100, isShort: true)
            .At(place.X, place.Y))));
        board._saysAll = true;
        foreach (var card in board._cards)
        {
            card._word.BoxSize = Stage.Units(width - 24, height > 100 ? height : 0); // it gets no mark
            if (size > 0) card._word.MaxSize = size / Stage.PixelsPerFontSize;
        }
        return board;
    }

    /// <summary>A sign with a word to be read, and what it belongs to, which is behind it and can be tapped as well.</summary>
    /// <param name="game">Plays along when the answer is judged.</param>
    static SceneObject Sign(float width, float height, float size, SceneObject thing, Animator game)
    {
        var word = Texts.Fitting(size, width - 44);
        return Sign(width, height, thing, game, new() { _word = word.Get<Label>()! }, word);
    }

    /// <summary>A sign with a picture, whose word is revealed below it.</summary>
    static SceneObject PictureSign(float width, float height, SceneObject thing, Animator game)
    {
        const float Below = 62;
        SceneObject word = Texts.Fitting(42, width - 16).Beside(0, (height - Below) / 2 - 4),
            picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(height - Below - 16, height - Below - 16) } }.Beside(0,
            8 - Below / 2);
        return Sign(width, height, thing, game, new() { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()!,
            _secret = word.Get<Label>() }, picture, word);
    }

    static SceneObject Sign(float width, float height, SceneObject thing, Animator game, ChoiceCard card, params SceneObject[] on)
    {
        card._game = game;
        var sign = Answering(Paper.Answer("Sign", new(width, height, 28, Colors.CardPaint, Lip: 7, Shadow.Card), 8, 64, on), card);
        sign.Add(game);
        sign.AddBehind(thing);
        return sign;
    }

    /// <summary>Lets scripts write on the answers, and mark them; <see cref="ChoiceBoard.DealMarked"/> brings them in then.</summary>
    public static SceneObject[] Writable(this ChoiceBoard board)
    {
        foreach (var card in board._cards)
        {
            card._word.Object.Add(new SmartText());
            card.Object.GetOrAdd<CorrectAnswer>(); // a second one would never be told what is wrong
        }
        return [.. board._cards.Select(card => card.Object)];
    }

    internal static bool IsWritable(ChoiceBoard board) => Array.Exists(board._cards, card => card._word.Get<SmartText>() != null);

    /// <summary>Makes a board of answers that already have their places.</summary>
    public static ChoiceBoard Board(SceneObject cards) => Board<ChoiceBoard>(cards);

    internal static T Board<T>(SceneObject cards) where T : ChoiceBoard, new()
    {
        var board = new T { _cards = [.. cards.GetAllBelow<ChoiceCard>()] };
        cards.Add(board);
        return board;
    }

    /// <summary>A picture card whose picture is yet to come, and whose word is there from the start, though not to be read.</summary>
    static SceneObject ChoiceCard()
    {
        var card = Paper.PictureCard("Picture");
        var word = card.Child("Face/Right/Word")!;
        word.MoveTo(card.Child("Face"));
        var picture = card.Child("Face/Picture")!.Get<Sprite>()!;
        picture.Picture = null;
        return Answering(card, new() { _picture = picture, _word = word.Get<Label>()!, _secret = word.Get<Label>() });
    }

    /// <summary>A card with a word to be read; its picture appears on the corner in the end.</summary>
    static SceneObject WordCard(float width, float height)
    {
        SceneObject word = Texts.Fitting(52, width - 64),
            picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(84, 84), Order = 1 } }.Beside(24 - width / 2,
                16 - height / 2);
        return Answering(Paper.Answer("Word", new(width, height, 32, Colors.CardPaint, Lip: 7, Shadow.Card), 8, 80, word, picture),
            new() { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()!, _secret = picture.Get<Sprite>() });
    }

    /// <param name="face">Holds the parts that show how it went.</param>
    internal static SceneObject Answering(SceneObject answer, ChoiceCard card, SceneObject? face = null)
    {
        face ??= answer.Child("Face")!;
        (card._right, card._wrong, card._chosen) = (face.Child("Right")!, face.Child("Wrong")!, face.Child("Chosen")!);
        answer.Add(card);
        return answer;
    }

    /// <summary>Answers that show pictures show films instead, which play when they are said.</summary>
    public static ChoiceBoard Films(this ChoiceBoard board, float width)
    {
        board._cards = [.. board._cards.Select((card, i) =>
        {
            var (player, picture) = (new VideoPlayer(), card._picture!);
            picture.Size = Stage.Units(width, width * 9 / 16);
            picture.Object.Add(player);
            var film = new FilmCard
            {
                _player = player, _word = card._word, _picture = picture, _isSilent = true, _right = card._right, _wrong = card._wrong,
                _chosen = card._chosen, _thing = card._thing, _jump = card._jump, _game = card._game,
            };
            card.Object.Add(film);
            card.Object.Reads($"Film {i + 1}");
            card.Destroy();
            return film;
        })];
        return board.Spoken();
    }
}
