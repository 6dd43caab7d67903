using NV.Effects;

namespace NV.Baker;

/// <summary>What the child answers with: signs, labels, cards, tiles, lines and lists.</summary>
public static partial class Boards
{
    /// <summary>A card that shows by itself whether what stands on it is right.</summary>
    /// <param name="words">How high a text on it is that may reach its sides: the mark keeps clear of that.</param>
    public static Verdict JudgedCard(float width, float height, SceneObject? on = null, float words = 0)
    {
        var card = Paper.Card(width, height, 36, [.. Paper.Outcomes(width, height, 36, 8, height < 200 ? 56 : 80, words),
            .. on is null ? [] : new[] { on }]);
        var verdict = new Verdict { _right = card.Child("Face/Right")!, _wrong = card.Child("Face/Wrong")! };
        card.Add(verdict);
        return verdict;
    }

    /// <summary>Loudspeakers on answers: each says its own without choosing it. They lie over the board in the scene.</summary>
    /// <param name="right">From the middle of an answer.</param>
    /// <param name="isPale">There are more important things to tap.</param>
    public static SceneObject Speakers(ChoiceBoard board, float right, float down, float size = 56, bool isPale = false) =>
        Stage.Group("Speakers", board._cards.Select(answer =>
        {
            var button = Controls.RoundButton("speaker",
                isPale ? new(Colors.BlueTint, Colors.BlueTint, "#C9D8F5", Colors.BlueColor, "#CFE0FF") : Colors.Blue, size)
                .Reads("Hear it");
            button.Add(new AnswerSpeaker { _answer = answer, _place = Stage.Units(right, -down) });
            return button;
        }));

    /// <summary>Phrases to choose from, one below the other, or short words side by side.</summary>
    /// <param name="hasLines">Each may take several lines.</param>
    public static ChoiceBoard Phrases(int count, float width, float height = 80, bool isRow = false, bool hasLines = false,
        float between = 14) => Phrases<ChoiceBoard>(count, width, height, isRow, hasLines, between);

    public static T Phrases<T>(int count, float width, float height = 80, bool isRow = false, bool hasLines = false,
        float between = 14) where T : ChoiceBoard, new()
    {
        return Board<T>(Stage.Group("Phrases", Enumerable.Range(0, count).Select(i =>
            Phrase(width, height, hasLines, isRow).Beside(isRow ? Place(i, width) : 0, isRow ? 0 : Place(i, height)))));

        float Place(int i, float size) => (i - (count - 1) / 2f) * (size + between);
    }

    /// <summary>Words on white, each at its place on the screen.</summary>
    public static ChoiceBoard Labels(float width, float height, params (float X, float Y)[] places) =>
        Papers(false, Shows.Word, places.Select(place => (place.X, place.Y, width, height)));

    /// <summary>Answers on white, or on what is drawn there already, each at its place on the screen.</summary>
    internal static ChoiceBoard Papers(bool isDrawn, Shows shows, IEnumerable<(float X, float Y, float Width, float Height)> places) =>
        Board(Stage.Group("Answers", places.Select(place =>
        {
            const float caption = 44;
            var (width, height) = (place.Width, place.Height);
            var hasLines = height > 2.5f * LeastWord;
            if (shows == Shows.Word && !isDrawn) return Phrase(width, height, hasLines, isShort: !hasLines).At(place.X, place.Y);
            var paint = isDrawn ? new(Color.Clear, Color.Clear, Color.Clear, Colors.Ink, Color.Clear) : Colors.CardPaint;
            var card = new ChoiceCard();
            List<SceneObject> on = [];
            if (shows is Shows.Picture or Shows.PictureAndWord)
            {
                var below = shows == Shows.Picture ? 0 : caption;
                var size = Math.Min(width - 12, height - below - 12);
                on.Add(new SceneObject("Picture") { (card._picture = new Sprite { Size = Stage.Units(size, size) }) }.Beside(0,
                    -below / 2));
            }
            var words = shows == Shows.PictureAndWord ? Texts.Fitting(30, width - 8).Beside(0, (height - caption) / 2)
                : hasLines ? Texts.Fitting(34, width - 44, height) : Texts.Fitting(42, width - 24);
            card._word = words.Get<Label>()!;
            card._word.IsOn = shows is Shows.Word or Shows.PictureAndWord;
            Paper.Block block = new Paper.Block(width, height, Math.Min(24, height / 3), paint, isDrawn ? 0 : 5, isDrawn ? Shadow.None
                : Shadow.Button);
            return Answering(Paper.Answer("Paper", block, 6, 52, [.. on, words]), card).At(place.X, place.Y);
        })));

    /// <summary>Words on what is drawn there already. A long text has several lines where there is room for them.</summary>
    public static ChoiceBoard Lines(float width, float height, float size, params (float X, float Y)[] places)
    {
        Paint none = new(Color.Clear, Color.Clear, Color.Clear, Colors.Ink, Color.Clear);
        return Board(Stage.Group("Lines", places.Select(place =>
        {
            var words = Texts.Fitting(size, width - 20, height > 1.6f * size ? height : 0);
            return Answering(Paper.Answer("Line", new(width, height, 14, none, Lip: 0, Shadow.None), 4, 34, words),
                new() { _word = words.Get<Label>()! }).At(place.X, place.Y);
        })));
    }

    static SceneObject Phrase(float width, float height, bool hasLines, bool isShort)
    {
        const float marked = 68; // the mark on a corner leaves the words alone
        var words = hasLines ? Texts.Fitting(34, width - marked, height)
            : Texts.Fitting(isShort ? 42 : 34, width - (isShort ? 24 : marked));
        return Answering(Paper.Answer("Phrase", new(width, height, Math.Min(24, height / 3), Colors.CardPaint, Lip: 5), 6, 52, words),
            new() { _word = words.Get<Label>()! });
    }

    /// <summary>Answers beside a sheet, each at its place.</summary>
    public static ChoiceBoard Labels(params (float X, float Y)[] places) => Labels(92, places);

    /// <summary>Four answers one below the other, where else things stand beside a sheet.</summary>
    /// <param name="height">Of each: 112 has room for three lines.</param>
    public static ChoiceBoard LabelsBeside(float x, float top = 224, float height = 92) =>
        Labels(height, [.. Enumerable.Range(0, 4).Select(i => (x, top + i * (height + 14)))]);

    /// <summary>Answers one below the other, as high as they are wanted.</summary>
    public static ChoiceBoard Labels(float height, params (float X, float Y)[] places) =>
        Board(Stage.Group("Answers", places.Select(answer =>
        Phrase(312, height, hasLines: true, isShort: false).At(answer.X, answer.Y))));

    /// <summary>A check or a cross that appears wherever it is needed.</summary>
    public static Verdict FloatingVerdict()
    {
        SceneObject right = Art.Picture("check", 72), wrong = Art.Picture("cross", 72);
        foreach (var mark in (SceneObject[])[right, wrong])
        {
            mark.Get<Sprite>()!.Order = 4;
            mark.IsActive = false;
        }
        var verdict = new Verdict { _right = right, _wrong = wrong };
        Stage.Group("Verdict", right, wrong).Add(verdict);
        return verdict;
    }
}
