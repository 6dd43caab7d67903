using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>Where a bubble is, from whoever speaks.</summary>
public enum BubbleAt { Right, Left, Above }

/// <summary>What asks: a word or its picture on a thing, in a sentence, or only heard.</summary>
public static class Prompts
{
    const string PaperName = "Paper of the text";

    /// <summary>A thing of the art that shows a text of the question where its picture has room for one.</summary>
    /// <param name="right">What it does when it has come to the right answer.</param>
    /// <param name="size">Of a text that may have several lines.</param>
    public static WordPicture Thing(string thing, float height, float x, float y, Shows shows = Shows.Word, Motion? right = null,
        float size = 0, [CallerFilePath] string recipe = "")
    {
        var moving = Boards.Thing(thing, height, new(x, y + height / 2), hasShadow: false, recipe);
        var place = ArtPlace.Of(thing, shows) ?? new(0, 0, moving.Size.X / moving.Scale, moving.Size.Y / moving.Scale, NeedsPaper: false);
        var (middle, room) = (place.MiddleIn(moving.Size, moving.Scale), new Vector2(place.Width, place.Height) * moving.Scale);
        var word = size > 0 ? Texts.Fitting(size, room.X, room.Y) : Boards.TextIn(room);
        var shown = new WordPicture { _word = word.Get<Label>()! };
        var sign = Stage.Group("Sign", word).Beside(middle.X, middle.Y);
        if (place.NeedsPaper)
        {
            sign.AddBehind(Paper.Panel(room.X, room.Y, Math.Min(16, room.Y / 3)).Named(PaperName))
                .IsActive = false; // until there is a text
        }
        if (shows != Shows.Word || ArtPlace.Of(thing) == null) shown._word.IsOn = false;
        if (shows == Shows.Picture)
        {
            sign.Add(Boards.PictureIn(shown, room.X, room.Y, room.X == room.Y ? room.Y / 2 : 0));
        }
        moving.Body.Add(sign);
        _ = new SceneObject(thing)
        {
            moving.Stand.Beside(0, height / 2), shown, new BoxCollider(moving.Size.X / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit),
            Boards.Game(moving with { Sign = sign }, right ?? Motions.Hop, Motions.Shake, null),
        }.At(x, y);
        return shown;
    }

    /// <summary>Brings a text of the question to a thing of the place.</summary>
    public static Layer Of(this WordPicture thing, Var<string> text)
    {
        thing.Object.FindBelow(PaperName)?.IsActive = true;
        thing.IsTold();
        return new(thing.Object, Call(thing, t => t.Show(text)));
    }

    /// <summary>The screen reader says what a question is about, unless something on it says that already.</summary>
    internal static void IsTold(this WordPicture thing)
    {
        var isSeen = thing._picture != null || thing._word.IsOn;
        if (isSeen && thing.Object.GetBelow<ScreenReaderElement>(withInactive: true) == null) thing.Object.ReadsFirst();
    }

    /// <summary>Brings texts of the question to several things of the place.</summary>
    public static Layer[] Of(this WordPicture[] things, params Var<string>[] texts) => [.. things.Zip(texts, Of)];

    /// <summary>Lets a thing say or show its word in another way.</summary>
    public static T As<T>(this WordPicture thing, T own) where T : WordPicture
    {
        (own._word, own._picture, own._isSecret) = (thing._word, thing._picture, thing._isSecret);
        thing.Object.Add(own);
        thing.Destroy();
        return own;
    }

    /// <summary>A text of the question on what is drawn already.</summary>
    public static WordPicture Written(float x, float y, float width, float height, float size)
    {
        var text = Texts.Fitting(size, width, height);
        text.Add(new WordPicture { _word = text.Get<Label>()! });
        return text.At(x, y).ReadsFirst().Get<WordPicture>()!;
    }

    /// <summary>Brings another text to a thing with a second place for one.</summary>
    /// <param name="place">What the art calls it: "head".</param>
    /// <param name="isSilent">Nobody says it.</param>
    public static Layer Also(this WordPicture thing, string place, Var<string> text, bool isSilent = false,
        [CallerFilePath] string recipe = "")
    {
        var body = thing._word.Object.Parent!.Parent!;
        var look = body.GetAllBelow<Sprite>().First();
        var size = look.Size * Stage.PixelsPerUnit;
        var scale = size.Y / Ingredients.SizeOf(look.Object.Name, Path.GetDirectoryName(recipe)!).Y;
        var room = ArtPlace.Of(thing.Object.Name, place)!;
        var middle = room.MiddleIn(size, scale);
        var word = Boards.TextIn(new Vector2(room.Width, room.Height) * scale);
        var shown = new WordPicture { _word = word.Get<Label>()!, _isSilent = isSilent };
        word.Add(shown);
        body.Add(word.Beside(middle.X, middle.Y));
        var sign = thing._word.Object.Parent!; // something may cover both; what is above is read first
        word.Index = sign.Index + (word.LocalPosition.Y > sign.LocalPosition.Y ? 0 : 1);
        return new(thing.Object, Call(shown, s => s.Show(text)));
    }

