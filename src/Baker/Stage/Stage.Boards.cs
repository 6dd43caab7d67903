namespace NV.Baker;

// Large cards on which a child works, and what stands on them.
public static partial class Stage
{
    /// <summary>A card that shows by itself whether what stands on it is right.</summary>
    public static Verdict JudgedCard(float width, float height, params SceneObject[] on)
    {
        var card = Card(width, height, 36, [.. Outcomes(width, height, 36, 8, height < 130 ? 52 : 80), .. on]);
        var verdict = new Verdict { _right = card.Child("Face/Right")!, _wrong = card.Child("Face/Wrong")!, _rightSound = "right",
            _wrongSound = "wrong" };
        card.Add(verdict);
        return verdict;
    }

    /// <summary>The picture of a word of the dataset, which is also heard.</summary>
    /// <param name="caption">What stands below the picture, and its height.</param>
    public static WordPicture PicturePanel(float size, SceneObject? caption = null, float captionHeight = 0)
    {
        var shownSize = (size - captionHeight) * 0.84f;
        SceneObject picture = new SceneObject("Picture") { new Sprite { Size = Units(shownSize, shownSize) } }.Beside(0,
            -captionHeight / 2),
            word = FittingText(60, size - 30);
        word.Get<Label>()!.IsOn = false;
        var shown = new WordPicture { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()! };
        var panel = Group("PicturePanel", Panel(size, size, 24, "#DCEFFC"), picture, word);
        if (caption is not null) panel.Add(caption.Beside(0, (size - captionHeight) / 2));
        panel.Add(shown);
        shown.IsTold();
        return shown;
    }

    /// <summary>An illustration that a question names, with round corners.</summary>
    public static Illustration PagePicture(float width, float radius = 24)
    {
        const float Height = 380 / 400f; // as all of them are drawn
        var picture = new SceneObject("Picture") { new Sprite { Size = Units(width, width * Height) } };
        var shown = new Illustration { _picture = picture.Get<Sprite>()! };
        picture.CutOut(width, width * Height, radius).Add(shown);
        return shown;
    }

