using NV.Activities.WhatsTheStory;

namespace NV.Baker.English;

/// <summary>Picture books with a glossary, and boards for their stories.</summary>
static class StoryMaps
{
    const float StoryText = 42, StoryPicture = 416, StoryWidth = Stage.WidestCard, StoryY = 392;

    /// <summary>A card for pages that are laid out by their data.</summary>
    public static (SceneObject Card, Sprite Picture, SmartText Left, SmartText Right) BookCard()
    {
        SmartText left = Page("Left"), right = Page("Right");
        var picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(StoryPicture, StoryPicture * 0.95f) } };
        var card = Stage.Group("Book", Paper.Card(StoryWidth, 432, 36),
            picture.CutOut(StoryPicture, StoryPicture * 0.95f, 24, (StoryPicture - StoryWidth) / 2 + 20, 0), left.Object,
            right.Object).At(Stage.MiddleX, StoryY);
        return (card, picture.Get<Sprite>()!, left, right);

        static SmartText Page(string name)
        {
            var text = Texts.Passage("", StoryText, StoryWidth - StoryPicture - 84, isClickable: true);
            text.Object.Name = name;
            text.Object.Add(new CuePointHighlighter());
            return text;
        }
    }

    /// <summary>Where the parts of such a page are: the picture on the left, and the text beside it.</summary>
    internal static WhatsTheStoryPageData PageOf(string text, IEnumerable<BookWord> glossary) => new()
    {
        RightSideText = text, RightTextLocation = Flat(Stage.OnScreen(Stage.MiddleX + StoryPicture / 2 + 4, StoryY)),
        PictureLocation = new(((StoryPicture - StoryWidth) / 2 + 20) / Stage.PixelsPerUnit, 0),
        ClickableWord = [.. glossary.Where(word => text.WordOccurrenceCount(word.Word) > 0)
            .Select(word => new WhatsTheStoryPageClickableWordData { Word = word.Word, GlossaryBoxWord = word.Word.ToLowerInvariant() })],
    };

    /// <summary>Makes the card that explains a word.</summary>
    public static (SceneObject Card, SmartText Word, SmartText Kind, SmartText Meaning) MeaningCard()
    {
        SmartText word = Texts.Passage("", 45, 440, TextAlignment.Center), kind = Texts.Passage("", 28, 440, TextAlignment.Center),
            meaning = Texts.Passage("", 32, 440, TextAlignment.Center);
        kind.TextComponent.Color = Colors.SoftInk;
        var card = Paper.Card(500, 270, 36, word.Object.Beside(0, -88), kind.Object.Beside(0, -44), meaning.Object.Beside(0, 40))
            .At(864, 392);
        card.LocalPosition += new Vector3(0, 0, -2.5f); // before the page
        card.IsActive = false;
        return (card, word, kind, meaning);
    }

    /// <summary>Makes the board. Its parts are named as the script asks for them.</summary>
    /// <param name="answers">Fly to the board.</param>
    public static StoryBoard StoryBoard(Sketch picture, ChoiceBoard answers, params string[] parts)
    {
        const float width = 208, height = 146, window = 70, step = 232, firstX = 292, y = 269, waitingX = 1040, waitingY = 74;
        var pawn = picture["pawn"];
        var asked = Art.Shaped("Asked", new(192, 130, 20, Colors.BlueTint) { Edge = 6, EdgeColor = Colors.BlueColor, Ring = 5,
            RingColor = Colors.BlueColor.WithAlpha(0.2f) });
        asked.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        asked.Add(new DropZone());
        var board = new StoryBoard
        {
            _seconds = 0.4f, _parts = [.. parts.Select((name, i) => Part(name, firstX + i * step))], _pawn = pawn,
            _end = Stage.OnScreen(waitingX, waitingY), _pawnLook = pawn.Get<Sprite>()!, _happy = "story-pawn-happy",
        };
        answers.Object.Add(answers._way = board);
        answers.GoTo(asked, board._seconds);
        _ = Stage.Group("Story", [picture["board"], .. parts.Select((name, i) => Texts.Title(name, 26).At(firstX + i * step, 178).Reads()),
            .. board._parts.Select(part => part.Object), asked, pawn]);
        return board;

        static StoryPart Part(string name, float x)
        {
            const float edge = 6, pageWidth = width - 2 * edge - 8;
            var (page, text) = (new SceneObject("Picture") { new Sprite { Size = Stage.Units(pageWidth, pageWidth * 0.95f) } },
                Texts.Fitting(28, width - 8, 68));
            text.Get<Label>()!.LineSpacing = 32 / 28f / FontFace.Reading.LineHeight;
            var piece = page.CutOut(pageWidth, window, 14).Beside(0, edge + (window - height) / 2);
            var (empty, full) = (Stage.Group("Empty", new SceneObject("Gap") { Dragging.Dotted(192, 130, "#E9EEF8", "#8FA5CC") }),
                Stage.Group("Full", piece, text.Beside(0, (window + edge) / 2).Reads()));
            full.IsActive = false;
            var part = new StoryPart { _empty = empty, _full = full, _picture = page.Get<Sprite>()!, _text = text.Get<Label>()!,
                _paper = Stage.Units(width, height) };
            _ = new SceneObject(name.ToLowerInvariant()) { empty, full, part }.At(x, y);
            return part;
        }
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
