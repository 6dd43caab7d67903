using NV.Activities.WordVideos;
using NV.Scripts.Video;

namespace NV.Baker.English;

static class WordVideosScene
{
    /// <summary>The names of films. They are not called like their words: those have a voice of their own.</summary>
    const string Intro = "intro", About = "film-{0}";

    /// <summary>Words of the vocabulary whose pictures tell a story, each with a sentence that tells it.</summary>
    static readonly (string Word, string Sentence)[][] _words =
    [
        [
            ("carry", "I can carry this big box."), ("share", "We share the cookie."), ("nibble", "Mice nibble the cheese."),
            ("feed", "I feed the baby with a spoon."), ("pocket", "There is a pencil in my pocket."),
        ],
        [
            ("dig", "I dig a hole with my shovel."), ("knock", "I knock on the blue door."), ("sneeze", "When I have a cold, I sneeze."),
            ("sweep", "I sweep the floor with a broom."), ("count", "I count the red apples."),
        ],
    ];

    /// <summary>
    /// Words that tell where a frog is: its place in the film, whether something is in front of it, and what else there is.
    /// </summary>
    static readonly (string Word, string Sentence, float X, float Y, bool IsBehind,
        (string Thing, float X, float Y, float Height)[] Things)[] _places =
    [
        ("on", "The frog is on the crate.", 640, 182, false, [("crate", 640, 390, 270)]),
        ("behind", "The frog is behind the crate.", 790, 388, true, [("crate", 640, 420, 270)]),
        ("beside", "The frog is beside the crate.", 880, 450, false, [("crate", 560, 400, 270)]),
        ("between", "The frog is between two crates.", 640, 450, false, [("crate", 340, 400, 270), ("crate", 940, 400, 270)]),
        ("under", "The frog is under the tree.", 640, 470, false, [("habitat-banana-palm", 640, 270, 520)]),
    ];

