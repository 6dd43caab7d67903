using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>How a passage is set on a sheet.</summary>
/// <param name="MarksPhrases">All phrases are to be seen, not only the one under the pointer.</param>
/// <param name="HasPicture">The picture of the passage stands beside title and caption.</param>
/// <param name="Left">How much room the text leaves at its left, for what else stands on the sheet.</param>
/// <param name="IsOneLine">The text is one line in the middle of the sheet.</param>
public sealed record PageText(float Size = 28, float LineHeight = 42, bool MarksPhrases = false, SmartText? Title = null,
    SmartText? Caption = null, bool IsOneLine = false, bool HasPicture = false,
    float Left = 0);

// Passages on a sheet that belongs to the place, with everything else beside it.
public static partial class Passage
{
    /// <summary>A passage on a sheet of the art; its question stands in a bubble.</summary>
    /// <param name="guide">Stands in the picture.</param>
    /// <param name="bubble">Its middle on the screen, and its size.</param>
    /// <param name="answers">Come in the place of what was found.</param>
    internal static Reading ReadingOn(string sheet, float height, float x, float y, Mascot guide,
        (float X, float Y, float Width, float Height) bubble, FoundPhrases? finds, ChoiceBoard answers, PageText set, Sketch picture,
        string recipe)
    {
        const float bar = 36, edge = 18, above = 8,  PlayLeft = 160, PlayRight = 1120;
        var look = Art.Of(sheet, height, recipe);
        var scale = height / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y;
        var place = ArtPlace.Of(sheet)!;
        var (middle, room) = (place.MiddleIn(look.Get<Sprite>()!.Size * Stage.PixelsPerUnit, scale),
            new Vector2(place.Width, place.Height) * scale);
        float left = set.Left + Math.Max(0, PlayLeft + edge - (x + middle.X - room.X / 2)),
            right = Math.Max(0, x + middle.X + room.X / 2 - PlayRight + edge);
        (room.X, middle.X) = (room.X - left - right, middle.X + (left - right) / 2); // text stays off the edges of a narrow screen
        var text = Linked(room.X - bar, set.Size, set.LineHeight, set.MarksPhrases);
        var page = Texts.Scrolling(room.X, room.Y + above,
            [.. new[] { set.Title, set.Caption }.OfType<SmartText>().Select(line => line.Object), text]);
        if (set.IsOneLine) text.ReadsFirst().Get<Label>()!.Alignment = TextAlignment.Top; // a sentence, not a text with a reader
        if (set.HasPicture) set.Title!.Object.Add(PictureBeside(set.Title));
        var lowered = set.IsOneLine ? (room.Y - set.LineHeight) / 2 : 0;
        page.GetBelow<Column>()!.Padding = new(0, 0, 0, (above + lowered) / Controls.PixelsPerInterfaceUnit);
        var question = Texts.Fitting(33, bubble.Width - 60, bubble.Height + 4); // there is air above and below its letters
        var heading = new PassageHeading { _word = question.Get<Label>()! };
        question.ReadsFirst().Add(heading);
        var speech = Art.Shaped("Bubble", new(bubble.Width, bubble.Height, 34, Colors.PaperColor) { Shadow = Shadow.Button,
            HasTail = true });
        speech.Add(question);
        speech.Get<Sprite>()!.FlipX = guide.Object.LocalPosition.X > speech.At(bubble.X, bubble.Y).LocalPosition.X;
        var reader = PassageReader(text.Get<SmartText>()!, set.Title) // the bar repeats the question, and this reads the sheet
            .Beside(Math.Min(x + middle.X + room.X / 2 + 12, PlayRight - 32) - Stage.MiddleX,
                y - Stage.MiddleY + middle.Y - room.Y / 2 - 12);
        var paper = new PassagePaper { _sheet = look, _view = page, _reader = reader, _beside = Stage.Group("Beside") };
        var card = Stage.Group("Reading", look.At(x, y),
            page.Beside(x - Stage.MiddleX + middle.X, y - Stage.MiddleY + middle.Y - above / 2), speech, reader);
        card.Add(paper);
        var passage = text.Get<LinkedPassage>()!;
        passage._found = finds;
        var lesson = new PassageLesson { _heading = heading, _passage = passage, _guide = guide };
        card.Add(lesson);
        card.Add(new LongText());
        return new(card, passage, guide, heading, paper, lesson, finds, answers, picture);
    }

    static SceneObject PictureBeside(SmartText title)
    {
        const float width = 116, height = 110;
        return new("Picture")
        {
            new Rectangle(width / Controls.PixelsPerInterfaceUnit, height / Controls.PixelsPerInterfaceUnit)
                { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One },
            new Image { KeepsAspect = true }, new TitlePicture { _title = title },
        };
    }

