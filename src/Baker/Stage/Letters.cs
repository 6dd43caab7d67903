using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>Makes boards on which words are spelled, letter by letter.</summary>
public static class Letters
{
    /// <summary>A word whose letters wait below it.</summary>
    /// <param name="letters">Made by <see cref="On"/>.</param>
    /// <param name="places">Made by <see cref="Line"/> or <see cref="Gap"/>.</param>
    /// <param name="paper">Shows how it went.</param>
    /// <param name="word">The middle of the word on the screen.</param>
    /// <param name="waiting">That of the letters.</param>
    public static LetterBoard Board(IEnumerable<SceneObject> letters, IEnumerable<SceneObject> places, Verdict paper,
        (float X, float Y) word, (float X, float Y) waiting, float placeStep, float letterStep)
    {
        SceneObject[] tiles = [.. letters], gaps = [.. places];
        foreach (var gap in gaps) gap.At(word.X, word.Y);
        foreach (var tile in tiles) tile.At(waiting.X, waiting.Y);
        var board = new LetterBoard
        {
            _letters = [.. tiles.Select(tile => tile.Get<LetterTile>()!)], _places = [.. gaps.Select(gap => gap.Get<LetterPlace>()!)],
            _paper = paper, _wordPlace = Stage.OnScreen(word.X, word.Y), _lettersPlace = Stage.OnScreen(waiting.X, waiting.Y),
            _placeStep = placeStep / Stage.PixelsPerUnit, _letterStep = letterStep / Stage.PixelsPerUnit,
        };
        var thing = Stage.Group("Letters", paper.Object, Stage.Group("Places", gaps), Stage.Group("Tiles", tiles));
        thing.Add(Choices(tiles, gaps));
        thing.Add(board);
        return board;
    }

    /// <summary>The board on which letters are dragged or tapped to places. Each letter has the place of its number.</summary>
    public static DragMultipleChoice Choices(SceneObject[] letters, SceneObject[] places) => new()
    {
        _draggables = [.. letters.Select(letter => letter.Get<Dragable>()!)],
        _locations = [.. places.Select(place => place.Get<DropZone>()!)],
        _locationSprites = [.. places.Select(place => place.FindBelow("Above")!)], _shuffleChoices = false,
        _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag, _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag,
    };

    /// <summary>A letter on a thing of the art.</summary>
    /// <param name="number">Neighbours have different colours, where the thing has several.</param>
    /// <param name="right">What the thing does once its word is right; left out, it hops.</param>
    /// <param name="isAround">If true, the letter, and not the middle of the thing, is placed exactly.</param>
    public static SceneObject On(string thing, float height, int number = 0, Motion? right = null, bool isAround = false,
        [CallerFilePath] string recipe = "")
    {
        var moving = Boards.Thing(Boards.InColor(thing, number), height, new(Stage.MiddleX, Layouts.Ground), hasShadow: false, recipe);
        if (Boards.Looks(thing, Path.GetDirectoryName(recipe)!) is [_, _, ..] looks)
            moving.Look.Get<Sprite>()!.Picture = looks[number % looks.Length];
        var place = ArtPlace.Of(thing)!;
        var (width, high) = (place.Width * moving.Scale, place.Height * moving.Scale);
        var (middle, radius) = (place.MiddleIn(moving.Size, moving.Scale), width == high ? high / 2 : Math.Min(16, high / 3));
        SceneObject[] paper = place.NeedsPaper ? [Paper.Panel(width, high, radius)] : [];
        var size = Math.Min(high * Boards.WordPart, Boards.MostWord);
        var letter = Texts.Fitting(size, width - 6);
        var wrong = Paper.Outcomes(width, high, radius, 5, 36, size * Paper.Capitals)[1];
        var sign = Stage.Group("Sign", [.. paper, wrong, letter]).Beside(middle.X, middle.Y);
        moving.Body.Add(sign);
        var origin = isAround ? middle : default;
        return Letter(Stage.Group("Face", moving.Stand.Beside(-origin.X, moving.Size.Y / 2 - origin.Y)), moving.Size, letter, wrong,
            Boards.Game(moving with { Sign = sign }, right ?? Motions.Hop, Motions.Shake, null), origin);
    }