    /// <summary>Lets a thing of the place move when the answer is known: a lamp lights up, a flag rises.</summary>
    public static Layer JoinsIn(this WordPicture thing)
    {
        var game = thing.Object.Get<Animator>()!;
        return new(thing.Object, Call(game, g => g.Play("waits")), Call(game, g => g.Play("right")));
    }

    /// <summary>A sentence on a thing of the art, with a gap where it has '…'.</summary>
    public static GappedSentence Sentence(string thing, float height, float x, float y, float size, SceneObject gap,
        [CallerFilePath] string recipe = "")
    {
        var look = Art.Of(thing, height, recipe);
        var scale = height / Ingredients.SizeOf(look.Name, Path.GetDirectoryName(recipe)!).Y;
        var place = ArtPlace.Of(thing)!;
        var middle = place.MiddleIn(look.Get<Sprite>()!.Size * Stage.PixelsPerUnit, scale);
        var words = Texts.Fitting(size, place.Width * scale - 36, place.Height * scale > 3 * size ? place.Height * scale : 0);
        var sentence = Gapped(words, gap);
        Stage.Group(thing, look, words.Beside(middle.X, middle.Y), gap.Beside(middle.X, middle.Y)).At(x, y).Add(sentence);
        return sentence;
    }

    /// <summary>A sentence with a gap where it has '…', in a text that stands on anything.</summary>
    public static GappedSentence Sentence(SceneObject words, SceneObject gap)
    {
        var sentence = Gapped(words, gap);
        Stage.Group("Sentence", words, gap).Add(sentence);
        return sentence;
    }

    static GappedSentence Gapped(SceneObject words, SceneObject gap)
    {
        var text = words.Get<Label>()!;
        return new() { _word = text, _gap = gap, _room = RoomFor(gap, text.MaxSize * Stage.PixelsPerFontSize) };
    }

    /// <summary>Lets a fork, a hook or a string go up and down with what it carries.</summary>
    public static SceneObject RisesWith(this SceneObject thing, WordPicture load)
    {
        thing.Add(new RisesWith { _load = load.Object });
        return thing;
    }

    /// <summary>Places the one who asks. Friends stay where they are.</summary>
    public static Mascot At(this Mascot mascot, float x, float y)
    {
        var was = mascot.Object.LocalPosition;
        mascot.Object.At(x, y);
        foreach (var friend in mascot._friends) friend.Object.Parent!.LocalPosition += was - mascot.Object.LocalPosition;
        return mascot;
    }

    /// <summary>What the mascot asks, wherever it is, with '…' for the word.</summary>
    /// <param name="above">How far up a bubble above the mascot ends.</param>
    /// <param name="most">How wide the text becomes before it goes on in a new line.</param>
    /// <param name="shows">The word itself, or its picture alone.</param>
    public static AskedQuestion Asks(this Mascot mascot, string question, BubbleAt side = BubbleAt.Right, float most = 708,
        float above = 166, Shows shows = Shows.Word)
    {
        const float width = 160, height = 92, twoLines = 116, half = 480;
        var words = Texts.Of("", 33);
        var (place, isAbove) = (mascot.Object.LocalPosition * Stage.PixelsPerUnit, side == BubbleAt.Above);
        var growsLeft = side == BubbleAt.Left || (isAbove && place.X > 0);
        var beyond = Math.Min(112, half - 8 - Math.Abs(place.X)); // whoever speaks, as far as the play area allows
        var shape = new Shape(width, height, 34, Colors.PaperColor) { Shadow = Shadow.Button, HasTail = true, IsTailBelow = isAbove,
            TailAt = isAbove ? Math.Max(50, beyond - 28) : 0 };
        var isLow = place.Y < -60 && !isAbove; // it can't grow downwards
        var high = isAbove ? shape : shape with { Height = twoLines, TailAt = isLow ? 0 : 46 };
        var bubble = Art.Shaped("Bubble", shape);
        var paper = bubble.Get<Sprite>()!;
        paper.FlipX = growsLeft;
        bubble.Add(words);
        var speech = new SpeechBubble
        {
            _paper = paper, _words = words.Get<Label>()!, _low = paper.Picture!, _high = Shapes.Picture(high),
            _mostWidth = most / Stage.PixelsPerUnit,
            _margin = Stage.Units(76, height - words.Get<Label>()!.Size * Stage.PixelsPerFontSize * FontFace.Reading.LineHeight),
            _growth = new(growsLeft ? -1 : 1, isAbove ? 1 : isLow ? 0 : -1),
            _mostHeight = (isAbove ? 360 - place.Y - above : Paper.MostHeight(most)) / Stage.PixelsPerUnit,
            _stretch = isAbove ? 2 : 1, // there is something beside others
        };
        var hidden = new SceneObject("Word") { new Label("") { IsOn = false } };
        hidden.IsActive = false;
        var asked = new AskedQuestion { _bubble = speech, _question = question, _word = hidden.Get<Label>()!,
            _isOnlyHeard = !question.Contains('…') };
        if (shows == Shows.Picture)
        {
            var isBeside = question.EndsWith('…');
            var picture = isBeside ? 96 : 56; // in the midst of the words it is as high as they are
            bubble.Add(new SceneObject("Picture") { (asked._picture = new Sprite { Size = Stage.Units(picture, picture), Order = 1 }) });
            if (isBeside) speech._aside = asked._picture;
        }
        var (right, down) = side switch
        {
            BubbleAt.Right => (180, -4), BubbleAt.Left => (-184, -4),
            _ => ((beyond - width / 2) * (growsLeft ? 1 : -1), -above - height / 2),
        };
        Stage.Group("Question", hidden, bubble.ReadsFirst()).Beside(place.X + right, -place.Y + down).Add(asked);
        bubble.Add(speech);
        return asked;
    }

