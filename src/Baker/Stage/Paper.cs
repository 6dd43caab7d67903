namespace NV.Baker;

/// <summary>What lies on the screen to be written on: cards, panels, tiles and bubbles.</summary>
public static partial class Paper
{
    /// <summary>A white card with a soft shadow, for everything that is read.</summary>
    /// <param name="on">What stands on it, placed from its middle.</param>
    public static SceneObject Card(float width, float height, float radius = 36, params SceneObject[] on) =>
        Raised("Card", new(width, height, radius, Colors.CardPaint, Lip: 7, Shadow.Card), on);

    /// <summary>
    /// A card with a picture to be chosen. Its parts "Face/Right", which reveals the word, "Face/Wrong" and, in tests, "Face/Chosen" are
    /// shown by whoever judges the answer.
    /// </summary>
    public static SceneObject PictureCard(string picture, float width = 276, float height = 328, float radius = 36)
    {
        var isSmall = width < 150; // where edges of the usual width would look clumsy
        Block block = isSmall ? new Block(width, height, radius, Colors.CardPaint, Lip: 4)
            : new(width, height, radius, Colors.CardPaint, Lip: 7, Shadow.Card);
        var card = Answer(picture, block, isSmall ? 4 : 8, isSmall ? 40 : 80, Art.Picture(picture, Math.Min(188, width * 0.8f)));
        if (!isSmall) card.Child("Face/Right")!.Add(Texts.Fitting(45, width - 24, text: picture).Named("Word").Beside(0, height * 0.36f));
        return card;
    }

    /// <summary>Something to be chosen, with the parts that show how that went.</summary>
    internal static SceneObject Answer(string name, Block block, float frame, float mark, params SceneObject[] on)
    {
        // a line that reaches under the mark
        var line = on.Select(part => part.Get<Label>()).FirstOrDefault(text => text is { AutoSize: true, Wrap: false, IsOn: true }
            && text.Object.LocalPosition.Y == 0 && text.BoxSize.X * Stage.PixelsPerUnit > block.Width - mark);
        var words = line == null ? 0 : line.MaxSize * Stage.PixelsPerFontSize * Capitals;
        var answer = Pressable(name, block, null, [.. Outcomes(block.Width, block.Height, block.Radius, frame, mark, words), .. on]);
        answer.Add(new Clickable());
        return answer;
    }

    /// <summary>How high the capitals of a line are, as a part of its size.</summary>
    internal const float Capitals = 0.75f;

    /// <summary>The parts "Right", "Wrong" and "Chosen" of an answer.</summary>
    /// <param name="frame">The width of the edge that shows it, and the size of the mark on the corner.</param>
    /// <param name="words">How high a text in its middle is that may reach its sides. The mark keeps clear of that.</param>
    internal static SceneObject[] Outcomes(float width, float height, float radius, float frame, float mark, float words = 0)
    {
        const float margin = 4; // beside the text
        float beyond = frame - margin, below = (height - words) / 2 - frame, reach = mark * mark / 2 - (beyond + below) * (beyond + below);
        var outwards = words > 0 && reach > 0 ? Math.Max(0, (beyond - below + MathF.Sqrt(reach)) / 2) : 0;
        var isRound = width == height && radius >= height / 2;
        var aside = words > 0 ? 0.48f : 0.38f;
        var (right, up) = isRound ? (width * aside, height * -aside) : (width / 2 - frame + outwards, frame - height / 2 - outwards);
        return [Outcome("Right", Colors.LeafColor, Colors.LeafTint, "check"),
            Outcome("Wrong", Colors.CoralColor, Colors.CoralTint, "cross"),
            Frame("Chosen", Colors.BlueColor, Colors.BlueTint, 6)];

        SceneObject Outcome(string name, Color color, Color tint, string sign)
        {
            var area = Frame(name, color, tint, frame);
            area.Add(Mark(sign, mark, order: 1).Beside(right, up)); // over the picture
            return area;
        }

        SceneObject Frame(string name, Color color, Color tint, float edge)
        {
            var area = Art.Shaped(name, new(width + 2 * edge, height + 2 * edge, radius + edge, tint) { Edge = edge, EdgeColor = color })
                .Beside(0, edge * 0.2f); // over the lip, too
            area.IsActive = false;
            return area;
        }
    }

    /// <summary>The sign on the corner of what was judged: a "check" or a "cross".</summary>
    internal static SceneObject Mark(string sign, float size, int order)
    {
        var mark = Art.Shaped("Mark", new(size * 0.94f, size * 0.94f, size * 0.47f, Colors.White) { Shadow = Shadow.Button });
        mark.Add(Art.Picture(sign, size));
        mark.Add(new InView { _reach = size / 2 / Stage.PixelsPerUnit });
        foreach (var part in mark.GetAllBelow<Sprite>()) part.Order = order;
        return mark;
    }

    /// <summary>A word to be tapped or dragged.</summary>
    public static SceneObject WordTile(string word, float width = 178, float height = 76, float size = 40) =>
        Touchable(word, new(width, height, 20, Colors.Sun, Lip: 5), Texts.Fitting(size, width - 16, text: word));

