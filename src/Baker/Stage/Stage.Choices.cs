using NV.Actions.Audio;
using NV.Activities;

namespace NV.Baker;

// Questions that are answered by tapping a picture. What is shown comes from a dataset.
public static partial class Stage
{
    /// <summary>
    /// All that an activity needs whose questions are words, and whose answers are pictures to be tapped. The script's machine gets
    /// its states; the words are its variables.
    /// </summary>
    /// <param name="question">As it is read, with '…' for the word.</param>
    /// <param name="say">What is said before the word, in both languages.</param>
    public static IEnumerable<SceneObject> TapThePicture(DatasetScript script, string question, string say, string es, Var<string> skill, Var<string> word, Var<string> right, params Var<string>[] wrong)
    {
        var (mascot, bubble, cards) = (LiveMascot(), AsksFor(question), Choices(wrong.Length + 1));
        var clip = script._gameplayFSM.Declare<AudioClip?>("WordClip");
        script._gameplayFSM.States = Questions(script, mascot, cards, skill,
            show: [Call(bubble, b => b.Show(word)), new CallMethod(cards, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])],
            ask: [Call(bubble, b => b.Clip, clip), new SayInstruction { English = Say(say), Spanish = Di(es), Words = [clip], WaitForCompletion = false }]);
        return [mascot.Object, bubble.Object, cards.Object];
    }

    /// <summary>The mascot's question, with '…' for a word of the dataset: its picture and its letters.</summary>
    public static QuestionBubble AsksFor(string question)
    {
        const float edge = 36, size = 33, picture = 56, gap = 12;
        var parts = question.Split('…');
        SceneObject start = Line(parts[0].TrimEnd(), size), rest = Line(parts[1], size), word = Line("", 40), bubble = Shaped("Bubble", new(400, 92, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Shaped("Tile", new(160, 68, 16, "#FFE9AE")), shown = new("Picture") { new Sprite { Size = Units(picture, picture) } };
        var tileLeft = edge + WidthOf(start) + 16;
        var asked = new QuestionBubble
        {
            _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _picture = shown.Get<Sprite>()!, _word = word.Get<Label>()!, _rest = rest,
            _tileLeft = tileLeft / PixelsPerUnit, _tileMargin = (3 * gap + picture) / PixelsPerUnit, _bubbleMargin = (WidthOf(rest) + edge) / PixelsPerUnit,
        };
        _ = new SceneObject("Question")
        {
            asked, bubble, start.Beside(edge, 0), tile, shown.Beside(tileLeft + gap + picture / 2, 0), word.Beside(tileLeft + 2 * gap + picture, 0), rest,
        }.At(336, 94);
        return asked;

        static SceneObject Line(string text, float size) => Text(text, size, alignment: TextAlignment.Left);
        static float WidthOf(SceneObject line) => line.Get<Label>()!.PreferredSize.X * PixelsPerUnit;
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
}