    /// <summary>A letter on a tile of its own.</summary>
    public static SceneObject OnTile(float width, float height)
    {
        var letter = Texts.Fitting(height * 0.58f, width - 12);
        var wrong = Paper.Outcomes(width, height, 18, 5, 36)[1];
        var body = Paper.Raised("Body", new(width, height, 18, Colors.Sun, Lip: 5), wrong, letter);
        var stand = Stage.Group("Thing", body.Beside(0, -height / 2));
        var moving = new Moving(stand, body, body, null, null, "Tile", new(Stage.MiddleX, Layouts.Ground), new(width, height), 1);
        return Letter(Stage.Group("Face", stand.Beside(0, height / 2)), moving.Size, letter, wrong,
            Boards.Game(moving, Motions.Hop, Motions.Shake, null));
    }

    static SceneObject Letter(SceneObject face, Vector2 size, SceneObject letter, SceneObject wrong, Animator game,
        Vector2 origin = default)
    {
        letter.Add(new SmartText { _perWordClickable = false, _autoResizeCollider = false });
        return new("Letter")
        {
            face, game,
            new BoxCollider(size.X / Stage.PixelsPerUnit,
                size.Y / Stage.PixelsPerUnit) { Offset = new Vector2(-origin.X, origin.Y) / Stage.PixelsPerUnit },
            new Clickable(), new HeldLook(), Dragging.Free(), new LetterTile { _letter = letter.Get<SmartText>()!, _wrong = wrong,
                _game = game },
        };
    }

    /// <summary>A line on which a letter of that size stands.</summary>
    public static SceneObject Line(float width, float height)
    {
        const float Thick = 12;
        var line = new Shape(width, Thick, Thick / 2, Colors.White);
        var edge = new Shape(width + 4, Thick + 4, Thick / 2 + 2, Colors.BlueColor)
        {
            Ring = 6, RingColor = Colors.BlueColor.WithAlpha(0.25f),
        };
        var above = Art.Shaped("Above", edge, Color.Clear);
        var gap = Stage.Group("Line", Art.Shaped("Line", line, "#8FA1C4"), above).Beside(0, height / 2 + 8);
        return LetterPlace(width, height, gap, Stage.Group("Paper"));
    }

    /// <summary>The place of a letter that is missing on a thing of the art.</summary>
    /// <param name="empty">What is seen there until then: "egg#place" for the dotted shape of an egg, or another thing.</param>
    /// <param name="given">The thing on which one stands that isn't missing.</param>
    public static SceneObject PlaceOn(string empty, float height, string given, float givenHeight,
        [CallerFilePath] string recipe = "")
    {
        SceneObject gap = Art.Picture(empty, height, recipe), above = Art.Picture(empty.Split('#')[0] + "#held", height, recipe)
            .Named("Above"),
            look = Art.Of(given, givenHeight, recipe);
        above.Get<Sprite>()!.Color = Color.Clear;
        var (place, scale) = (ArtPlace.Of(given)!, givenHeight / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y);
        return LetterPlace(gap.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit, height, Stage.Group("Empty", gap, above),
            Stage.Group("Paper", look), place.MiddleIn(look.Get<Sprite>()!.Size * Stage.PixelsPerUnit, scale),
            Math.Min(place.Height * scale * Boards.WordPart, Boards.MostWord));
    }

    /// <summary>A dotted gap for a letter of that size.</summary>
    /// <param name="isClear">It lets the colour of what it is on shine through.</param>
    public static SceneObject Gap(float width, float height, bool isClear = false) => LetterPlace(width, height, Stage.Group("Empty",
        isClear ? new("Gap") { Dragging.Dotted(width, height, Colors.White.WithAlpha(0.25f), Colors.White.WithAlpha(0.7f)) }
        : Dragging.EmptyGap(width, height),
        Dragging.Above(width, height)), Stage.Group("Paper"));

