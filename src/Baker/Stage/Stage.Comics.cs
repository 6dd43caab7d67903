using NV.Activities;

namespace NV.Baker;

public static partial class Stage
{
    /// <summary>Two figures with bubbles, of whom the child chooses one on the cards beside them.</summary>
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
            var card = Touchable($"Figure {i + 1}", width, cardHeight).At(place.X, place.Y).Reads();
            card.AddBehind(Shaped("Paper", new(width, cardHeight, 28, PaperColor) { Shadow = Shadow.Button }));
            var look = new SceneObject("Look") { new Sprite { Order = 1 } };
            card.Add(look);
            look.Index = 1;
            return (Card: card, Look: look.Get<Sprite>()!);
        }).ToArray();
        var panel = new ComicFigures
        {
            _still = still.Get<Sprite>()!, _own = own.Get<Sprite>()!, _stillBubble = stillBubble, _ownBubble = ownBubble, _line = line,
            _choices = [.. cards.Select(card => card.Look)], _left = OnScreen(left, 0).X, _right = OnScreen(right, 0).X,
            _height = height / PixelsPerUnit, _choiceHeight = figure / PixelsPerUnit,
        };
        Group("Comic", still, own, stillBubble, ownBubble).Add(panel);
        return (panel, says, Group("Figures", cards.Select(card => card.Card)));

        SceneObject Figure(string name, float y) => new SceneObject(name) { new Sprite { Order = 1 } }.At(left, y);

        (SceneObject, Label) Bubble(float y)
        {
            var bubble = Shaped("Bubble", new(296, 100, 26, PaperColor) { Shadow = Shadow.Button, HasTail = true, IsTailBelow = true,
                TailAt = 148 });
            var text = FittingText(30, 264, 84);
            bubble.Add(text);
            return (bubble.Reads().At(left, y), text.Get<Label>()!);
        }
    }

    /// <summary>Characters of the art, for scripts that choose among them.</summary>
    internal static Picture[] Figures(params string[] names) => [.. names.Select(name => (Picture)Ingredients.ThingOf(name, Folder))];

    /// <summary>What two of any figures can say to each other: the first one's words, those that answer them, and two that don't.</summary>
    internal static IReadOnlyList<TableRow> ComicTalk => [.. Table.Of("en-comic-talk").Where(row => _forAnybody.Contains(row["says"]))];

    static readonly string[] _forAnybody =
    [
        "I missed you!", "This is for you.", "Achoo!", "Ouch, my knee!", "I don’t know anyone here.", "Can you drum later?",
        "Help! I can’t get down.", "Sorry, I ate your banana.", "I won! I really won!", "Listen! I can whistle!", "May I borrow your ship?",
        "We are stuck on Mars!", "What if I forget the words?", "I’ll miss the whole party!", "You told everyone!", "I feel much too warm.",
    ];
}
