namespace NV.Baker;

public static partial class Stage
{
    const string Face = "Face";

    /// <summary>A white card with a soft shadow, for everything that is read.</summary>
    /// <param name="on">What stands on it, placed from its middle.</param>
    public static SceneObject Card(float width, float height, float radius = 36, params SceneObject[] on) =>
        Raised("Card", width, height, radius, CardPaint, lip: 7, Shadow.Card, on);

    /// <summary>
    /// A card with a picture to be chosen. Its parts "Right", which reveals the word, and "Wrong" are shown by whoever judges the answer.
    /// </summary>
    public static SceneObject PictureCard(string picture, float width = 276, float height = 328, float radius = 36)
    {
        var isSmall = width < 150;
        float lip = isSmall ? 4 : 7, frame = isSmall ? 4 : 8, mark = isSmall ? 40 : 80;
        var card = Raised(picture, width, height, radius, CardPaint, lip, isSmall ? Shadow.Button : Shadow.Card,
            Outcome("Right", LeafColor, LeafTint, "check"), Outcome("Wrong", CoralColor, CoralTint, "cross"), Picture(picture, Math.Min(188, width * 0.8f)));
        card.Add(new Clickable());
        return Pressable(card, width, height, radius, CardPaint, lip);

        SceneObject Outcome(string name, Color color, Color tint, string sign)
        {
            var area = Shaped(name, $"frame-{color.ToHex()}-{radius}", new(width + 2 * frame, height + 2 * frame, radius + frame, tint) { Edge = frame, EdgeColor = color }).Beside(0, lip - frame / 4);
            var rim = mark * 0.94f;
            var corner = Shaped("Mark", $"mark-{mark}", new(rim, rim, rim / 2, White) { Shadow = Shadow.Button }).Beside(width / 2 - frame, frame - height / 2);
            corner.Add(Picture(sign, mark));
            foreach (var part in corner.GetAllBelow<Sprite>()) part.Order = 1; // over the picture
            area.Add(corner);
            if (name == "Right" && !isSmall)
            {
                area.Add(Text(picture).Beside(0, height * 0.36f));
                area.Child("Text")!.Name = "Word";
            }
            area.IsActive = false;
            return area;
        }
    }

    /// <summary>A word to be tapped or dragged.</summary>
    public static SceneObject WordTile(string word, float width = 178, float height = 76, float size = 40) =>
        Touchable(Raised(word, width, height, 20, Sun, lip: 5, Shadow.Button, Text(word, size)), width, height);

    /// <summary>A letter to be tapped or dragged.</summary>
    public static SceneObject LetterTile(string letter, float size = 84) =>
        Touchable(Raised(letter, size, size, 20, Sun, lip: 6, Shadow.Button, Text($"<b>{letter}</b>", size * 0.57f)), size, size);

    /// <summary>A flat area for things that belong together.</summary>
    public static SceneObject Panel(float width, float height, float radius = 24, Color? color = null) =>
        Shaped("Panel", $"flat-{radius}", new(width, height, radius, White), color ?? PaperColor);

    /// <summary>What the mascot says, beside it; as wide as its text.</summary>
    public static SceneObject Bubble(string text, float height = 92, float size = 33, float width = 0)
    {
        var words = Text(text, size);
        if (width == 0) width = words.Get<Label>()!.PreferredSize.X * PixelsPerUnit + 76;
        var bubble = Shaped("Bubble", "bubble", new(width, height, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true });
        bubble.Add(words);
        return bubble;
    }

    /// <summary>The mascot with its question, at the top left of the play area.</summary>
    public static SceneObject Asks(string question, string mood = "neutral")
    {
        var bubble = Bubble(question);
        return Group("Question", Mascot(mood).At(236, 98), bubble.At(336 + bubble.Get<Sprite>()!.Size.X * PixelsPerUnit / 2, 94));
    }

    /// <summary>A question over a veil that covers everything before it, with buttons in a row.</summary>
    public static SceneObject Dialog(string title, float width = 680, float height = 340, float radius = 40, float size = 48, params SceneObject[] buttons) =>
        new("Dialog")
        {
            new SceneObject("Veil") { new Sprite(Plain) { Mode = PictureMode.Stretched, Size = Units(4000, 2400), Color = Veil }, new BoxCollider() },
            DialogPaper(title, width, height, radius, size, buttons),
        };

    /// <summary>The same without a veil.</summary>
    public static SceneObject DialogPaper(string title, float width, float height, float radius = 40, float size = 48, params SceneObject[] buttons)
    {
        var paper = Shaped("Paper", $"dialog-{radius}", new(width, height, radius, Paper.Top, Paper.Bottom) { Shadow = Shadow.Dialog });
        paper.Add(Title(title, size).Beside(0, -height * 0.27f));
        var step = (width - 24) / buttons.Length;
        for (var i = 0; i < buttons.Length; i++) paper.Add(buttons[i].Beside((i - (buttons.Length - 1) / 2f) * step, height * 0.155f));
        return paper;
    }

    /// <summary>A face on a lip of its own shape.</summary>
    static SceneObject Raised(string name, float width, float height, float radius, Paint paint, float lip, Shadow shadow, params SceneObject[] on)
    {
        var look = $"{paint.Top.ToHex()}-{radius}";
        var face = new SceneObject(Face) { Shaped("Surface", $"face-{look}", new(width, height, radius, paint.Top, paint.Bottom) { Edge = paint.Edge == default ? 0 : 3, EdgeColor = paint.Edge }) };
        foreach (var thing in on) face.Add(thing);
        return new(name) { Shaped("Lip", $"lip-{look}-{shadow}", new(width, height + lip, radius, paint.Lip) { Shadow = shadow, Lowered = lip }).Beside(0, lip / 2), face };
    }
}