    /// <summary>A letter to be tapped or dragged.</summary>
    public static SceneObject LetterTile(string letter, float size = 84) =>
        Touchable(letter, new(size, size, 20, Colors.Sun), Texts.Of($"<b>{letter}</b>", size * 0.57f));

    /// <summary>A flat area for things that belong together.</summary>
    public static SceneObject Panel(float width, float height, float radius = 24, Color? color = null) =>
        Art.Shaped("Panel", new(width, height, radius, Colors.White), color ?? Colors.PaperColor);

    /// <summary>A blue outline around what it is the turn of.</summary>
    public static SceneObject Ring(float width, float height, float radius) =>
        Art.Shaped("Ring", new(width, height, radius, Color.Clear) { Edge = 3, EdgeColor = Colors.BlueColor });

    /// <summary>What the mascot says, beside it; as wide as its text if no width is given.</summary>
    public static SceneObject Bubble(string text, float width = 0, float height = 92, float size = 33)
    {
        var words = Texts.Of(text, size);
        if (width == 0) width = words.Get<Label>()!.PreferredSize.X * Stage.PixelsPerUnit + 76;
        var bubble = Art.Shaped("Bubble", new(width, height, 34, Colors.PaperColor) { Shadow = Shadow.Button, HasTail = true });
        bubble.Add(words);
        return bubble.ReadsFirst();
    }

    /// <summary>A bubble at its place beside the mascot.</summary>
    public static SceneObject Says(string text)
    {
        var bubble = Bubble(text);
        return bubble.At(336 + bubble.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit / 2, 94);
    }

    /// <summary>
    /// The mascot with its question, at the top left of the play area. Without one the bubble waits for what a machine lets it
    /// <see cref="Voice.Say(string, string, bool)">say</see>.
    /// </summary>
    public static SceneObject Asks(string question = "", string mood = "neutral") =>
        Stage.Group("Question", Art.Mascot(mood).At(236, 98), Speech(question).Object);

    /// <summary>How high a bubble may become before its letters get smaller: else it would cover what is below.</summary>
    /// <param name="most">How wide its lines are. Short ones may be more.</param>
    internal static float MostHeight(float most) => 34 + 45 * (most > 480 ? 2 : most > 280 ? 3 : 5);

    /// <summary>A bubble beside whoever asks, whose text changes.</summary>
    /// <param name="most">How wide the text becomes before it goes on in a new line.</param>
    public static SpeechBubble Speech(string text = "", float most = 708)
    {
        var bubble = Says(text);
        var words = bubble.GetBelow<Label>()!;
        var paper = bubble.Get<Sprite>()!;
        var speech = new SpeechBubble { _paper = paper, _words = words, _low = paper.Picture!,
            _high = Shapes.Picture(new(8, 116, 34, Colors.PaperColor) { Shadow = Shadow.Button, HasTail = true, TailAt = 46 }),
            _margin = Stage.Units(76, 92 - words.Size * Stage.PixelsPerFontSize * FontFace.Reading.LineHeight),
            _mostWidth = most / Stage.PixelsPerUnit, _mostHeight = MostHeight(most) / Stage.PixelsPerUnit };
        Stage.Group("Speech", bubble).Add(speech);
        bubble.IsActive = text != "";
        return speech;
    }

    /// <summary>A question that must be answered before anything else: a veil covers all that comes before it.</summary>
    public static SceneObject Dialog(string title, params SceneObject[] buttons) => new("Dialog")
    {
        new SceneObject("Veil") { new Sprite(Art.Plain) { Mode = PictureMode.Stretched, Size = Stage.Units(4000, 2400),
            Color = Colors.Veil },
            new BoxCollider(), new PointerBlocker() },
        DialogPaper(title, 680, 340, 40, 48, buttons),
    };

    /// <summary>A title above a row of buttons.</summary>
    public static SceneObject DialogPaper(string title, float width, float height, float radius, float size, params SceneObject[] buttons)
    {
        var paper = Art.Shaped("Paper", new(width, height, radius, Colors.Paper.Top, Colors.Paper.Bottom) { Shadow = Shadow.Dialog });
        paper.Add(Texts.Title(title, size).Beside(0, -height * 0.27f));
        var step = (width - 24) / buttons.Length;
        for (var i = 0; i < buttons.Length; i++) paper.Add(buttons[i].Beside((i - (buttons.Length - 1) / 2f) * step, height * 0.155f));
        return paper;
    }

    /// <summary>The paper of a large dialog; what stands on it is placed from its middle.</summary>
    public static SceneObject Sheet(float width, float height, params IEnumerable<SceneObject> on)
    {
        var sheet = Art.Shaped("Paper", new(width, height, 40, Colors.Paper.Top, Colors.Paper.Bottom) { Shadow = Shadow.Dialog });
        foreach (var thing in on) sheet.Add(thing);
        return sheet;
    }
}
