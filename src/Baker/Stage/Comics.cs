namespace NV.Baker;

/// <summary>Makes people who talk in bubbles.</summary>
public static class Comics
{
    /// <summary>Makes two figures with bubbles, of whom the child chooses one on the cards beside them.</summary>
    /// <param name="ground">Where the figures end.</param>
    /// <param name="choices">The middle of each card.</param>
    /// <returns>The group of the cards comes last, and what the chosen figure says before it.</returns>
    internal static (ComicFigures Panel, WordPicture Says, SceneObject Choices) Comic(float left, float right, float ground, float height,
        params (float X, float Y)[] choices)
    {
        const float width = 252, cardHeight = 138, figure = 126;
        SceneObject still = Figure("Partner", ground - height / 2), own = Figure("Speaker", ground - height / 2);
        var (stillBubble, line) = Bubble(ground - height - 54);
        var (ownBubble, words) = Bubble(ground - height - 54);
        words.Face = FontFace.Title;
        var says = new WordPicture { _word = words };
        words.Object.Add(says);
        var cards = choices.Select((place, i) =>
        {
            var card = Controls.Touchable($"Figure {i + 1}", width, cardHeight).At(place.X, place.Y).Reads();
            card.AddBehind(Art.Shaped("Paper", new(width, cardHeight, 28, Colors.PaperColor) { Shadow = Shadow.Button }));
            var look = new SceneObject("Look") { new Sprite { Order = 1 } };
            card.Add(look);
            look.Index = 1;
            return (Card: card, Look: look.Get<Sprite>()!);
        }).ToArray();
        var panel = new ComicFigures
        {
            _still = still.Get<Sprite>()!, _own = own.Get<Sprite>()!, _stillBubble = stillBubble, _ownBubble = ownBubble, _line = line,
            _choices = [.. cards.Select(card => card.Look)], _left = Stage.OnScreen(left, 0).X, _right = Stage.OnScreen(right, 0).X,
            _height = height / Stage.PixelsPerUnit, _choiceHeight = figure / Stage.PixelsPerUnit,
        };
        var prop = new SceneObject("Prop") { new Sprite { Order = 2 } }.At(left, ground);
        prop.IsActive = false;
        panel._prop = prop.Get<Sprite>();
        Stage.Group("Comic", still, own, prop, stillBubble, ownBubble).Add(panel);
        return (panel, says, Stage.Group("Figures", cards.Select(card => card.Card)));

        SceneObject Figure(string name, float y) => new SceneObject(name) { new Sprite { Order = 1 } }.At(left, y);

        (SceneObject, Label) Bubble(float y)
        {
            var bubble = Art.Shaped("Bubble", new(296, 100, 26, Colors.PaperColor) { Shadow = Shadow.Button, HasTail = true,
                IsTailBelow = true, TailAt = 148 });
            var text = Texts.Fitting(30, 264, 84);
            bubble.Add(text);
            return (bubble.Reads().At(left, y), text.Get<Label>()!);
        }
    }

    /// <summary>The pictures of some characters of the art, for scripts that choose among them.</summary>
    internal static Picture[] FiguresOf(params string[] names) =>
        [.. names.Select(name => (Picture)Ingredients.ThingOf(name, Stage.Folder))];

    /// <summary>What two of any figures can say to each other: the first one's words, those that answer them, and two that don't.</summary>
    internal static IEnumerable<TableRow> ComicTalk => Table.Of("en-comic-talk").Where(row => _situations.ContainsKey(row["says"]));

    /// <summary>What two figures can say to each other in some grades, for datasets that take them in turns.</summary>
    internal static IEnumerable<TableRow> ComicTalkOf(string[] grades, int datasets, int each) =>
        ComicTalk.Where(row => grades.Contains(row["grade"])).Take(datasets * each).TakenInTurns(each);

    /// <summary>What has happened before, by what either of them says.</summary>
    internal static WordTexts ComicSituations() => new()
    {
        _words = [.. ComicTalk.SelectMany(row => new[] { row["says"], row["right"] })],
        _texts = [.. ComicTalk.SelectMany(row => Enumerable.Repeat(_situations[row["says"]], 2))],
    };

    /// <summary>What happens in each comic, by the words that are said first.</summary>
    internal static readonly Dictionary<string, string> _situations = new()
    {
        ["I missed you!"] = "Two friends meet again after a long trip.", ["This is for you."] = "Somebody has a present for a friend.",
        ["Oh no, my ball!"] = "Somebody’s ball fell into the pond.", ["Are you ready to fly?"] = "The plane is about to take off.",
        ["Hello! Who lives here?"] = "Somebody lands on a new planet.", ["My toast is cold again."] = "Somebody made toast for a friend.",
        ["Which way is the city?"] = "Two friends have lost their way.",
        ["Did I hurt your feelings?"] = "Somebody made a joke about a friend’s nose.",
        ["Achoo!"] = "Somebody has a cold.", ["Ouch, my knee!"] = "Somebody fell off a bike.",
        ["I don’t know anyone here."] = "It is somebody’s first day at school.",
        ["Can you drum later?"] = "Somebody wants to sleep, but a friend plays the drums.",
        ["Help! This is too heavy."] = "Somebody has a very heavy suitcase.",
        ["Sorry, I ate your banana."] = "Somebody was hungry and ate a friend’s banana.",
        ["I won! I really won!"] = "Somebody has just won a race.", ["Listen! I can whistle!"] = "Somebody has practiced all week.",
        ["May I borrow your ship?"] = "Somebody’s own ship has a hole.", ["We are stuck on Mars!"] = "The rocket won’t start.",
        ["What if I forget the words?"] = "Somebody is about to sing on a stage.",
        ["I’ll miss the whole party!"] = "Somebody is in bed with a fever.",
        ["You told everyone!"] = "Somebody gave away a friend’s secret.", ["I feel much too warm."] = "The sun is very hot today.",
    };
}