    /// <summary>The word that is heard is also seen as a large picture, to which its letters come once it is known.</summary>
    /// <param name="x">Of its middle on the screen.</param>
    /// <param name="known">How much larger it is then than it is most of the time.</param>
    public static AskedQuestion WithPicture(this AskedQuestion asks, float x = Stage.MiddleX, float y = 268, float known = 1)
    {
        var picture = new SceneObject("Picture") { (asks._picture = new Sprite { Size = Stage.Units(148, 148) }) };
        asks.Object.Add(asks._card = Paper.Card(216, 188, 36, picture).Near(asks, x, y));
        return asks.WithWhole(x, y, known);
    }

    /// <summary>Shows the whole word there, beside its picture, once it is known.</summary>
    static AskedQuestion WithWhole(this AskedQuestion asks, float x = Stage.MiddleX, float y = 268, float size = 1)
    {
        const float Width = 360, Height = 136, MostRight = 1096;
        var word = Texts.Fitting(62, 204);
        word.Get<Label>()!.Bold = true;
        asks._wholeCard = KnownCard(Width, Height, new SceneObject("Picture") { new Sprite { Size = Stage.Units(92, 92) } }.Beside(-120, 0),
            word.Beside(44, 0));
        asks.Object.Add(Stage.Group("Known", asks._wholeCard).Scaled(size).Near(asks, Math.Min(x, MostRight - Width * size / 2), y));
        return asks;
    }

    /// <summary>A card that appears when its word is known, in a green frame with a check.</summary>
    internal static SceneObject KnownCard(float width, float height, params SceneObject[] parts)
    {
        var card = Art.Shaped("Known", new(width, height, 36, Colors.LeafTint) { Edge = 8, EdgeColor = Colors.LeafColor,
            Shadow = Shadow.Card });
        foreach (var part in parts) card.Add(part);
        var check = Art.Picture("check", height / 2).Beside(width / 2 - 12, 12 - height / 2);
        check.Add(new InView { _reach = height / 4 / Stage.PixelsPerUnit });
        card.Add(check);
        card.IsActive = false;
        return card;
    }

    /// <summary>Places a thing on the screen that belongs to a question.</summary>
    static SceneObject Near(this SceneObject thing, AskedQuestion asks, float x, float y)
    {
        var place = asks.Object.LocalPosition * Stage.PixelsPerUnit;
        return thing.Beside(x - Stage.MiddleX - place.X, y - Stage.MiddleY + place.Y);
    }

    /// <summary>Leaves the question to the child to read: only what explains it is said.</summary>
    public static T ReadByChild<T>(this T asks) where T : WordPicture
    {
        asks._isSilent = true;
        return asks;
    }

    /// <summary>Lets the word be said slowly, part by part.</summary>
    public static AskedQuestion InParts(this AskedQuestion asks)
    {
        asks._isSlow = true;
        return asks;
    }