    /// <summary>
    /// Parts of one thing that change when something is found, with its words where the part has room for them:
    /// <c>FindsIn(picture["vase"], 488, 961, 362, ("clay-vase#place1", "clay-vase-whole#band1", ""))</c>.
    /// </summary>
    /// <param name="thing">All that stays as it is.</param>
    /// <param name="parts">How each waits, what it becomes, and the name of its room for words; null if it has none.</param>
    /// <param name="carrier">On which the words come flying, a little larger than their room; it is gone once the part has changed.</param>
    public static FoundPhrases FindsIn(SceneObject thing, float height, float x, float y,
        (string Waits, string Found, string? Room)[] parts, string carrier = "", [CallerFilePath] string recipe = "")
    {
        var row = Stage.Group("Parts", parts.Select(part =>
        {
            var moving = Boards.Thing(part.Waits, height, new(x, y + height / 2), false, recipe);
            var room = part.Room == null ? null : ArtPlace.Of(part.Found, part.Room);
            var middle = room?.MiddleIn(moving.Size, moving.Scale) ?? default;
            var words = room == null ? null : FoundWords(room, moving.Scale);
            SceneObject empty = Stage.Group("Empty"), full = words == null ? Stage.Group("Full") : Stage.Group("Full", words);
            var changes = Motions.Becomes(part.Found, recipe: recipe);
            if (carrier != "")
            {
                var shard = full.AddBehind(Art.Of(carrier, (room!.Height + 20) * moving.Scale, recipe));
                changes = changes.And(_ => [new ScaleKeys(shard, (Motions.Moment, 1), (Motions.Moment + 0.01f, 0))]);
            }
            var game = Boards.Game(moving, changes, Motions.Shake, null);
            return new SceneObject("Found") { moving.Stand.Beside(-middle.X, height / 2 - middle.Y), empty, full, game,
                new FoundPhrase { _empty = empty, _full = full, _words = words?.Get<Label>(), _game = game } }.At(x + middle.X,
                y + middle.Y);
        }));
        var board = new FoundPhrases { _rows = [row], _isWhole = true };
        Stage.Group("Finds", thing, row).Add(board);
        return board;
    }

    /// <summary>Places for phrases that are found. When a phrase comes, another thing appears there, on which it can be read.</summary>
    public static FoundPhrases Finds(string empty, string full, float height, (float X, float Y)[] places, Motion? motion = null,
        [CallerFilePath] string recipe = "") =>
        Finds([.. Enumerable.Range(1, places.Length).Select(count => places.Take(count).Select(place =>
            Find(empty == "" ? Stage.Group("Empty") : Art.Of(empty, height, recipe), full, height, place.X, place.Y, motion, recipe)))]);

    /// <summary>
    /// Places for what is found, others for each number of phrases, made by
    /// <see cref="Find(SceneObject, string, float, float, float, Motion?, string)"/>.
    /// </summary>
    public static FoundPhrases Finds(params IEnumerable<SceneObject>[] places)
    {
        var rows = places.Select(row => Stage.Group("Row", row)).ToArray();
        foreach (var row in rows) row.IsActive = false;
        var board = new FoundPhrases { _rows = rows };
        Stage.Group("Finds", rows).Add(board);
        return board;
    }

    /// <summary>A place for something that is found.</summary>
    /// <param name="waits">Seen there until the phrase comes.</param>
    /// <param name="full">The thing on which it comes.</param>
    public static SceneObject Find(SceneObject waits, string full, float height, float x, float y, Motion? motion = null,
        [CallerFilePath] string recipe = "")
    {
        var moving = Boards.Thing(full, height, new(x, y + height / 2), false, recipe);
        Label? words = null;
        if (ArtPlace.Of(full) is { } room)
        {
            var middle = room.MiddleIn(moving.Size, moving.Scale);
            var text = FoundWords(room, moving.Scale);
            moving.Body.Add(text.Beside(middle.X, middle.Y));
            words = text.Get<Label>();
        }
        var found = Stage.Group("Full", moving.Stand.Beside(0, height / 2));
        var game = Boards.Game(moving, motion ?? Motions.Hop, Motions.Shake, null);
        found.Add(game);
        found.IsActive = false;
        return new SceneObject("Found") { waits, found, new FoundPhrase { _empty = waits, _full = found, _words = words,
            _game = game } }.At(x, y);
    }

    /// <summary>Up to three lines, close to each other: there is air above the first one and below the last.</summary>
    static SceneObject FoundWords(ArtPlace room, float scale)
    {
        const float air = 14, margin = 5, spacing = 0.74f;
        var text = Texts.Fitting(Boards.LeastWord, room.Width * scale - 2 * margin, room.Height * scale + air);
        text.Get<Label>()!.LineSpacing = spacing;
        return text;
    }
}
