using NV.Activities;

namespace NV.Baker;

// Questions that are answered by tapping a picture. What is shown comes from a dataset.
public static partial class Stage
{
    /// <summary>The mascot's question, which ends with a word of the dataset: its picture and its letters.</summary>
    public static QuestionBubble AsksFor(string question)
    {
        const float height = 92, edge = 36, picture = 56, gap = 12;
        var words = Text(question, 33, alignment: TextAlignment.Left);
        var tileLeft = edge + words.Get<Label>()!.PreferredSize.X * PixelsPerUnit + 16;
        SceneObject bubble = Shaped("Bubble", new(400, height, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Shaped("Tile", new(160, 68, 16, "#FFE9AE")), shown = Slot(picture).Beside(tileLeft + gap + picture / 2, 0), word = Text("", 40, alignment: TextAlignment.Left);
        var asked = new QuestionBubble
        {
            _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _picture = shown.Get<Sprite>()!, _word = word.Get<Label>()!,
            _tileLeft = tileLeft / PixelsPerUnit, _tileMargin = (3 * gap + picture) / PixelsPerUnit, _bubbleMargin = 24 / PixelsPerUnit,
        };
        _ = new SceneObject("Question") { asked, bubble, words.Beside(edge, 0), tile, shown, word.Beside(tileLeft + 2 * gap + picture, 0) }.At(336, 94);
        return asked;
    }

    /// <summary>The mascot beside its question, with moods.</summary>
    public static Mascot LiveMascot(float size = 152)
    {
        var thing = Mascot("neutral", size).At(236, 98);
        var lids = Picture("mascot-lids", size);
        lids.IsActive = false;
        var mascot = new Mascot { _look = thing.Get<Sprite>()!, _moods = ["mascot-neutral", "mascot-happy", "mascot-thinking"], _lids = lids };
        thing.Add(lids);
        thing.Add(mascot);
        return mascot;
    }

    /// <summary>Cards for as many answers, side by side.</summary>
    public static ChoiceBoard Choices(int count = 3)
    {
        var cards = Enumerable.Range(0, count).Select(_ => ChoiceCard()).ToArray();
        var row = Row("Choices", 368, 308, cards);
        var board = new ChoiceBoard { _cards = [.. cards.Select(card => card.Get<ChoiceCard>()!)] };
        row.Add(board);
        return board;
    }

    /// <summary>A picture card whose picture is yet to come, and whose word is there from the start, though not to be read.</summary>
    static SceneObject ChoiceCard()
    {
        var card = PictureCard("Picture");
        var face = card.Child("Face")!;
        SceneObject right = face.Child("Right")!, word = right.Child("Word")!, picture = face.Child("Picture")!;
        word.MoveTo(face);
        word.Get<Label>()!.IsOn = false;
        picture.Get<Sprite>()!.Picture = null;
        card.Add(new ChoiceCard
        {
            _picture = picture.Get<Sprite>()!, _word = word.Get<Label>()!, _right = right, _wrong = face.Child("Wrong")!, _rightSound = "right", _wrongSound = "wrong",
        });
        return card;
    }

    /// <summary>Where a picture will be.</summary>
    static SceneObject Slot(float size) => new("Picture") { new Sprite { Size = Units(size, size) } };
}
