using NV.Activities.SemillasCulturales;

namespace NV.Baker.Spanish;

static class SemillasCulturalesScene
{
    /// <summary>How wide and high the text is.</summary>
    const float Width = 300, Height = 330;

    static readonly TableRow[] _sights = [.. Table.Beside("sights")];

    /// <summary>
    /// The child touches spots in pictures of Latin America, and hears what there is to know about them, in two languages.
    /// </summary>
    [Recipe("2-4", Trains.Vocabulary)]
    static Activity SemillasCulturales()
    {
        var table = Table.Beside("questions");
        var facts = table.Columns.Where(column => column.Contains("Fact", StringComparison.Ordinal))
            .ToLookup(column => column.EndsWith("English", StringComparison.Ordinal));
        string[] spanish = [.. facts[false].Where(column => !column.EndsWith("Coordinates", StringComparison.Ordinal))];
        return Stage.Activity<SemillasCulturales>(questions: Questionnaire.Beside<SemillasCulturalesQuestionData>().SayingOnly(spanish)
            .With(_sights.Select(row => $"{row["Place"]}, {row["Country"]}")), skills: "", play: s =>
        {
            var (picture, play) = (new Sketch(), s._gameplayFSM);
            const string page = "CurrentPage/Data/";
            play.Int("Data/TotalItems");
            play.Int(page + "NumItems");
            play.Declare<string[]>(page + "ItemTexts", []);
            play.Declare<Vector2[]>(page + "GraphicCoordinates", []);
            foreach (var name in (string[])["TextBoxSize", "TextBoxCoordinates"]) play.Declare<Vector2>(page + name);
            var (scene, index, touched, isAllHeard) = (play.Int("Question"), play.Int("Index"), play.Thing("Touched"),
                play.Bool("IsAllHeard"));

            var spots = Enumerable.Range(0, 3).Select(_ => Spot()).ToArray();
            SceneObject photo = new("Photo") { new Sprite { Size = Stage.Units(600, 525) } },
                card = Art.Shaped("Card", new(Width, Height, 32, Colors.PaperColor) { Shadow = Shadow.Card });
            var text = Prompts.Written(0, 0, Width - 44, Height - 40, 33);
            card.Add(text.Object.Beside(0, 0));
            var seeds = new CulturePicture
            {
                _script = s, _play = play, _picture = photo.Get<Sprite>()!,
                _pictures = [.. _sights.Select(row => (Picture)("country-" + row["Picture"]))],
                _spots = spots, _names = [.. _sights.Select(row => $"{row["Place"]}, {row["Country"]}")],
                _name = Prompts.Written(370, 82, 372, 44, 30),
                _card = card.Get<Sprite>()!, _cardMargin = card.Get<Sprite>()!.Size - new Vector2(Width, Height) / Stage.PixelsPerUnit,
                _text = text, _languages = Controls.Languages(),
            };
            foreach (var spot in spots) photo.Add(spot);
            photo.At(472, 308).Add(seeds);
            var asks = picture.Mascot.Asks("Toca los puntos.", BubbleAt.Right, 200);
            asks.Object.LocalPosition -= new Vector3(32 / Stage.PixelsPerUnit, 0, 0); // there is little room beside the photo
            asks._bubble._words.Size = 28 / Stage.PixelsPerFontSize;
            var mascot = picture.Mascot;
            play.States = States.OneAfterTheOther(s.InOrder() with
            {
                First = 0, Total = play.Int("Scenes", 3), Next = null,
                CountAnswers = answers => new Set(answers, play.Int("Data/TotalItems")),
            }, mascot, isTest: false, [], (_, _) =>
            [
                new("Deal")
                {
                    Call(mascot, m => m.Feel(MascotMood.Neutral)), Call(asks, a => a.Show("")),
                    Call(seeds, c => c.Open(play.Int("Dataset"), scene)),
                    Then("Look for spots"),
                },
                new("Look for spots")
                {
                    Call(seeds, c => c.IsAllHeard, isAllHeard), new If(isAllHeard, "None", "Some"), On("None", "Following"),
                    On("Some", "Invite"),
                },
                new("Invite") { Voice.SayOnce(play, "Touch the points.", es: "Toca los puntos.", isAwaited: false), Then("Touch") },
                new("Touch") { new WaitForAnyInput { ParentObject = photo, StoreClickedGameObject = touched }, Then("Tell") },
                new("Tell") { Call(seeds, c => c.Tell(touched)), Then("Look") },
                new("Look") { Call(seeds, c => c.IsAllHeard, isAllHeard), new If(isAllHeard, "Done", "More"), On("Done", "Glad"),
                    On("More", "Touch") },
                new("Glad") { Call(mascot, m => m.Feel(MascotMood.Happy)), Call(seeds, c => c.HearOut()), Then("Following") },
            ]);
            return [Paper.Panel(620, 545, 20).At(472, 308), photo, Paper.Panel(396, 52, 18).At(370, 82), seeds._name.Object, card,
                seeds._languages.Object.At(950, 556), mascot.Object, asks.Object];
        }).Saying(SpokenLanguage.English, table.SelectMany(row => facts[true].Select(column => row[column])));
    }

    static SceneObject Spot()
    {
        SceneObject untouched = Art.Of("spot", 82).Named("Untouched"), touched = Art.Of("spot-open", 82).Named("Touched");
        var spot = Controls.Touchable("Punto", 92, 92, 46);
        spot.Add(untouched);
        spot.Add(touched);
        return spot;
    }
}
