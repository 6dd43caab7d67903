using System.Runtime.CompilerServices;

namespace NV.Baker;

// Passages on a sheet that belongs to the place, with everything else beside it.
public static partial class Stage
{
    /// <summary>A passage on a sheet of the art; its question stands in a bubble.</summary>
    /// <param name="bubble">Its middle on the screen, and its size.</param>
    /// <param name="answers">Where answers are to be chosen, in the place of what was found.</param>
    public static Reading ReadingOn(string sheet, float height, float x, float y, Mascot guide, (float X, float Y, float Width, float Height) bubble,
        FoundPhrases finds, (float X, float Y)[] answers, [CallerFilePath] string recipe = "")
    {
        const float bar = 36;
        var look = Art(sheet, height, recipe);
        var scale = height / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y;
        var place = ArtPlace.Of(sheet)!;
        var (middle, room) = (place.MiddleIn(look.Get<Sprite>()!.Size * PixelsPerUnit, scale), new Vector2(place.Width, place.Height) * scale);
        var text = Linked(room.X - bar, 28, 42, marksPhrases: false);
        var page = Scrolling(room.X, room.Y, text).Beside(middle.X, middle.Y);
        var question = FittingText(33, bubble.Width - 60, bubble.Height - 14);
        var heading = new PassageHeading { _word = question.Get<Label>()! };
        question.Reads().Add(heading);
        var speech = Shaped("Bubble", new(bubble.Width, bubble.Height, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true });
        speech.Add(question);
        var reader = PassageReader(text.Get<SmartText>()!, null, 0);
        reader.IsActive = false; // the bar repeats
        var paper = new PassagePaper { _view = page.Rectangle!, _reader = reader, _below = Group("Beside"), _isFixed = true };
        var card = Group("Reading", look.At(x, y), page.Beside(x - MiddleX + middle.X, y - MiddleY + middle.Y), guide.Object,
            speech.At(bubble.X, bubble.Y), reader);
        card.Add(paper);
        var passage = text.Get<LinkedPassage>()!;
        passage._found = finds;
        var lesson = new PassageLesson { _heading = heading, _passage = passage, _guide = guide };
        card.Add(lesson);
        card.Add(new LongText());
        return new(card, passage, guide, heading, paper, lesson, finds, Board(Group("Answers", answers.Select(answer =>
            Phrase(312, 92, hasLines: true, isShort: false).At(answer.X, answer.Y)))));
    }

    /// <summary>Places for what is found, which becomes readable on another thing there.</summary>
    public static FoundPhrases Finds(string empty, string full, float height, (float X, float Y)[] places, Motion? motion = null,
        [CallerFilePath] string recipe = "")
    {
        var rows = Enumerable.Range(1, places.Length).Select(count => Group("Row", places.Take(count).Select(place =>
        {
            var moving = Thing(full, height, new(place.X, place.Y + height / 2), false, recipe);
            var (room, scale) = (ArtPlace.Of(full)!, moving.Scale);
            var middle = room.MiddleIn(moving.Size, scale);
            var words = Lines(28, room.Width * scale - 12, room.Height * scale);
            moving.Body.Add(words.Beside(middle.X, middle.Y));
            var found = Group("Full", moving.Stand.Beside(0, height / 2));
            var game = Game(moving, motion ?? Hop, Shake, null);
            found.Add(game);
            found.IsActive = false;
            var waits = Art(empty, height, recipe);
            return new SceneObject("Found") { waits, found, new FoundPhrase { _empty = waits, _full = found, _words = words.Get<Label>(), _game = game } }
                .At(place.X, place.Y);
        }))).ToArray();
        foreach (var row in rows) row.IsActive = false;
        var board = new FoundPhrases { _rows = rows };
        Group("Finds", rows).Add(board);
        return board;
    }
}
