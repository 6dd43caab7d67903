using NV.Activities.DecodableBooks;

namespace NV.Baker.Tests;

static class StoryBook
{
    /// <summary>Of the scenes' drawings, which are 1280 wide, on pages of 800 × 600, and what stays free above them.</summary>
    const float Scale = 800 / 1280f, Above = 75;

    /// <summary>A story that is listened to. Its pictures fill the pages, and the animals in them say what they are.</summary>
    [Recipe]
    static Activity ListenToTheFarm()
    {
        var play = new StateMachine("Book");
        var book = new ListenToAStory { _json = "story", HotspotPrefab = "HotSpot" };
        var canvas = Books.OpenBook(book, play, hasTwoSides: false);
        play.States =
        [
            new("Load") { new Hide(book._readButton!.Object), Call(book, b => b.Setup()), Then("Begin") },
            new("Begin") { new SetupProgress { Count = 4, UseBar = true }, Then("Read") },
            new("Read") { Call(book, b => b.ReadPage()), Then("Show arrows") },
            new("Show arrows") { Call(book, b => b.NextTurnIndicator(true)), Call(book, b => b.PreviousTurnIndicator(true)), Then("Wait") },
            new("Wait")
            {
                Controls.Tapped(book.NextPageCurl, "Next"), Controls.Tapped(book.PreviousPageCurl, "Back"), On("Next", "Next"),
                On("Back", "Back"),
            },
            new("Next") { Call(book, b => b.TurnNextPage()), Then("Read") },
            new("Back") { Call(book, b => b.TurnBackPage()), Then("Read") },
        ];

        var story = new BooksPOCO
        {
            BookName = "Who lives here?", TitleLoc = new() { X = 440, Y = 58 },
            Pages =
            [
                Page(1, "farm", "Here are a cow, a pig and a horse.", "cow", "pig", "horse"),
                Page(2, "park", "Here are a dog and a duck.", "dog", "duck"),
            ],
        };
        var content = new ContentBundle("");
        content.AddText("story", JsonRecord.Write(story));
        content.AddPicture("cover", "scenes/farm");
        content.AddPicture("title", "scenes/farm/cow");
        content.AddVoice("title", story.BookName, SpokenLanguage.English);
        foreach (var (i, page) in story.Pages.Index())
        {
            var scene = i == 0 ? "farm" : "park";
            content.AddPicture($"page{i + 1}", "scenes/" + scene, width: 960);
            foreach (var spot in page.HotSpots) content.AddPicture(spot.GraphicName, $"scenes/{scene}/{spot.AudioName}",
                width: SceneThings.SizeOf($"scenes/{scene}/{spot.AudioName}")!.Value.X * Scale * 1.2f);
            content.AddLines([[page.TextBoxes[0].Lines.Select(line => line.Text)]], SpokenLanguage.English, first: i + 1);
            content.AddWords([page.TextBoxes[0].Text], SpokenLanguage.English, DecodableBookBase.NameOfClip);
        }
        var picture = new Image();
        return new("ListenToTheFarm", dealt: "", templates:
        [
            Books.PageText(), new("HotSpot") { new Sprite() },
            new("Page") { new Rectangle(800, 600) { Pivot = new(0, 0.5f), AnchorMin = new(0, 0.5f), AnchorMax = new(0, 0.5f) },
                new DecodablePage { _bgImage = picture }, new SceneObject("Picture") { new Rectangle(10, 10), picture } },
        ]) { Art.Background("sky"), canvas, content };
    }

    static PagePOCO Page(int number, string scene, string text, params string[] animals) => new()
    {
        PageNumber = number, HotSpots = [.. animals.Select(animal =>
        {
            var name = $"scenes/{scene}/{animal}";
            var corner = (SceneThings.MiddleOf(name) - SceneThings.SizeOf(name)!.Value / 2) * Scale;
            return new HotSpotsPOCO
            {
                GraphicName = animal + "-spot", AudioName = animal, Location = new() { X = corner.X, Y = Above + corner.Y },
            };
        })],
        TextBoxes = [new()
        {
            BoxNumber = 1, Location = new() { X = 60, Y = 470 }, Width = 600, FontSize = 30,
            Lines = [new() { LineNumber = 1, Text = text }],
            TextColor = new() { A = 255 }, HighlightColor = new() { R = 255, G = 223, B = 126, A = 255 },
        }],
    };
}