    /// <summary>The child chooses tickets for an open-air cinema, and learns a word from each film.</summary>
    [Recipe("K-2", Trains.Vocabulary)]
    static Activity WordVideos()
    {
        var play = new StateMachine("Gameplay");
        Var<int> total = play.Int("totalQuestionCount"), index = play.Int("Index");
        Var<bool> hasIntro = play.Bool("hasIntroVideo"), cue = play.Bool("showCue");
        Var<string> word = play.Text("word"), text = play.Text("sentenceText"), shown = play.Text("highlightWord"),
            name = play.Text("Film");
        var words = play.Declare<string[]>("Words", []);
        var picked = play.Thing("Picked");
        var script = new WordVideos { Json = "questions", gameFsm = play };

        var picture = new Sketch();
        var tickets = picture.Answers("answer", Motions.Becomes("ticket-punched"));
        tickets._least = 1; // all films are seen
        var row = new TicketRow { _tickets = tickets };
        tickets.Object.Add(row);
        var film = new SceneObject("Film") { new Sprite { Size = new Vector2(680, 382) / Stage.PixelsPerUnit }, new VideoPlayer(),
            new ScreenReaderElement() }
            .At(640, 228);
        var empty = Stage.Group("Before the film", Art.Of("clapperboard", 190).Beside(0, -44), Texts.Of("Tap a ticket!", 44)
            .Beside(0, 110)).At(640, 228);
        var sentence = Texts.Passage("", 38, 640, TextAlignment.Center);
        var card = Paper.Card(656, 62, 22, sentence.Object.Fits(630, 60)).At(640, 376);
        card.IsActive = false;

        play.States = States.OneAfterTheOther(new()
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.Setup(dataset)),
        }, picture.Mascot, isTest: false,
        [
            new("Films") { new PopulateMediaSet(), Then("Open") },
            new("Open")
            {
                Call(script, s => s.Words, words),
                Call(tickets, t => t.DealInOrder("", words, 0)), new If(hasIntro, "Intro", "Next"), On("Intro", "Intro"),
                On("Next", "Next"),
            },
            new("Intro")
            {
                new Hide(empty),
                new PrepVideo { VideoPlayer = film, VideoMediaName = Intro, ShowFirstFrame = true }, Then("Watch intro"),
            },
            new("Watch intro") { new Play_Video { VideoPlayer = film }, Then("Next") },
        ], (_, _) =>
        [
            new("Deal") { Then("Choose") },
            new("Choose")
            {
                new If(play.Bool("IsPreposition"), "Place", "Word"), On("Place", "Ask for a place"), On("Word", "Ask for a word"),
            },
            new("Ask for a place")
            {
                Voice.Asks(play, "Tap a ticket, and see where something is.", es: "Toca un boleto y mira dónde está algo."),
                new WaitForAnyInput { ParentObject = tickets.Object, StoreClickedGameObject = picked }, Then("Take"),
            },
            new("Ask for a word")
            {
                Voice.Asks(play, "Tap a ticket, and see its film.", es: "Toca un boleto y mira su película."),
                new WaitForAnyInput { ParentObject = tickets.Object, StoreClickedGameObject = picked }, Then("Take"),
            },
            new("Take")
            {
                new Hide(card, empty), Call(row, r => r.Take(picked), index), Call(script, s => s.SetupQuestion(index)),
                new Format(name, About, word),
                new PrepVideo { VideoPlayer = film, VideoMediaName = name, ShowFirstFrame = true }, Then("Watch"),
            },
            new("Watch")
            {
                new Show(card), Call(sentence, s => s.SetText(text, true)), Call(sentence, s => s.MarkWord(shown, 0, Colors.SunColor, 0)),
                new Play_Video { VideoPlayer = film }, Then("Seen"),
            },
            new("Seen")
            {
                Call(row, r => r.Punch(picked)), new SetProgress { Value = ProgressState.Correct },
                Call(picture.Mascot, m => m.Feel(MascotMood.Happy)),
                new If(cue, "Cue", "Go on"), On("Cue", "Cue"), On("Go on", "Following"),
            },
            new("Cue") { Voice.SayOnce(play, "Now you say it!", es: "¡Ahora dilo tú!"), new Delay(1), Then("Following") },
        ]);
        return Stage.Activity(picture.Place, script, play, Questions(), [empty, film, card, .. picture.Layers.Select(layer => layer.Thing)],
            skills: "")
            .Showing([.. _words.SelectMany(set => set).Select(Film), .. _places.Select(Film),
                new Film(Intro) { Art.Background("meadow"), Frog(640, 520) }.Tells("Where is the frog? These words tell you.")]);
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets<WordVideos.WordVideosQuestionData>(
    [
        .. _words.Select(set => set.Select(word => new WordVideos.WordVideosQuestionData
            { Word = word.Word, Sentence = word.Sentence, Cue = true }).ToArray()),
        [.. _places.Select((place, i) => new WordVideos.WordVideosQuestionData
            { Word = place.Word, Sentence = place.Sentence, IsPreposition = true, Video = i == 0, Cue = true })],
    ]).For("1-2", "1-2", "K-1");

    /// <summary>Makes a film in which the picture of a word is seen, and its sentence is heard.</summary>
    static Film Film((string Word, string Sentence) shown) => new Film(NameOf(shown.Word))
        { Films.Wall, Films.Photo($"words/en-{shown.Word}", 540).At(640, 300) }.Tells(shown.Sentence);

    static Film Film((string Word, string Sentence, float X, float Y, bool IsBehind,
        (string Thing, float X, float Y, float Height)[] Things) place)
    {
        SceneObject[] things = [.. place.Things.Select(thing => Art.Of(thing.Thing, thing.Height).At(thing.X, thing.Y))];
        var frog = Frog(place.X, place.Y);
        SceneObject[] all = place.IsBehind ? [frog, .. things] : [.. things, frog];
        return new Film(NameOf(place.Word)) { Art.Background("meadow"), all }.Tells(place.Sentence);
    }

    static string NameOf(string word) => About.Replace("{0}", word, StringComparison.Ordinal);

    static SceneObject Frog(float x, float y) => Art.Of("frog-happy", 180).At(x, y);
}