    /// <param name="gap">Seen where a letter is missing, with a part "Above".</param>
    /// <param name="paper">Seen below one that is given.</param>
    /// <param name="middle">Of that letter.</param>
    /// <param name="size">Of that letter, too.</param>
    static SceneObject LetterPlace(float width, float height, SceneObject gap, SceneObject paper, Vector2 middle = default, float size = 62)
    {
        var letter = Texts.Fitting(Math.Min(height * 0.62f, size), width);
        paper.Add(letter.Reads().Beside(middle.X, middle.Y));
        gap.Add(new MissingLetter { Text = "blank" });
        return new("Gap")
        {
            gap, paper, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new DropZone(),
            new LetterPlace { _gap = gap, _paper = paper, _letter = letter.Get<Label>()! },
        };
    }

    /// <summary>Asks for a word to be spelled. It is judged as soon as none of its letters is missing.</summary>
    /// <param name="says">Knows the word, and says it once it is complete.</param>
    /// <param name="deal">Deals the letters.</param>
    public static Exercise Spelling(StateMachine play, LetterBoard board, WordPicture says, Var<string> skill, MachineAction[] deal,
        MachineAction[] ask)
    {
        board._said = says;
        says.IsTold();
        Var<bool> isDealt = play.Bool("IsDealt"), isFull = play.Bool("IsFull"), isRight = play.Bool("IsRight");
        Var<string> given = play.Text("GivenWord"), right = play.Text("RightWord");
        Var<string[]> offered = play.Declare<string[]>("OfferedLetters", []), others = play.Declare<string[]>("OtherLetters", []);
        return new(skill)
        {
            Show = [.. deal, Call(board, b => b.IsDealt, isDealt)], IsAskable = isDealt, Ask = ask, IsAnswer = isFull,
            Answer = [new MultiChoiceDrag { ParentObject = board.Object, TakesFull = true }], Look = [Call(board, b => b.IsFull, isFull)],
            Judge =
            [
                Call(board, b => b.IsRight, isRight), Call(board, b => b.Given, given), Call(board, b => b.Right, right),
                Call(board, b => b.Offered, offered), .. Exercises.Record(given, offered, right),
                Call(board, b => b.Others, others), new AnswerDistractorOverrideAsArray { DistractorNamesArray = others },
            ],
            Wrong = [Call(board, b => b.ShowWrong())],
            Return = [new MultiChoiceReset { ParentObject = board.Object, IncorrectsOnly = true }],
            Tell = [Call(board, b => b.ShowRight())],
        };
    }

    /// <summary>
    /// Further letters with which the child can write neither another spelling of the word, nor a word that nobody may read. One of them is
    /// a vowel, unless that could also be right.
    /// </summary>
    /// <param name="line">The word with '_' for each letter that is missing; left out, all are.</param>
    internal static string Others(string word, int count, bool withVowel, string? line = null)
    {
        line ??= new('_', word.Length);
        var missing = string.Concat(word.Where((_, i) => line[i] == '_'));
        var vowels = withVowel ? "aeiou".Except(word.RemoveDiacritics()).InChanceOrder(word).Select(vowel => $"{vowel}") : [];
        char[] consonants = [.. "dflmnprt".Except(word).InChanceOrder(word)];
        return vowels.Append("").Select(vowel => Complete(vowel, 0)).FirstOrDefault(found => found != null)
            ?? throw new RecipeException($"No {count} letters can be added to those of '{word}': with each choice one can write a word of "
                + "`src/App/Text/UnfitWords`. Ask another word.");

        string? Complete(string added, int next) => UnfitWords.CanBeWritten(line, missing, added) ? null : added.Length == count ? added
            : Enumerable.Range(next, consonants.Length - next).Select(i => Complete(added + consonants[i], i + 1))
                .FirstOrDefault(found => found != null);
    }
}