    /// <summary>The picture of a word of the dataset, which is also heard.</summary>
    /// <param name="caption">What stands below the picture, and its height.</param>
    public static WordPicture PicturePanel(float size, SceneObject? caption = null, float captionHeight = 0)
    {
        var shownSize = (size - captionHeight) * 0.84f;
        SceneObject picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(shownSize, shownSize) } }.Beside(0,
            -captionHeight / 2), word = Texts.Fitting(60, size - 30);
        word.Get<Label>()!.IsOn = false;
        var shown = new WordPicture { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()! };
        var panel = Stage.Group("PicturePanel", Paper.Panel(size, size, 24, "#DCEFFC"), picture, word);
        if (caption is not null) panel.Add(caption.Beside(0, (size - captionHeight) / 2));
        panel.Add(shown);
        shown.IsTold();
        return shown;
    }

    /// <summary>An illustration that a question names, with round corners.</summary>
    public static Illustration PagePicture(float width)
    {
        const float Height = 380 / 400f; // as all of them are drawn
        var picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(width, width * Height) } };
        var shown = new Illustration { _picture = picture.Get<Sprite>()! };
        picture.CutOut(width, width * Height, 24).Add(shown);
        return shown;
    }

    /// <summary>A bubble whose sentence changes, and in it the one word that matters.</summary>
    public static WordInSentence SentenceBubble()
    {
        SceneObject before = Line(), word = Line(), after = Line(),
            bubble = Art.Shaped("Bubble", new(400, 88, 34, Colors.PaperColor) { Shadow = Shadow.Button, HasTail = true }),
            tile = Art.Shaped("Tile", new(160, 60, 16, "#FFE9AE"));
        word.Add(new SmartText());
        var sentence = new WordInSentence { _bubble = bubble.Get<Sprite>()!, _tile = tile.Get<Sprite>()!, _before = before.Get<Label>()!,
            _word = word.Get<Label>()!, _after = after.Get<Label>()! };
        Stage.Group("Sentence", bubble, tile, before, word, after).At(332, 116).ReadsFirst().Add(sentence);
        sentence.Object.IsActive = false; // until there is one
        return sentence;

        static SceneObject Line() => Texts.Of("", 33, alignment: TextAlignment.Left);
    }

    /// <summary>Shows nothing but the picture of a word, if it has one; it is neither written nor said.</summary>
    public static WordPicture Pictured(float size)
    {
        var shown = new WordPicture { _picture = new() { Size = Stage.Units(size, size) }, _word = new("") { IsOn = false },
            _isSecret = true, _isSilent = true };
        var word = new SceneObject("Word") { shown._word };
        word.IsActive = false;
        _ = new SceneObject("Pictured") { shown, shown._picture, word };
        return shown;
    }

    /// <summary>A text of the dataset that is heard and not shown.</summary>
    public static WordPicture Heard()
    {
        var word = new Label("") { IsOn = false };
        var heard = new WordPicture { _word = word };
        _ = new SceneObject("Heard") { word, heard };
        return heard;
    }

    /// <summary>A sentence of the question in the mascot's bubble, with a gap where it has '…'.</summary>
    /// <param name="gap">How wide that is.</param>
    public static GappedSentence Tells(this Mascot mascot, float gap = 150, BubbleAt side = BubbleAt.Right, float most = 708)
    {
        var asked = mascot.Asks("", side, most, above: 166);
        var (bubble, place) = (asked._bubble, Dragging.GapOnLine(gap, 46, 0));
        asked.Object.Add(place);
        asked.Object.Add(new GappedSentence { _bubble = bubble, _word = bubble._words, _gap = place, _room = RoomFor(place, 33) });
        asked.Destroy();
        return place.Parent!.Get<GappedSentence>()!;
    }

    /// <summary>Lets the right word be read in the gap of a sentence at the end.</summary>
    public static Exercise Fills(this Exercise exercise, GappedSentence sentence, Var<string> word)
    {
        exercise.AfterTell(Call(sentence, s => s.Fill(word, "#FFE9AE")));
        exercise.Answers?.Get<ChoiceBoard>()?.TakeFrom(sentence._gap);
        return exercise;
    }

    /// <summary>
    /// When the right word is known, the whole sentence is read aloud. It has to be among the texts of the question, so that it has a
    /// voice.
    /// </summary>
    public static Exercise ReadBy(this Exercise exercise, Mascot reader, StateMachine play, GappedSentence sentence, Var<string> word)
    {
        var whole = play.Text("Whole");
        exercise.AfterTell(Call(sentence, s => s.With(word), whole), Call(reader, r => r.Say(whole)));
        return exercise;
    }

    /// <summary>As many letters as are as wide as a gap. Nobody will see them.</summary>
    static string RoomFor(SceneObject gap, float size) =>
        new('n', (int)MathF.Ceiling(gap.Get<BoxCollider>()!.Size.X / Texts.Of("n", size).Get<Label>()!.PreferredSize.X));

    /// <summary>A text of the dataset on a paper of its own.</summary>
    public static WordPicture Shown(float width, float height, float size)
    {
        var text = Texts.Fitting(size, width - 60, height - 40);
        var shown = new WordPicture { _word = text.Get<Label>()! };
        Paper.Card(width, height, 36, text).ReadsFirst().At(640, 370).Add(shown);
        return shown;
    }
}