    /// <summary>A bubble whose sentence changes, and in it the one word that matters.</summary>
    public static WordInSentence SentenceBubble(float size = 33)
    {
        SceneObject before = Line(size), word = Line(size), after = Line(size),
            bubble = Shaped("Bubble", new(400, 88, 34, PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Shaped("Tile", new(160, 60, 16, "#FFE9AE"));
        word.Add(new SmartText());
        var sentence = new WordInSentence { _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _before = before.Get<Label>()!,
            _word = word.Get<Label>()!, _after = after.Get<Label>()! };
        Group("Sentence", bubble, tile, before, word, after).At(332, 116).Reads().Add(sentence);
        sentence.Object.IsActive = false; // until there is one
        return sentence;

        static SceneObject Line(float size) => Text("", size, alignment: TextAlignment.Left);
    }

    /// <summary>A text of the dataset that is heard and not shown.</summary>
    public static WordPicture Heard()
    {
        var word = new Label("") { IsOn = false };
        var heard = new WordPicture { _word = word };
        _ = new SceneObject("Heard") { word, heard };
        return heard;
    }

    /// <summary>Asks, and reads all answers aloud: from the second time on, only what is new is said.</summary>
    /// <param name="question">A text of the dataset.</param>
    public static MachineAction[] Asks(StateMachine play, string say, string es, ChoiceBoard board, WordPicture? question = null)
    {
        board.Spoken();
        if (question == null) return Asks(play, say, es);
        var clip = play.Declare<AudioClip?>("QuestionClip");
        return [Call(question, q => q.Clip, clip), .. Asks(play, say, es, clip)];
    }

    /// <summary>Loudspeakers on answers: each says its own without choosing it. They lie over the board in the scene.</summary>
    /// <param name="right">From the middle of an answer.</param>
    /// <param name="isPale">There are more important things to tap.</param>
    public static SceneObject Speakers(ChoiceBoard board, float right, float down, float size = 56, bool isPale = false) =>
        Group("Speakers", board._cards.Select(answer =>
        {
            var button = RoundButton("speaker", isPale ? new(BlueTint, BlueTint, "#C9D8F5", BlueColor, "#CFE0FF") : Blue, size)
                .Reads("Hear it");
            button.Add(new AnswerSpeaker { _answer = answer, _place = Units(right, -down) });
            return button;
        }));

    /// <summary>Phrases to choose from, one below the other, or short words side by side.</summary>
    /// <param name="hasLines">Each may take several lines.</param>
    public static ChoiceBoard Phrases(int count, float width, float height = 80, bool isRow = false, bool hasLines = false,
        float between = 14) => Phrases<ChoiceBoard>(count, width, height, isRow, hasLines, between);

    public static T Phrases<T>(int count, float width, float height = 80, bool isRow = false, bool hasLines = false,
        float between = 14) where T : ChoiceBoard, new()
    {
        return Board<T>(Group("Phrases", Enumerable.Range(0, count).Select(i =>
            Phrase(width, height, hasLines, isRow).Beside(isRow ? Place(i, width) : 0, isRow ? 0 : Place(i, height)))));

        float Place(int i, float size) => (i - (count - 1) / 2f) * (size + between);
    }

    /// <summary>Words on white, each at its place on the screen.</summary>
    public static ChoiceBoard Labels(float width, float height, params (float X, float Y)[] places) =>
        Papers(false, Shows.Word, places.Select(place => (place.X, place.Y, width, height)));

    /// <summary>Answers on white, or on what is drawn there already, each at its place on the screen.</summary>
    internal static ChoiceBoard Papers(bool isDrawn, Shows shows, IEnumerable<(float X, float Y, float Width, float Height)> places) =>
        Board(Group("Answers", places.Select(place =>
        {
            const float caption = 44;
            var (width, height) = (place.Width, place.Height);
            var hasLines = height > 2.5f * LeastWord;
            if (shows == Shows.Word && !isDrawn) return Phrase(width, height, hasLines, isShort: !hasLines).At(place.X, place.Y);
            var paint = isDrawn ? new(Color.Clear, Color.Clear, Color.Clear, Ink, Color.Clear) : CardPaint;
            var card = new ChoiceCard();
            List<SceneObject> on = [];
            if (shows is Shows.Picture or Shows.PictureAndWord)
            {
                var below = shows == Shows.Picture ? 0 : caption;
                var size = Math.Min(width - 12, height - below - 12);
                on.Add(new SceneObject("Picture") { (card._picture = new Sprite { Size = Units(size, size) }) }.Beside(0, -below / 2));
            }
            var words = shows == Shows.PictureAndWord ? FittingText(30, width - 8).Beside(0, (height - caption) / 2)
                : hasLines ? FittingText(34, width - 44, height) : FittingText(42, width - 24);
            card._word = words.Get<Label>()!;
            card._word.IsOn = shows is Shows.Word or Shows.PictureAndWord;
            var block = new Block(width, height, Math.Min(24, height / 3), paint, isDrawn ? 0 : 5, isDrawn ? Shadow.None : Shadow.Button);
            return Answering(Answer("Paper", block, 6, 52, [.. on, words]), card).At(place.X, place.Y);
        })));

    /// <summary>Words on what is drawn there already.</summary>
    public static ChoiceBoard Lines(float width, float height, float size, params (float X, float Y)[] places)
    {
        Paint none = new(Color.Clear, Color.Clear, Color.Clear, Ink, Color.Clear);
        return Board(Group("Lines", places.Select(place =>
        {
            var words = FittingText(size, width - 20);
            return Answering(Answer("Line", new(width, height, 14, none, Lip: 0, Shadow.None), 4, 34, words),
                new() { _word = words.Get<Label>()! }).At(place.X, place.Y);
        })));
    }

    static SceneObject Phrase(float width, float height, bool hasLines, bool isShort)
    {
        const float marked = 68; // the mark on a corner leaves the words alone
        var words = hasLines ? FittingText(34, width - marked, height) : FittingText(isShort ? 42 : 34, width - (isShort ? 24 : marked));
        return Answering(Answer("Phrase", new(width, height, Math.Min(24, height / 3), CardPaint, Lip: 5), 6, 52, words),
            new() { _word = words.Get<Label>()! });
    }
}
