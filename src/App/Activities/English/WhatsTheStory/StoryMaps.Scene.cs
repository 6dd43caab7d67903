using static NV.Baker.Stage;
using NV.Activities.WhatsTheStory;

namespace NV.Baker.English;

/// <summary>A map with a place for each part of a story, and below it what could be put there.</summary>
public sealed record StoryMap(SceneObject Object, string[] Places, PlacingBoard[] Boards, SceneObject[] Signs)
{
    /// <summary>What belongs at a place is dragged there.</summary>
    /// <param name="choices">Brings them into the variables "correct", "distractor1" and "distractor2".</param>
    public Exercise Ask(StateMachine play, int place, Var<string> skill, SpeechBubble speech, MachineAction choices)
    {
        var (board, sign) = (Boards[place], Signs[place]);
        var question = $"{(Places[place] == "Character" ? "Who" : "What")} is the {Places[place].ToLowerInvariant()}?";
        Var<string[]> right = play.Declare<string[]>("RightPart", []), wrong = play.Declare<string[]>("WrongParts", []);
        var clips = board._tiles.Select((_, i) => play.Declare<AudioClip?>($"PartClip{i + 1}")).ToArray();
        var asked = Stage.Placing(play, board, skill,
            [
                choices, Call(speech, s => s.Show(question)), new Show(sign), new Gather(right, play.Text("correct")),
                new Gather(wrong, play.Text("distractor1"), play.Text("distractor2")), Call(board, b => b.DealInOrder(right, wrong)),
            ],
            [
                .. board._tiles.Select((tile, i) => Call(tile, t => t.Clip, clips[i])),
                .. Stage.Asks(play, "Drag the answer to the map.", "Arrastra la respuesta al mapa.", [Stage.Say(question), .. clips]),
            ]);
        asked.Name = Places[place];
        asked.Tell = [.. asked.Tell, Call(board, b => b.PutAway()), new Hide(sign)];
        return asked;
    }
}

/// <summary>Picture books with a glossary, and maps of their stories.</summary>
static class StoryMaps
{
    const float StoryText = 42, StoryPicture = 416, StoryWidth = 960, StoryY = 392;

    /// <summary>A card for pages that are laid out by their data.</summary>
    public static (SceneObject Card, Sprite Picture, SmartText Left, SmartText Right) BookCard()
    {
        SmartText left = Page("Left"), right = Page("Right");
        var picture = new SceneObject("Picture") { new Sprite { Size = Units(StoryPicture, StoryPicture * 0.95f) } };
        var card = Group("Book", Card(StoryWidth, 432, 36),
            picture.CutOut(StoryPicture, StoryPicture * 0.95f, 24, (StoryPicture - StoryWidth) / 2 + 20, 0), left.Object, right.Object).At(MiddleX, StoryY);
        return (card, picture.Get<Sprite>()!, left, right);

        static SmartText Page(string name)
        {
            var text = Passage("", StoryText, StoryWidth - StoryPicture - 84, isClickable: true);
            text.Object.Name = name;
            text.Object.Add(new CuePointHighlighter());
            return text;
        }
    }

    /// <summary>Where the parts of such a page are: the picture on the left, and the text beside it.</summary>
    internal static WhatsTheStoryPageData PageOf(string text, IEnumerable<BookWord> glossary) => new()
    {
        RightSideText = text, RightTextLocation = Flat(OnScreen(MiddleX + StoryPicture / 2 + 4, StoryY)),
        PictureLocation = new(((StoryPicture - StoryWidth) / 2 + 20) / PixelsPerUnit, 0),
        ClickableWord = [.. glossary.Where(word => text.WordOccurrenceCount(word.Word) > 0)
            .Select(word => new WhatsTheStoryPageClickableWordData { Word = word.Word, GlossaryBoxWord = word.Word.ToLowerInvariant() })],
    };

    /// <summary>Explains a word.</summary>
    public static (SceneObject Card, SmartText Word, SmartText Meaning) MeaningCard()
    {
        SmartText word = Passage("", 45, 440, TextAlignment.Center), meaning = Passage("", 32, 440, TextAlignment.Center);
        var card = Card(500, 240, 36, word.Object.Beside(0, -66), meaning.Object.Beside(0, 34)).At(864, 392);
        card.LocalPosition += new Vector3(0, 0, -2.5f); // before the page
        card.IsActive = false;
        return (card, word, meaning);
    }

    public static StoryMap StoryMap(params string[] places)
    {
        const float width = 210, height = 130, mapHeight = 270, mapY = 311;
        (float X, float Name, float Card)[] spots = [(120, 53, 145), (360, 75, 167), (600, 53, 145), (840, 75, 167)];
        var map = Group("StoryMap", Art("map-paper", mapHeight).At(MiddleX, mapY));
        var boards = new List<PlacingBoard>();
        var signs = new List<SceneObject>();
        foreach (var (place, spot) in places.Zip(spots))
        {
            var (x, top) = (spot.X + MiddleX - StoryWidth / 2, mapY - mapHeight / 2);
            map.Add(Sign(place, Ink).At(x, top + spot.Name));
            var sign = Sign(place, BlueColor).At(x, top + spot.Name);
            sign.IsActive = false;
            signs.Add(sign);
            map.Add(sign);
            var gap = Place(new("Gap") { Dotted(width, height, White.WithAlpha(0.5f), "#B99A5B") }, width, height).At(x, top + spot.Card);
            gap.Get<DropZone>()!.IsOn = false; // until it is its turn
            var tiles = Tiles(3, width, height, hasLines: true).At(MiddleX, 536);
            foreach (var tile in tiles.Children) tile.IsActive = false;
            tiles.LocalPosition += new Vector3(0, 0, -0.3f); // before all places
            boards.Add(PlacingBoard(tiles, Group("Place", gap), 0));
            map.Add(boards[^1].Object);
        }
        map.IsActive = false;
        return new(map, places, [.. boards], [.. signs]);

        static SceneObject Sign(string name, Color color)
        {
            var words = ButtonText(name, 24, White);
            var sign = Shaped(name, new(words.Get<Label>()!.PreferredSize.X * PixelsPerUnit + 44, 38, 19, White), color);
            sign.Add(words);
            return sign;
        }
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
