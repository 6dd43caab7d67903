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
        var cards = Choices(wrong.Length + 1);
        return Tap(script, AsksFor(question), cards, say, es, [skill], word, [new CallMethod(cards, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])]);
    }

    /// <summary>The same where the wrong answers are the words of the questions before and after.</summary>
    public static IEnumerable<SceneObject> TapAmongAll(DatasetScript script, WordPicture asks, ChoiceBoard board, string say, string es, Var<string>[] skills, Var<string> word, bool isTest = false)
    {
        var words = script._gameplayFSM.Declare<string[]>("Words", []);
        var (name, count) = (word.Name, board._cards.Length);
        return Tap(script, asks, board, say, es, skills, word, [Call(script, s => s.TextsAround(name, count), words), Call(board, b => b.DealAll(skills[0], word, words))], isTest);
    }

    /// <summary>The same for answers of any look, and however they are dealt.</summary>
    /// <param name="skills">What an answer counts for.</param>
    public static IEnumerable<SceneObject> Tap(DatasetScript script, WordPicture asks, ChoiceBoard board, string say, string es, Var<string>[] skills, Var<string> word, MachineAction[] deal, bool isTest = false)
    {
        var mascot = LiveMascot();
        var clip = script._gameplayFSM.Declare<AudioClip?>("WordClip");
        script._gameplayFSM.States = Questions(script, mascot, board, skills,
            show: [Call(asks, a => a.Show(word)), .. deal],
            ask: [Call(asks, a => a.Clip, clip), new SayInstruction { English = Say(say), Spanish = Di(es), Words = [clip], WaitForCompletion = false }], isTest);
        return [mascot.Object, asks.Object, board.Object];
    }

    /// <summary>The mascot's question, with '…' for a word of the dataset: its picture and its letters, or one of them.</summary>
    public static QuestionBubble AsksFor(string question, bool withPicture = true, bool withLetters = true)
    {
        const float edge = 36, size = 33, picture = 56, gap = 12;
        var parts = question.Split('…');
        SceneObject start = Line(parts[0].TrimEnd(), size), rest = Line(parts[1], size), word = Line("", 40), bubble = Shaped("Bubble", new(400, 92, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Shaped("Tile", new(160, 68, 16, "#FFE9AE")), shown = new("Picture") { new Sprite { Size = Units(picture, picture), IsOn = withPicture } };
        word.Get<Label>()!.IsOn = withLetters;
        float tileLeft = edge + WidthOf(start) + 16, wordLeft = withPicture ? 2 * gap + picture : 2 * gap;
        var asked = new QuestionBubble
        {
            _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _picture = shown.Get<Sprite>()!, _word = word.Get<Label>()!, _rest = rest,
            _tileLeft = tileLeft / PixelsPerUnit, _tileMargin = (wordLeft + (!withLetters ? 0 : withPicture ? gap : 2 * gap)) / PixelsPerUnit, _bubbleMargin = (WidthOf(rest) + edge) / PixelsPerUnit,
        };
        _ = new SceneObject("Question")
        {
            asked, bubble, start.Beside(edge, 0), tile, shown.Beside(tileLeft + gap + picture / 2, 0), word.Beside(tileLeft + wordLeft, 0), rest,
        }.At(336, 94);
        return asked;

        static SceneObject Line(string text, float size) => Text(text, size, alignment: TextAlignment.Left);
        static float WidthOf(SceneObject line) => line.Get<Label>()!.PreferredSize.X * PixelsPerUnit;
    }

    /// <summary>The mascot's question for a word of the dataset that is only heard.</summary>
    public static WordPicture AsksToHear(string question)
    {
        var hidden = new SceneObject("Word") { new Sprite(), new Label("") };
        hidden.IsActive = false;
        var asked = new WordPicture { _picture = hidden.Get<Sprite>()!, _word = hidden.Get<Label>()! };
        var bubble = Bubble(question);
        _ = new SceneObject("Question") { asked, hidden, bubble.Beside(bubble.Get<Sprite>()!.Size.X * PixelsPerUnit / 2, 0) }.At(336, 94);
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

    /// <summary>Cards for as many words to be read, in two columns.</summary>
    public static ChoiceBoard Words(int count = 4)
    {
        const float width = 408, height = 152, between = 28;
        var cards = Enumerable.Range(0, count).Select(i => WordCard(width, height).Beside((i % 2 - 0.5f) * (width + between), (i / 2 - (count / 2 - 1) / 2f) * (height + between)));
        var words = Group("Choices", cards).At(640, 374);
        var board = new ChoiceBoard { _cards = [.. words.GetAllBelow<ChoiceCard>()] };
        words.Add(board);
        return board;
    }

    /// <summary>A picture card whose picture is yet to come, and whose word is there from the start, though not to be read.</summary>
    static SceneObject ChoiceCard()
    {
        var card = PictureCard("Picture");
        var word = card.Child("Face/Right/Word")!;
        word.MoveTo(card.Child("Face"));
        return Answering(card, word.Get<Label>()!, card.Child("Face/Picture")!.Get<Sprite>()!, isRead: false);
    }

    /// <summary>A card with a word to be read; its picture appears beside it in the end.</summary>
    static SceneObject WordCard(float width, float height)
    {
        var card = PictureCard("Picture", width, height, 32);
        SceneObject word = card.Child("Face/Right/Word")!, picture = card.Child("Face/Picture")!.Beside(72 - width / 2, 0);
        word.MoveTo(card.Child("Face"));
        word.Beside(0, 0).Get<Label>()!.Size = 52 / PixelsPerFontSize;
        picture.Get<Sprite>()!.Size = Units(96, 96);
        return Answering(card, word.Get<Label>()!, picture.Get<Sprite>()!, isRead: true);
    }

    /// <param name="isRead">The word is there to be read, else the picture; the right answer reveals the other one.</param>
    static SceneObject Answering(SceneObject card, Label word, Sprite picture, bool isRead)
    {
        picture.Picture = null;
        card.Add(new ChoiceCard
        {
            _picture = picture, _word = word, _secret = isRead ? picture : word,
            _right = card.Child("Face/Right")!, _wrong = card.Child("Face/Wrong")!, _chosen = card.Child("Face/Chosen")!, _rightSound = "right", _wrongSound = "wrong",
        });
        return card;
    }
}
